#include "platform/base/Reset.h"

#include <gtest/gtest.h>

// Every test starts on a fresh platform.
class FreshPlatform : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override { Vantor::Platform::ResetPlatform(); }
};

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshPlatform);
    return RUN_ALL_TESTS();
}
