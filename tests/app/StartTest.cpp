/*
 * Checks how command lines are read, and then the game program as a whole in a process of its own.
 * The program is taken from the folder of the test binary, runs on a temporary save folder and is
 * judged by its exit code, its output and the files it leaves. Tests that need a game still
 * running fork it themselves, wait for a file that shows how far it has come, and then send it a
 * signal.
 */
#include "app/Options.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <csignal>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <sys/wait.h>
#include <unistd.h>

using namespace Vantor;
using testing::HasSubstr;

namespace fs = std::filesystem;

namespace {

TEST(OptionsTest, ReadsThemOrSaysWhatIsWrong) {
    const char* all[] = {"vantor", "--headless", "--seed", "7", "--seconds", "1.5", "--save", "here", "--size", "960x540"};
    Options options = Options::Parse(std::size(all), all);
    EXPECT_TRUE(options.IsHeadless);
    EXPECT_EQ(options.Seed, 7u);
    EXPECT_EQ(options.Seconds, 1.5);
    EXPECT_EQ(options.SaveFolder, "here");
    EXPECT_EQ(options.ContentFolder, "content");
    EXPECT_EQ(options.Size->Height, 540);

    const char* scripted[] = {"vantor", "--script", "tests/play/tour.txt"};
    // Parsing just the first argument, the program's name, gives the default folder. With a script
    // the saves go into a folder "script" inside it.
    EXPECT_EQ(Options::Parse(std::size(scripted), scripted).SaveFolder, Options::Parse(1, scripted).SaveFolder / "script");

    const char* called[] = {"vantor", "--caller", "/home/me", "--save", "mine", "--cloud", "/shared"};
    // The relative save folder is taken from the caller's folder, while the absolute cloud folder
    // stays as it was given.
    EXPECT_EQ(Options::Parse(std::size(called), called).SaveFolder, "/home/me/mine");
    EXPECT_EQ(Options::Parse(std::size(called), called).CloudFolder, "/shared");

    // The number 5000000000 does not fit into 32 bits, and "54O" ends with the letter O instead of
    // a zero. For a size with one bad side the message quotes that side alone.
    std::pair<std::vector<const char*>, std::string> wrong[] = {
        {{"--hedless"}, "There is no option --hedless"},
        {{"--seed"}, "--seed needs a value: --seed N"},
        {{"--seed", "-1"}, "--seed takes a number of 0 or more, not \"-1\""},
        {{"--seed", "5000000000"}, "--seed takes a number"},
        {{"--seconds", "nan"}, "--seconds takes a number"},
        {{"--script", "nowhere.txt"}, "There is no script nowhere.txt"},
        {{"--content", "nowhere"}, "There is no content folder nowhere"},
        {{"--size", "960"}, "--size takes a size like 960x540, not \"960\""},
        {{"--size", "960x54O"}, "--size takes a number of 0 or more, not \"54O\""},
        {{"--size", "9x9"}, "--size takes sides of 16 to 8192 pixels"},
        {{"--show", "nothing"}, "There is no show scene nothing; there are corner"},
    };
    for (auto& [arguments, text] : wrong) {
        arguments.insert(arguments.begin(), "vantor");
        try {
            Options::Parse(static_cast<int>(arguments.size()), arguments.data());
            // Reached only if nothing was thrown. An exception of another type is not caught here
            // and fails the test as well.
            ADD_FAILURE() << text;
        } catch (const WrongOptions& error) {
            EXPECT_THAT(error.what(), HasSubstr(text));
        }
    }
}

// Runs the real program, also on damaged files.
class StartTest : public testing::Test {
protected:
    StartTest() { fs::create_directories(_saves); }

    ~StartTest() override { fs::remove_all(_folder); }

    // Makes the parent folders first, so a test can name a deep path at once. Binary mode keeps
    // the bytes as they are.
    void Write(const fs::path& file, std::string_view text) const {
        fs::create_directories((_folder / file).parent_path());
        std::ofstream(_folder / file, std::ios::binary) << text;
    }

    struct Ending {
        int Code;
        std::string Output;
    };

    // Runs the game to its end and returns its exit code with both output streams in one text. The
    // options pass through the shell, so spaces separate them.
    Ending Start(const std::string& options) const {
        fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "vantor";
        std::FILE* pipe = popen(("'" + program.string() + "' --headless --seconds 5 " + options + " 2>&1").c_str(), "r");
        std::string output;
        // Everything is read before pclose, which closes the pipe and then waits for the program
        // to end.
        for (int letter; (letter = std::fgetc(pipe)) != EOF;) output += static_cast<char>(letter);
        return {WEXITSTATUS(pclose(pipe)), output};
    }

