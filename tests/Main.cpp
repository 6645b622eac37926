#include "platform/base/Reset.h"
#include "platform/time/Clock.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

// Every test starts on a fresh platform, where each frame lasts 1/60 s.
class FreshPlatform : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { Vantor::Platform::Clock::UseFixedDelta(); }

    void OnTestEnd(const testing::TestInfo&) override { Vantor::Platform::ResetPlatform(); }
};

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshPlatform);

    // What tests write lies in a temporary folder of this run alone, away from anybody's saved games.
    std::string folder = std::filesystem::temp_directory_path() / "vantor_test.XXXXXX";
    mkdtemp(folder.data());
    for (const char* name : {"TMPDIR", "XDG_DATA_HOME"}) setenv(name, folder.c_str(), true);
    int result = RUN_ALL_TESTS();
    std::filesystem::remove_all(folder);
    return result;
}
