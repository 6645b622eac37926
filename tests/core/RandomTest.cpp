/*
 * Checks weighted picks, bounded draws and the randomizer that avoids recent values. The weighted
 * tests replace the game's random source with one that draws a fixed fraction, so each pick can be
 * calculated. The other tests use real draws: they look for limits that must hold for each draw,
 * and fixed seeds make two generators comparable. The replacement lasts as long as its object, so
 * it must live until the pick is made.
 */
#include "core/random/NonRepeatingRandomizer.h"
#include "core/random/RandomExtensions.h"
#include "core/random/WeightedEnumerableExtensions.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

using namespace Vantor;

namespace {

// A generator that always draws this fraction, both ends included.
struct Drawn : RandomSource {
    // The factor is 2^53 - 1, the largest whole number of 53 bits, and the shift puts it into the
    // upper bits of the 64. Fraction 0 gives no bits and 1 gives all 53.
    explicit Drawn(double fraction) : RandomSource(0), Value(static_cast<uint64_t>(fraction * 0x1.fffffffffffffp52) << 11) {
        SetGameRandom(this);
    }

    ~Drawn() override { SetGameRandom(nullptr); }

    uint64_t Next() override { return Value; }

    uint64_t Value;
};

struct Weapon {
    char Name;
    float Weight;
};

TEST(WeightedTest, PicksByWeightAndFallsBackToTheFirst) {
    std::vector<Weapon> weapons{{'a', 1}, {'b', 1}, {'c', 2}};
    // The weights add up to 4, so 'a' covers the first quarter, 'b' the second and 'c' the upper
    // half: 0.26 * 4 = 1.04 is just past 'a'. A draw of 1 lies beyond the last weight and falls
    // back to the first element.
    std::pair<double, char> cases[] = {{0, 'a'}, {0.24, 'a'}, {0.26, 'b'}, {0.51, 'c'}, {0.99, 'c'}, {1, 'a'}};
    for (auto [fraction, expected] : cases) {
        Drawn drawn(fraction);
        EXPECT_EQ(GetRandomElement(weapons).Name, expected) << fraction;
    }

    Drawn middle(0.5);
    std::vector<Weapon> noWeights{{'a', 0}, {'b', 0}}, none;
    EXPECT_EQ(GetRandomElement(noWeights).Name, 'a');
    EXPECT_THROW(GetRandomElement(none), OutOfRange);
    std::vector<WeightedValue<std::string>> rows{{"rare", 0}, {"common", 5}};
    EXPECT_EQ(GetRandomElement(rows), "common");
    // The predicate's result serves as the weight: true counts as 1 and false as 0.
    EXPECT_EQ(GetRandomElement(weapons, [](const Weapon& weapon) { return weapon.Name == 'b'; }).Name, 'b');
    EXPECT_EQ(GetRandomElement(weapons, [](const Weapon&, int index) { return index == 0 ? 1 : 0; }).Name, 'a');
    auto heavy = weapons | std::views::filter([](const Weapon& weapon) { return weapon.Weight > 1; });
    EXPECT_EQ(GetRandomElement(heavy).Name, 'c');
    std::vector<const Weapon*> pointers{&weapons[2]};
    EXPECT_EQ(GetRandomElement(pointers)->Name, 'c');
}

TEST(WeightedTest, ChancesMayGiveNothing) {
    std::vector<Weapon> weapons{{'a', 0.25f}, {'b', 0.25f}};
    // Here the weights are shares of the given maximum of 1. The two cover up to 0.5, with the
    // upper edge included, and a draw beyond that gives null.
    std::pair<double, char> cases[] = {{0, 'a'}, {0.25, 'a'}, {0.3, 'b'}, {0.5, 'b'}, {0.51, 0}, {1, 0}};
    for (auto [fraction, expected] : cases) {
        Drawn drawn(fraction);
        const Weapon* found = TryGetRandomElement(weapons, 1);
        EXPECT_EQ(found ? found->Name : 0, expected) << fraction;
    }
    // The sum is now 1.25 + 0.25 = 1.5, more than the maximum, which is refused instead of scaled
    // down.
    weapons[0].Weight = 1.25f;
    try {
        TryGetRandomElement(weapons, 1);
        FAIL();
    } catch (const InvalidData& error) {
        EXPECT_STREQ(error.what(), "Max possible value: 1 Entered Sum value:1.5");
    }
}

TEST(RandomExtensionsTest, StayWithinTheirBounds) {
    RandomSource random(4);
    std::vector<int> list{1, 2, 3}, none;
    std::set<int> seen;
    for (int i = 0; i < 100; ++i) {
        float drawn = Next(random, 2, 5);
        EXPECT_TRUE(drawn >= 2 && drawn < 5);
        seen.insert(Next(random, list));
    }
    EXPECT_EQ(seen.size(), 3u);
    EXPECT_THROW(Next(random, none), OutOfRange);
}

TEST(NonRepeatingRandomizerTest, KeepsTheLastOnesOut) {
    for (int window : {0, 1, 2}) {
        NonRepeatingRandomizer<int> randomizer(window, {1, 2, 3, 4}, 9), twin(window, {1, 2, 3, 4}, 9);
        std::vector<int> drawn;
        bool repeats = false;
        for (int i = 0; i < 200; ++i) {
            int value = randomizer.Yield();
            EXPECT_EQ(twin.Yield(), value);
            // For a window of 0 the previous value is still compared, so that 200 draws can show a
            // repeat; with 1 or 2 none may occur within the window.
            auto recent = std::span(drawn).last(std::min<size_t>(drawn.size(), std::max(window, 1)));
            repeats |= Contains(recent, value);
            drawn.push_back(value);
        }
        EXPECT_EQ(repeats, window == 0);
    }
}

TEST(NonRepeatingRandomizerTest, AWindowAsLargeAsTheSetBecomesACycle) {
    NonRepeatingRandomizer<char> randomizer(3, {'a', 'b', 'c'});
    // Values inside braces are evaluated from left to right, so the string holds the draws in
    // order. From then on only the oldest value is free each time.
    std::string first{randomizer.Yield(), randomizer.Yield(), randomizer.Yield()};
    for (int i = 0; i < 9; ++i) EXPECT_EQ(randomizer.Yield(), first[i % 3]);
}

TEST(NonRepeatingRandomizerTest, RemembersAndFilters) {
    NonRepeatingRandomizer<int> randomizer(2, {0, 1, 2, 3, 4, 5});
    // The repeated 2 and the 77, which is not in the set, must not push anything out: the window
    // of two still holds 2 and 5.
    for (int value : {2, 2, 5, 77}) randomizer.UseValue(value);
    auto isUsed = [](int value) { return value == 2 || value == 5; };
    EXPECT_EQ(*randomizer.TryYield(isUsed), 2); // the oldest comes back
    EXPECT_FALSE(isUsed(randomizer.Yield()));
    EXPECT_EQ(randomizer.TryYield([](int value) { return value > 5; }), nullptr);
    EXPECT_THROW(NonRepeatingRandomizer<int>(1, {}).Yield(), InvalidOperation);
}

} // namespace