    // The save folder is derived from the first member, so the order of the two declarations
    // matters.
    const fs::path _folder = fs::temp_directory_path() / "start", _saves = _folder / "saves";
};

TEST_F(StartTest, BrokenSavedFilesCostNothingElse) {
    // The six texts are used three at a time, one for each file, which makes two starts: first an
    // empty, a cut and a null file, then raw bytes, 100,000 open brackets and values of the wrong
    // kind. The length 6 is needed because the bytes begin with a zero, where a C string would
    // end.
    const std::string broken[] = {"", "{\"PlayerState\": {", "null", std::string("\0\xff\x80PNG", 6), std::string(100'000, '['),
        "{\"PlayerState\": 5, \"SettingsState\": 5, \"Guid\": 5}"};
    for (size_t i = 0; i < std::size(broken); i += 3) {
        const char* files[] = {"save.dat", "boot_save.dat", "analytics_save.dat"};
        for (size_t k = 0; k < 3; ++k) Write(_saves / files[k], broken[i + k]);
        Ending ending = Start("--save " + _saves.string());
        EXPECT_EQ(ending.Code, 0);
        for (const char* file : files) EXPECT_THAT(ending.Output, HasSubstr(std::string(file) + " is damaged and is kept")) << i;
    }
}

TEST_F(StartTest, ABrokenSaveSaysWhetherAGoodCopyCounts) {
    // The save itself is broken both times; only the copy beside it differs, once readable and
    // once cut off.
    for (auto [lastGood, told] : {std::pair{"{}", "the last good one counts"}, {"{", "there is no good copy"}}) {
        fs::remove_all(_saves);
        Write(_saves / "save.dat", "{");
        Write(_saves / "save.dat.last", lastGood);
        EXPECT_THAT(Start("--save " + _saves.string()).Output, HasSubstr(told));
    }
}

TEST_F(StartTest, ASecondCopyIsRefusedUntilTheFirstHasEnded) {
    // The first two signals can be handled and must lead to an orderly end, while SIGKILL cannot.
    // After all three the next start has to succeed, so whatever marks a running game must not
    // outlive its process.
    for (int signal : {SIGHUP, SIGTERM, SIGKILL}) {
        fs::remove_all(_saves);
        Write(_saves / "boot_save.dat", "{"); // the first copy sets it aside once it runs
        std::string program = fs::read_symlink("/proc/self/exe").parent_path() / "vantor";
        pid_t first = fork();
        // execl returns only if it fails. _exit then ends the child without running the clean-up
        // of the test process it was copied from.
        if (first == 0) _exit(execl(program.c_str(), "vantor", "--headless", "--save", _saves.c_str(), nullptr));
        int status = 0;
        while (!fs::exists(_saves / "boot_save.dat.broken")) {
            // waitpid gives 0 as long as the child runs. Without this check a game that ended
            // early would leave the loop waiting forever.
            ASSERT_EQ(waitpid(first, &status, WNOHANG), 0) << "the first copy has ended by itself";
            usleep(10'000);
        }
        Ending second = Start("--save " + _saves.string());
        EXPECT_EQ(second.Code, 2);
        // The pattern has to match the whole output, so the refused copy prints this one line and
        // nothing else.
        EXPECT_THAT(second.Output, testing::MatchesRegex("The game is already running[^\n]*\n"));
        if (signal != SIGKILL) { // the first autosave shows that the level is running
            while (!fs::exists(_saves / "analytics_save.dat") && waitpid(first, &status, WNOHANG) == 0) usleep(10'000);
        }
        kill(first, signal);
        waitpid(first, &status, 0);
        // Both sides must agree: an exit with code 0 for SIGHUP and SIGTERM, and none for SIGKILL.
        EXPECT_EQ(WIFEXITED(status) && WEXITSTATUS(status) == 0, signal != SIGKILL) << "it quits as by its close button: " << signal;
        EXPECT_EQ(Start("--save " + _saves.string()).Code, 0);
    }
}

TEST_F(StartTest, ACrashLeavesItsCallStackAndTheNextStartGoesOn) {
    std::string program = fs::read_symlink("/proc/self/exe").parent_path() / "vantor";
    pid_t game = fork();
    if (game == 0) {
        // Only the child's error output is sent away; the test keeps its own.
        std::freopen("/dev/null", "w", stderr);
        _exit(execl(program.c_str(), "vantor", "--headless", "--save", _saves.c_str(), nullptr));
    }
    int status = 0;
    while (!fs::exists(_saves / "analytics_save.dat") && waitpid(game, &status, WNOHANG) == 0) usleep(10'000);
    // No memory is really misused here. The signal alone has to make the game write its crash
    // file.
    kill(game, SIGSEGV);
    waitpid(game, &status, 0);
    EXPECT_FALSE(WIFEXITED(status) && WEXITSTATUS(status) == 0);
    std::stringstream stack;
    stack << std::ifstream(_saves / "crash.txt").rdbuf();
    EXPECT_THAT(stack.str(), testing::StartsWith("Crashed: wrong memory\n"));
    // Finding a name shows that the stack can be read and is not just a row of addresses.
    EXPECT_THAT(stack.str(), HasSubstr("RunProgram"));
    EXPECT_EQ(Start("--save " + _saves.string()).Code, 0);
}

TEST_F(StartTest, WithoutRoomForSavedFilesItIsPlayedAllTheSame) {
    fs::create_directories(_saves / "save.dat"); // a folder in a file's place
    // The folder has something in it, so a plain remove cannot clear it away, and the boot save
    // finds its place taken.
    fs::create_directories(_saves / "boot_save.dat.new/in the way");
    Ending ending = Start("--save " + _saves.string());
    EXPECT_EQ(ending.Code, 0);
    EXPECT_THAT(ending.Output, HasSubstr("boot_save.dat cannot be written"));
    EXPECT_TRUE(fs::exists(_saves / "save.dat.broken"));

    // Nothing can be created below /dev/null, whatever rights the test runs with.
    ending = Start("--save /dev/null/saves");
    EXPECT_EQ(ending.Code, 1);
    EXPECT_THAT(ending.Output, testing::MatchesRegex("The game can't start: [^\n]*/dev/null/saves[^\n]*\n"));
}

TEST_F(StartTest, SaysWhatIsWrongWithItsContent) {
    std::string options = "--save " + _saves.string() + " --content " + (_folder / "content").string();
    // The folder exists but is empty, so the option is accepted and the start fails later, for
    // want of Boot.
    fs::create_directories(_folder / "content");
    EXPECT_THAT(Start(options).Output, testing::MatchesRegex("The game can't start: [^\n]*Boot[^\n]*\n"));

    std::pair<const char*, std::string> files[] = {
        {"config/binary.txt:1", std::string("\x7f\x45\x4c\x46\0\1\2", 7)},
        {"config/cut.txt:2", "// a record\nSprite {Id: a, Size: [1,"},
        {"config/deep.txt:1", std::string(100'000, '[')},
        {"config/kind.txt:1", "Nobody {Id: a}"},
        {"config/null.txt:1", "Sprite {Id: b, Size: null}"},
        {"config/range.txt:1", "Sprite {Id: c, Border: 1e999}"},
        {"config/wrong.txt:1", "Sprite {Id: d, Shapes: {Size: 1}}"},
        {"templates/parts.txt:1", "{name: a, Cammera: {}}"},
    };
    // The key up to its colon is the path: "config/cut.txt:2" is written to config/cut.txt.
    for (const auto& [place, text] : files) Write(std::string("content/") + std::string(place, std::strchr(place, ':')), text);
    Ending ending = Start(options);
    EXPECT_EQ(ending.Code, 1);
    // One start has to report all eight files, so the first bad one must not end the reading.
    for (const auto& [place, text] : files) EXPECT_THAT(ending.Output, HasSubstr(std::string(place) + ": "));
}

TEST_F(StartTest, TheSameSeedEndsAlikeToTheLastBit) {
    // The runs share a save folder that is not cleared in between, so what one run leaves there
    // must not change the output of the next.
    auto play = [&](int seed) {
        return Start("--seconds 600 --script tests/play/alike.txt --seed " + std::to_string(seed) + " --save " + _saves.string()).Output;
    };
    std::string first = play(1);
    EXPECT_THAT(first, HasSubstr("world = "));
    EXPECT_EQ(play(1), first);
    // If another seed gave the same output, the equality above would prove nothing.
    EXPECT_NE(play(2), first);
}

TEST_F(StartTest, KeepsAPictureOfTheLastFrame) {
    // The text ends with "--picture ", so that a file name can be appended. The folder "new" is
    // not there yet, and the program has to make it.
    std::string options = "--save " + _saves.string() + " --show corner --size 320x180 --picture ",
                file = (_folder / "new/last.png").string();
    EXPECT_THAT(Start(options + file).Output, HasSubstr("picture " + file));
    std::ifstream picture(file, std::ios::binary);
    // These 24 bytes hold the PNG signature, the head of the first chunk, and from byte 16 the
    // width and height, four bytes each with the highest first: 0x140 is 320.
    std::string start(24, ' ');
    picture.read(start.data(), 24);
    EXPECT_EQ(start.substr(1, 3), "PNG");
    EXPECT_EQ(start.substr(16), std::string("\0\0\1\x40\0\0\0\xb4", 8)); // 320 and 180

    Ending ending = Start(options + "/dev/null/last.png");
    EXPECT_EQ(ending.Code, 1);
    EXPECT_THAT(ending.Output, HasSubstr("No picture: "));
}

} // namespace
