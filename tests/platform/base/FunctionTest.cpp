#include "platform/base/Function.h"

#include <gtest/gtest.h>

#include <array>
#include <string>
#include <thread>

using namespace Vantor::Platform;

namespace {

TEST(FunctionTest, CopiesKeepTheirOwnStateAndEmptyCallablesStayEmpty) {
    Function<int()> count = [next = 0]() mutable { return ++next; };
    count();
    Function<int()> copy = count;
    EXPECT_EQ(count(), 2);
    EXPECT_EQ(count(), 3);
    EXPECT_EQ(copy(), 2);

    int (*nothing)() = nullptr;
    EXPECT_FALSE(Function<int()>(nothing));
    EXPECT_FALSE(Function<void()>(std::function<void()>()));
    EXPECT_FALSE(Function<void()>(Function<int()>()));
    EXPECT_THROW(Function<void()>()(), std::bad_function_call);
    EXPECT_EQ(Function<size_t(const std::string&)>(&std::string::size)("four"), 4u);
}

TEST(FunctionTest, BlocksMayChangeThreads) {
    std::array<PooledVector<int>, 20> lists;
    for (int round = 0; round < 50; ++round) {
        std::thread other([&] {
            for (auto& list : lists) list = PooledVector<int>(size_t(round) * 400 + 1, round); // frees the main thread's blocks
        });
        other.join();
        for (auto& list : lists) {
            ASSERT_EQ(list.back(), round);
            list = PooledVector<int>(size_t(round) * 400 + 7, -round);
            ASSERT_EQ(list.front(), -round);
        }
    }
}

} // namespace
