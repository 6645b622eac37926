/*
 * Pins down the edges, repeatability and spread of the random generator. Extreme fixes the raw
 * draw, so the edge results depend on the conversion alone and not on luck. The seed test works on
 * shared state, which ResetPlatform puts back to its start. The last test counts points from a
 * fixed seed.
 */
#include "platform/base/Random.h"

#include "platform/base/Reset.h"

#include <algorithm>
#include <array>
#include <gtest/gtest.h>
#include <limits>

using namespace Vantor::Platform;

namespace {

// A generator that always draws the largest or the smallest value.
struct Extreme : RandomSource {
    explicit Extreme(uint64_t value) : RandomSource(0), Value(value) {}

    uint64_t Next() override { return Value; }

    uint64_t Value;
};

TEST(RandomTest, EndsAreReachedWhereTheyShould) {
    Extreme least(0), most(~0ull);
    EXPECT_EQ(least.Fraction(), 0);
    // Turning the largest 64-bit value into a floating-point number rounds it up, so a plain
    // division would give exactly 1.
    EXPECT_LT(most.Fraction(), 1);
    EXPECT_EQ(most.Below(7), 6);
    EXPECT_EQ(most.Below(std::numeric_limits<int>::max()), std::numeric_limits<int>::max() - 1);
    EXPECT_EQ(least.Range(-3, 4), -3);
    EXPECT_EQ(most.Range(-3, 4), 3);
    // An empty range yields its lower end.
    EXPECT_EQ(most.Range(5, 5), 5);
    // Between may return both ends, while Range leaves its upper end out.
    EXPECT_EQ(least.Between(0.1f, 0.7f), 0.1f);
    EXPECT_EQ(most.Between(0.1f, 0.7f), 0.7f);
}

TEST(RandomTest, RepeatsForEqualSeeds) {
    RandomSource a(5), b(5), c(6);
    uint64_t first = a.Next();
    EXPECT_EQ(first, b.Next());
    EXPECT_NE(first, c.Next());

    int draw = GameRandom().Below(1000000);
    uint32_t seed = NewSeed(), second = NewSeed();
    EXPECT_NE(seed, second);
    ResetPlatform();
    EXPECT_EQ(NewSeed(), seed); // and takes no draw from the gameplay generator
    EXPECT_EQ(GameRandom().Below(1000000), draw);

    Extreme scripted(0);
    SetGameRandom(&scripted);
    EXPECT_EQ(GameRandom().Below(10), 0);
    EXPECT_EQ(&GameRandom(), &scripted);
}

TEST(RandomTest, PointsAreEvenByAreaAndVolume) {
    RandomSource random(1);
    int innerDisc = 0, innerBall = 0, above = 0;
    constexpr int Draws = 40000;
    for (int i = 0; i < Draws; ++i) {
        Vector2 flat = random.InUnitCircle();
        Vector3 solid = random.InUnitSphere();
        ASSERT_LE(flat.Length(), 1.00001f);
        ASSERT_LE(solid.Length(), 1.00001f);
        innerDisc += flat.Length() < 0.5f;
        innerBall += solid.Length() < 0.5f;
        above += solid.y > 0.5f; // a cap of 5/32 of the volume
    }
    // Half the radius holds 1/4 of the area and 1/8 of the volume. With 40000 draws the standard
    // deviation is about 0.002, well inside 0.01.
    EXPECT_NEAR(innerDisc / double(Draws), 1 / 4.0, 0.01);
    EXPECT_NEAR(innerBall / double(Draws), 1 / 8.0, 0.01);
    EXPECT_NEAR(above / double(Draws), 5 / 32.0, 0.01);
}

} // namespace
