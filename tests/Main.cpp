#include "platform/base/Reset.h"
#include "platform/time/Clock.h"

#include <gtest/gtest.h>

// Every test starts on a fresh platform, where each frame lasts 1/60 s.
class FreshPlatform : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { Vantor::Platform::Clock::UseFixedDelta(); }

    void OnTestEnd(const testing::TestInfo&) override { Vantor::Platform::ResetPlatform(); }
};

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshPlatform);
    return RUN_ALL_TESTS();
}
