/*
 * Writes short scripts into a temporary folder, lets ScriptRunner play them over real frames and
 * compares the failure text it gives. The fixture adds the facts and the command that the scripts
 * use. Play() takes a script through Prepare, Play and the frames after them, while Open() just
 * builds the runner, so that a test can look at the saved files between these steps.
 */
#include "playtest/runner/ScriptRunner.h"

#include "platform/data/Files.h"
#include "platform/frame/Frame.h"
#include "playtest/runner/GameFacts.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>
#include <unistd.h>

using namespace Vantor;
using testing::EndsWith;

namespace fs = std::filesystem;

namespace {

class ScriptRunnerTest : public testing::Test {
protected:
    ScriptRunnerTest() {
        fs::create_directories(_folder / "content/saves");
        Files::SetFolders(_folder / "saved", _folder / "content");
        GameFacts::Add("frame", [] { return Fact(static_cast<double>(Clock::Frame())); });
        GameFacts::Add("player.name", [] { return Fact(std::string("Mira Stone")); });
        // Logs its text as an error, which fails the script unless an expect line before it has
        // named a part of that text.
        ScriptRunner::AddCommand("shout", [](std::string text) -> Routine {
            LogError(text);
            co_await NextFrame();
        });
    }

    ~ScriptRunnerTest() override { fs::remove_all(_folder); }

    ScriptRunner Open(std::string_view text) const {
        // The unnamed stream closes at the end of this statement, so the whole text is written
        // before the runner is built.
        std::ofstream(_folder / "run.txt") << text;
        return ScriptRunner(_folder / "run.txt", 0);
    }

    // Returns the script's failure; empty if it passed.
    std::string Play(std::string_view text, int frames = 100) const {
        ScriptRunner script = Open(text);
        script.Prepare();
        script.Play();
        // The limit lets a script that does not end be reported as "still playing" instead of
        // hanging the test.
        for (int i = 0; i < frames && script.IsPlaying(); ++i) App::RunFrame();
        return script.IsPlaying() ? "still playing" : script.Failure();
    }

    const fs::path _folder = fs::temp_directory_path() / "script";
};

TEST_F(ScriptRunnerTest, PlaysTheGameAndEndsWhereItIsNotAsTheFileSays) {
    EXPECT_EQ(Play("// a comment\n\n  \nwait 0.5 // half a second\nsee frame >= 30\nsee player.name = Mira Stone\n"), "");
    EXPECT_EQ(Play("print frame\nuntil frame > 60\nsee frame < 70"), "");
    // The last line is no command; it does no harm because quit ends the script before it.
    EXPECT_EQ(Play("expect too loud\nshout this is too loud\nquit\nnobody reads this"), "");

    std::pair<std::string_view, std::string> wrong[] = {
        {"see player.name = Ann", "run.txt:1: see player.name = Ann: player.name is Mira Stone"},
        {"\nsee nobody = 1", "run.txt:2: see nobody = 1: nothing is known as nobody"},
        {"see frame = many", "\"many\" is no number"},
        {"see frame ~ 3", "\"~\" compares nothing; there are =, !=, <, <=, > and >="},
        {"dance", "there is no command dance"},
        {"wait long", "\"long\" is no number of seconds"},
        {"shout help", "an error was logged: help"},
        {"save nobody", "there is no saved game " + (_folder / "content/saves/nobody.json").string()},
    };
    for (const auto& [text, failure] : wrong) EXPECT_THAT(Play(text), EndsWith(failure)) << text;
}

TEST_F(ScriptRunnerTest, BeginsWithASavedGameAndMayStartAgain) {
    std::ofstream(_folder / "content/saves/walker.json") << "{}";
    fs::create_directories(_folder / "saved");
    std::ofstream(_folder / "saved/boot_save.dat") << "old";
    std::ofstream(_folder / "saved/diary.txt") << "of somebody who named his own folder";

    ScriptRunner script = Open("save walker\nquit\nstart\nsee frame >= 0");
    script.Prepare();
    EXPECT_EQ(Files::Read(_folder / "saved/save.dat"), "{}");
    EXPECT_FALSE(fs::exists(_folder / "saved/boot_save.dat"));
    EXPECT_TRUE(fs::exists(_folder / "saved/diary.txt"));
    script.Play();
    EXPECT_TRUE(script.StartsAgain());
    EXPECT_EQ(script.NextLine(), 3);

    ScriptRunner show = Open("save new\nshow corner\nwait 1");
    show.Prepare();
    // The walker save that the first script put there must be gone when a script asks for a new
    // game.
    EXPECT_FALSE(fs::exists(_folder / "saved/save.dat"));
    EXPECT_EQ(show.Show(), "corner");
}

} // namespace
