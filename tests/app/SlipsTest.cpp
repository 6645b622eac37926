/*
 * Works on a temporary copy of the content folder: each of 60 rounds draws a file, spoils its
 * text, loads everything and then writes the right text back. One seeded random source makes all
 * the draws, so a further draw anywhere changes every slip that follows.
 */
#include "core/Core.h"
#include "platform/base/Random.h"
#include "platform/base/Reset.h"
#include "platform/content/Content.h"
#include "platform/data/Files.h"
#include "playtest/Kinds.h"

#include <gmock/gmock.h>

#include <fstream>

using namespace Vantor;

namespace fs = std::filesystem;

namespace {

// Puts typical typing mistakes into the game's content. The reader must reach the end and report them, and never crash.
class SlipsTest : public testing::Test {
protected:
    SlipsTest() {
        fs::copy("content", _folder, fs::copy_options::recursive);
        for (const auto& entry : fs::recursive_directory_iterator(_folder))
            if (entry.path().extension() == ".txt") _files.push_back(entry.path());
        // A folder is listed in no fixed order; sorting makes the same seed pick the same files.
        std::ranges::sort(_files);
    }

    ~SlipsTest() override { fs::remove_all(_folder); }

    template <class List> const auto& Draw(const List& list) { return list[size_t(_random.Below(int(std::size(list))))]; }

    // Widens a random place to the word around it. Between two signs that belong to no word the
    // length is 0, and a replacement then becomes an insertion.
    std::pair<size_t, size_t> DrawWord(const std::string& text) {
        // isalnum is undefined for negative values, which a plain char can have beyond ASCII.
        auto isLetter = [&](size_t i) { return std::isalnum(static_cast<unsigned char>(text[i])) || text[i] == '_'; };
        size_t begin = size_t(_random.Below(int(text.size()))), end = begin;
        while (begin > 0 && isLetter(begin - 1)) --begin;
        while (end < text.size() && isLetter(end)) ++end;
        return {begin, end - begin};
    }

    void Slip(std::string& text) {
        static constexpr std::string_view odd[] = {
            "{}", "[]", "-1", "1e38", "999999999999", "null", "..", "../../..", "\"\"", "true", "", "}"};
        auto [at, length] = DrawWord(text);
        switch (_random.Below(4)) {
        case 0: text.erase(at, size_t(_random.Below(40))); break;
        case 1: text.replace(at, length, Draw(odd)); break;
        case 2: {
            auto [other, size] = DrawWord(text);
            text.replace(at, length, text.substr(other, size));
            break;
        }
        // Doubles the rest of the line. On the last line find gives npos, and substr then takes
        // what is left.
        case 3: text.insert(at, text.substr(at, text.find('\n', at) - at)); break;
        }
    }

    const fs::path _folder = fs::temp_directory_path() / "slips";
    std::vector<fs::path> _files;
    RandomSource _random{1};
};

TEST_F(SlipsTest, AreToldWhateverTheyAre) {
    int told = 0;
    for (int round = 0; round < 60; ++round) {
        const fs::path& file = Draw(_files);
        std::string right = Files::Read(file), text = right;
        // Makes one to three slips, and stops early once the text is down to 100 characters.
        for (int i = _random.Below(3); i >= 0 && text.size() > 100; --i) Slip(text);
        std::ofstream(file, std::ios::binary) << text;
        std::printf("%d: %s\n", round, file.c_str()); // printed first, so that it survives a crash

        AddAllKinds();
        Problems problems = Content::Load(_folder);
        // Scenes are checked only if loading itself found nothing to report.
        if (problems.Texts().empty()) problems.Include(Content::CheckScenes());
        told += !problems.Texts().empty();
        ResetPlatform();
        std::ofstream(file, std::ios::binary) << right;
    }
    // Some slips do no harm, such as a word replaced by itself, so not all 60 rounds have to be
    // told.
    EXPECT_GT(told, 40);
}

} // namespace
