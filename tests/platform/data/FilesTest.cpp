/*
 * Checks that files are replaced whole, with the previous text kept beside them, and that
 * preferences built on them last beyond a run. Each fixture test works in a temporary folder of
 * its own, removed at the end. Failures are made for real: blocked names, a size limit, links, and
 * a child process killed while it writes. Since that child shares no memory with the test, what it
 * leaves on disk is all that counts.
 */
#include "platform/data/Files.h"

#include "platform/base/Log.h"
#include "platform/data/Preferences.h"

#include <gtest/gtest.h>

#include <csignal>
#include <cstdlib>
#include <random>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

namespace Vantor::Platform {

namespace fs = std::filesystem;

class FilesTest : public testing::Test {
protected:
    FilesTest() {
        std::string pattern = fs::temp_directory_path() / "vantor.XXXXXX";
        // mkdtemp writes the final name over the X characters, so it needs a buffer it may change.
        Folder = ::mkdtemp(pattern.data());
        // The saves folder does not exist yet; the first Replace has to create it.
        File = Folder / "saves" / "save.dat";
    }

    ~FilesTest() override { fs::remove_all(Folder); }

    fs::path Folder, File;
};

TEST_F(FilesTest, KeepsTheLastGoodFile) {
    // A missing file has length 0, but reading it throws.
    EXPECT_EQ(Files::Length(File), 0);
    EXPECT_THROW(Files::Read(File), FileNotFound);
    Files::Replace(File, "one");
    EXPECT_EQ(Files::Read(File), "one");
    EXPECT_EQ(Files::Length(Files::LastGood(File)), 0);
    Files::Replace(File, "two");
    // The length is given because the text holds a zero byte, which would otherwise end it.
    Files::Replace(File, std::string("th\0ee", 5));
    EXPECT_EQ(Files::Read(File), std::string("th\0ee", 5));
    EXPECT_EQ(Files::Length(File), 5);
    EXPECT_EQ(Files::Read(Files::LastGood(File)), "two");
}

TEST_F(FilesTest, WhatIsWrittenBesideTheGameKeepsItsOrder) {
    for (int i = 0; i < 20; ++i) Files::ReplaceSoon(File, std::to_string(i));
    Files::ReplaceSoon("/dev/null/save.dat", "nowhere");
    // Must wait for the writes still queued: the previous text is then 19, and "last" is not
    // overwritten by a late one. The write that cannot succeed must not hold up the queue.
    Files::Replace(File, "last");
    EXPECT_EQ(Files::Read(File), "last");
    EXPECT_EQ(Files::Read(Files::LastGood(File)), "19");
}

TEST_F(FilesTest, SetsBrokenFilesAside) {
    Files::Replace(File, "good");
    Files::Replace(File, "bro");
    // The broken text moves to .broken and the last good one takes its place. The second call
    // finds .broken taken, uses .broken2, and has no good file left to bring back.
    Files::SetAside(File);
    EXPECT_EQ(Files::Read(File), "good");
    EXPECT_EQ(Files::Read(fs::path(File) += ".broken"), "bro");
    Files::SetAside(File); // that one was broken, too
    EXPECT_FALSE(fs::exists(File));
    EXPECT_FALSE(fs::exists(Files::LastGood(File)));
    EXPECT_EQ(Files::Read(fs::path(File) += ".broken2"), "good");
    Files::SetAside(File); // nothing there
    Files::Replace(File, "new");
    EXPECT_EQ(Files::Read(File), "new");
}

TEST_F(FilesTest, TellsOfAFailedWriteAndKeepsWhatWasThere) {
    Files::Replace(File, "old");
    fs::path folder = File.parent_path();
    // A folder blocks the temporary file's name, which makes the write fail even for root.
    fs::create_directories(fs::path(File) += ".new/x");
    EXPECT_THROW(Files::Replace(File, "new"), Error);
    EXPECT_EQ(Files::Read(File), "old");
    // /dev/null is no folder, so nothing can be created below it.
    EXPECT_THROW(Files::Replace("/dev/null/save.dat", "new"), std::exception);
    EXPECT_TRUE(Files::HasFailed(File));

    fs::path full = folder / "full.dat";
    Files::Replace(full, "old");
    // By default this signal ends the process when a file outgrows the limit; ignored, it lets the
    // write return an error instead.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit before{}, small{};
    ::getrlimit(RLIMIT_FSIZE, &before);
    // Only the soft limit drops to 10 bytes, less than the 16 of the text. With the hard limit
    // kept, the old value can be restored.
    small = {10, before.rlim_max};
    ::setrlimit(RLIMIT_FSIZE, &small); // like a disk without room
    EXPECT_THROW(Files::Replace(full, "longer than that"), Error);
    ::setrlimit(RLIMIT_FSIZE, &before);
    EXPECT_EQ(Files::Read(full), "old");
    EXPECT_TRUE(Files::HasFailed(full));
    Files::Replace(full, "longer than that");
    // A write that succeeds clears the mark of the failed one.
    EXPECT_FALSE(Files::HasFailed(full));
}

TEST_F(FilesTest, WritesThroughNoLinkAndReadsOnlyOrdinaryFiles) {
    Files::Replace(Folder / "foreign", "untouched");
    fs::create_directories(File.parent_path());
    // Links lie under the file's name and the names used beside it; a write that followed one
    // would change the foreign file.
    for (const char* ending : {"", ".new", ".last", ".last.half"}) fs::create_symlink(Folder / "foreign", fs::path(File) += ending);
    for (const char* text : {"one", "two", "three"}) Files::Replace(File, text);
    EXPECT_EQ(Files::Read(File), "three");
    EXPECT_EQ(Files::Read(Files::LastGood(File)), "two");
    EXPECT_EQ(Files::Read(Folder / "foreign"), "untouched");

    ::mkfifo((Folder / "pipe").c_str(), 0600);
    // Opening a pipe without a writer would block and /dev/zero has no end, so Read must refuse
    // them rather than try.
    for (const fs::path& odd : {Folder / "pipe", Folder, fs::path("/dev/zero")}) EXPECT_THROW(Files::Read(odd), Error) << odd;
}

// Killed at any moment, it leaves one whole text under the name.
TEST_F(FilesTest, SurvivesAKillAtAnyMoment) {
    // One letter repeated: a cut text shows by its size, a mixture of two writes by a second
    // letter.
    auto text = [](int i) { return std::string(20'000, static_cast<char>('a' + i % 26)); };
    Files::Replace(File, text(0));
    std::minstd_rand random(7);
    for (int round = 0; round < 60; ++round) {
        pid_t child = ::fork();
        if (child == 0) {
            // Has no end, so the child cannot run on into the test's own code.
            for (int i = 0;; ++i) Files::Replace(File, text(i));
        }
        ::usleep(random() % 3000);
        ::kill(child, SIGKILL);
        ::waitpid(child, nullptr, 0);
        std::string found = Files::Read(File);
        ASSERT_EQ(found.size(), 20'000);
        ASSERT_EQ(found.find_first_not_of(found[0]), std::string::npos);
    }
}

TEST_F(FilesTest, PreferencesOutlastTheRun) {
    Files::SetFolders(Folder, Folder);
    // Runs act in a child and returns its result as exit status, which holds only 0 to 255. _exit
    // skips the exit handlers and does not flush output buffers copied from the parent.
    auto run = [](auto act) {
        int ending = 0;
        if (pid_t child = ::fork())
            ::waitpid(child, &ending, 0);
        else
            ::_exit(act());
        return WEXITSTATUS(ending);
    };
    // The values must be on disk when act returns, since the child ends at once.
    run([] {
        Preferences::Set("Quality", 2);
        Preferences::Set("Distance", 2.0f);
        Preferences::Set("Name", std::string("2"));
        return 0;
    });
    // 2 + 2 * 10 = 22, so both numbers came back.
    EXPECT_EQ(run([] { return Preferences::Get("Quality", 0) + int(Preferences::Get("Distance", 0.0f)) * 10; }), 22);
    // A value of another type counts as not set: both fallbacks of 0 add up to 0, and the child
    // answers 7.
    EXPECT_EQ(run([] { return Preferences::Get("Quality", 0.0f) + Preferences::Get("Name", 0) == 0 ? 7 : 0; }), 7); // of other types
}

TEST(Preferences, GiveWhatWasSetOrTheFallback) {
    Preferences::UseMemory();
    EXPECT_EQ(Preferences::Get("Quality", 2), 2);
    Preferences::Set("Quality", 1);
    Preferences::Set("Distance", 1.0f);
    Preferences::Set("Name", std::string("5"));
    EXPECT_EQ(Preferences::Get("Quality", 2), 1);
    // The stored whole number 1 is not converted, so the fallback is returned.
    EXPECT_EQ(Preferences::Get("Quality", 2.5f), 2.5f);
    EXPECT_EQ(Preferences::Get("Distance", 0.0f), 1);
    EXPECT_EQ(Preferences::Get("Name", std::string()), "5");
    Preferences::Delete("Name");
    EXPECT_FALSE(Preferences::Has("Name"));
    // Starts again with an empty store, dropping what was set above.
    Preferences::UseMemory();
    EXPECT_FALSE(Preferences::Has("Quality"));
}

} // namespace Vantor::Platform
