/*
 * Turns a conversation written as plain text into dialog items, one for each line with exactly one
 * colon.
 */
#include "app/cinematics/Dialog.h"

#include <sstream>
#include <string_view>

namespace Vantor {

static std::string WithoutOuterSpace(std::string_view text) {
    constexpr std::string_view space = " \t\r";
    size_t first = text.find_first_not_of(space);
    return first == text.npos ? "" : std::string(text.substr(first, text.find_last_not_of(space) + 1 - first));
}

void DialogAsset::ParseDialogText() {
    Items.clear();
    std::istringstream lines(DialogText);
    for (std::string line; std::getline(lines, line);) {
        if (line.ends_with('\r')) line.pop_back();
        // The carriage return goes first, or the quote would not be the last character.
        if (line.ends_with('"')) line.pop_back();
        if (std::ranges::count(line, ':') != 1) continue;
        size_t colon = line.find(':');
        std::string_view words = std::string_view(line).substr(colon + 1);
        // From `Ann: "Hi"` the text after the colon is now ` "Hi`, and this leaves `Hi`.
        if (words.starts_with(" \"")) words.remove_prefix(2);
        Items.push_back({WithoutOuterSpace(line.substr(0, colon)), WithoutOuterSpace(words)});
    }
}

} // namespace Vantor
