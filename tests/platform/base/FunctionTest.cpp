/*
 * Checks that a Function copies its callable's state and that one made from an empty callable is
 * itself empty and throws when called.
 */
#include "platform/base/Function.h"

#include <gtest/gtest.h>

#include <string>

using namespace Vantor::Platform;

namespace {

TEST(FunctionTest, CopiesKeepTheirOwnStateAndEmptyCallablesStayEmpty) {
    Function<int()> count = [next = 0]() mutable { return ++next; };
    count();
    // Both go on from 1: count gives 2 and 3, and copy gives its own 2.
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

} // namespace
