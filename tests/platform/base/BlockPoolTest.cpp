/*
 * Passes vectors between the main thread and a second one for 50 rounds of growing size, so that
 * each frees blocks the other took, and checks an end element for damage.
 */
#include <gtest/gtest.h>

#include <array>
#include <thread>
#include <vector>

namespace {

TEST(BlockPoolTest, BlocksMayChangeThreads) {
    std::array<std::vector<int>, 20> lists;
    for (int round = 0; round < 50; ++round) {
        std::thread other([&] {
            for (auto& list : lists) list = std::vector<int>(size_t(round) * 400 + 1, round); // frees the main thread's blocks
        });
        other.join();
        for (auto& list : lists) {
            ASSERT_EQ(list.back(), round);
            list = std::vector<int>(size_t(round) * 400 + 7, -round);
            ASSERT_EQ(list.front(), -round);
        }
    }
}

} // namespace
