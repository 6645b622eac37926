/*
 * Checks which objects a pool hands out again and what it does with dead or twice released ones.
 * The bullets belong to scene and the pool merely refers to them, so a test can end one behind the
 * pool's back.
 */
#include "platform/base/Pool.h"

#include <gtest/gtest.h>

using namespace Vantor::Platform;

namespace {

struct Bullet : Owner {};

struct PoolTest : testing::Test {
    std::vector<Own<Bullet>> scene;
    int taken = 0, destroyed = 0;

    ObjectPool<Bullet> PoolOf(int maxIdle, bool ignoresDoubleRelease = false) {
        return ObjectPool<Bullet>({.Create = [this] { return scene.emplace_back(Make<Bullet>()).get(); },
                                      .Release = [this](Bullet&) { ++taken; },
                                      .Destroy = [this](Bullet&) { ++destroyed; }},
            2, maxIdle, ignoresDoubleRelease);
    }

    void TearDown() override {
        scene.clear();
        Slots::FreeEnded();
    }
};

TEST_F(PoolTest, HandsOutTheLastOneBackAndSkipsTheDead) {
    auto pool = PoolOf(3);
    Bullet *a = &pool.Get(), *b = &pool.Get(), *c = &pool.Get(), *d = &pool.Get();
    pool.Release(*a);
    pool.Release(*b);
    pool.Release(*c);
    pool.Release(*d); // one too many
    EXPECT_EQ(pool.Idle(), 3);
    EXPECT_EQ(taken, 4);
    EXPECT_EQ(destroyed, 1);
    // Of the three idle ones the last is now dead, so Get passes over it and hands out b and then
    // a. With none left, the next Get creates the fifth bullet.
    scene[2].reset(); // c
    EXPECT_EQ(&pool.Get(), b);
    EXPECT_EQ(&pool.Get(), a);
    EXPECT_EQ(pool.Idle(), 0);
    pool.Get();
    EXPECT_EQ(scene.size(), 5u);
}

TEST_F(PoolTest, NoticesASecondRelease) {
    auto strict = PoolOf(9), mild = PoolOf(9, true);
    Bullet &a = strict.Get(), &b = mild.Get();
    strict.Release(a);
    EXPECT_THROW(strict.Release(a), InvalidOperation);
    mild.Release(b);
    mild.Release(b);
    EXPECT_EQ(strict.Idle(), 1);
    EXPECT_EQ(mild.Idle(), 1);
}

TEST_F(PoolTest, LeavesAloneWhatIsGone) { // unloading a scene may release objects that are already destroyed
    auto pool = PoolOf(9);
    Bullet& a = pool.Get();
    for (int i = 0; i < 3; ++i) pool.Get();
    scene.clear();
    // The pool is strict, yet a second release of a dead bullet does not throw: it is neither
    // counted nor stored.
    pool.Release(a);
    pool.Release(a);
    EXPECT_EQ(taken, 0);
    EXPECT_EQ(pool.Idle(), 0);
}

TEST_F(PoolTest, ALeaseEndsWhenTheThingIsTakenBack) {
    auto pool = PoolOf(9);
    Bullet& bullet = pool.Get();
    Lease<Bullet> lease(bullet);
    EXPECT_TRUE(lease);
    pool.Release(bullet);
    EXPECT_FALSE(lease);
    // The same bullet is out again, but the old lease stays ended. A plain Ref still holds,
    // because the bullet was never destroyed.
    EXPECT_EQ(&pool.Get(), &bullet);
    EXPECT_FALSE(lease);
    EXPECT_THROW(*lease, InvalidOperation);
    EXPECT_TRUE(Ref<Bullet>(bullet));
}

} // namespace
