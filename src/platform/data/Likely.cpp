/*
 * Finds the known word closest to a mistyped one, to end an error message with a suggestion. Both
 * forms of DidYouMean compare the wrong word with each candidate by edit distance, and give an
 * empty string when none is close enough.
 */
#include "platform/data/Likely.h"

#include "platform/data/Type.h"

#include <algorithm>
#include <cctype>
#include <numeric>

namespace Vantor::Platform {

namespace {

char Small(char c) { return static_cast<char>(std::tolower(static_cast<unsigned char>(c))); }

// The edit distance: insertions, deletions, replacements and swaps of neighbours. Case is ignored.
size_t Slips(std::string_view a, std::string_view b) {
    std::vector<size_t> before(b.size() + 1), last(b.size() + 1), row(b.size() + 1);
    std::iota(last.begin(), last.end(), 0);
    for (size_t i = 1; i <= a.size(); ++i) {
        row[0] = i;
        for (size_t j = 1; j <= b.size(); ++j) {
            bool same = Small(a[i - 1]) == Small(b[j - 1]);
            row[j] = std::min({last[j] + 1, row[j - 1] + 1, last[j - 1] + !same});
            // Two swapped neighbours cost one slip instead of two replacements: "Fnot" is one away
            // from "Font".
            if (i > 1 && j > 1 && Small(a[i - 1]) == Small(b[j - 2]) && Small(a[i - 2]) == Small(b[j - 1]))
                row[j] = std::min(row[j], before[j - 2] + 1);
        }
        // Rotates the three rows, so that the oldest is overwritten in the next round.
        std::swap(before, last);
        std::swap(last, row);
    }
    return last[b.size()];
}

// The word that was probably meant, or an empty one.
std::string_view LikelyWord(std::string_view wrong, const std::vector<std::string_view>& words) {
    std::string_view best;
    // For 8 letters this is 8 / 3 + 2 = 4, so up to 3 slips pass.
    size_t fewest = wrong.size() / 3 + 2; // a third of the letters may be wrong
    for (std::string_view word : words) {
        // On a tie the earlier word stays. A word that needs as many slips as it has letters has
        // too little in common to be suggested.
        if (size_t slips = Slips(wrong, word); slips < fewest && slips < word.size()) {
            best = word;
            fewest = slips;
        }
    }
    return best;
}

} // namespace

std::string DidYouMean(std::string_view wrong, const std::vector<std::string_view>& words) {
    std::string_view likely = LikelyWord(wrong, words);
    return likely.empty() ? "" : "; did you mean " + std::string(likely) + "?";
}

std::string DidYouMean(std::string_view wrong, std::span<const Type* const> kinds) {
    std::vector<std::string_view> names;
    for (const Type* kind : kinds) names.push_back(kind->KindName());
    return DidYouMean(wrong, names);
}

} // namespace Vantor::Platform
