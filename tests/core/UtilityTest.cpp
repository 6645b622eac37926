/*
 * Calls the core's small helpers with fixed values and compares the results, above all at their
 * edges: nothing to work on, no length, equal candidates, negative numbers. Only the CoreTest
 * cases run frames, with a local owner as the host of their routines. Where chance is involved,
 * the tests check rough counts, unchanged contents or that a seed repeats its result.
 */
#include "core/services/EventBuffer.h"
#include "core/utility/ArrayExtensions.h"
#include "core/utility/EngineObjectArrayUtility.h"
#include "core/utility/EnumerableExtensions.h"
#include "core/utility/Helper.h"
#include "core/utility/KitWrapper.h"
#include "core/utility/LocalizedConstants.h"
#include "core/utility/Nullable.h"
#include "core/utility/NumberExt.h"
#include "core/utility/NumberWrapper.h"
#include "core/utility/PreprocessorDefineSymbols.h"
#include "core/utility/SerializedEmptyArraysAccessor.h"
#include "core/utility/StringExt.h"
#include "core/utility/TypeExtensions.h"
#include "platform/frame/Frame.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Vantor;
using testing::ElementsAre;

namespace {

TEST(HelperTest, PathsAreCutToALength) {
    // The path has two legs of 10, first along x and then along z. CullPath fills the buffer anew
    // with the part that is kept and returns the length cut off: 20 - 15 = 5.
    std::vector<Vector3> path{{0, 0, 0}, {10, 0, 0}, {10, 0, 10}}, buffer;
    EXPECT_FLOAT_EQ(CullPath(path, 15, buffer), 5);
    EXPECT_THAT(buffer, ElementsAre(path[0], path[1], Vector3(10, 0, 5)));
    EXPECT_FLOAT_EQ(CullPath(path, 4, buffer), 16);
    EXPECT_THAT(buffer, ElementsAre(path[0], Vector3(4, 0, 0)));
    // A cut that falls exactly on a corner must not add that corner twice.
    EXPECT_FLOAT_EQ(CullPath(path, 10, buffer), 10);
    EXPECT_THAT(buffer, ElementsAre(path[0], path[1]));
    // A limit beyond the path's end keeps it whole and cuts off nothing.
    EXPECT_EQ(CullPath(path, 30, buffer), 0);
    EXPECT_EQ(buffer, path);
    EXPECT_FLOAT_EQ(CullPath(path, 0, buffer), 20);
    EXPECT_THAT(buffer, ElementsAre(path[0]));

    EXPECT_EQ(FindClosestSegmentIndex(path, {11, 0, 9}), 1);
    EXPECT_EQ(FindClosestSegmentIndex(path, {5, 3, -1}), 0);
    // A single point makes no segment, hence -1.
    EXPECT_EQ(FindClosestSegmentIndex(std::span(path).first(1), {}), -1);
}

TEST(HelperTest, SegmentsAlsoWithoutLength) {
    // A segment without length has only one point to offer, and the projection must not divide by
    // zero.
    EXPECT_EQ(CalculateClosestPointOnSegment(Vector3(1, 2, 3), Vector3(1, 2, 3), Vector3(5, 5, 5)), Vector3(1, 2, 3));
    EXPECT_EQ(CalculateClosestPointOnSegment(Vector2(0, 0), Vector2(4, 0), Vector2(3, 5)), Vector2(3, 0));
    // In the first case the nearest place is inside the segment, so the distance is measured
    // straight across. In the next two the point is beyond an end and the distance to that end
    // counts, a 3-4-5 triangle each time. The last segment is a single point.
    std::tuple<Vector2, Vector2, Vector2, float> distances[] = {
        {{0, 0}, {4, 0}, {2, -3}, 3}, {{0, 0}, {4, 0}, {7, 4}, 5}, {{0, 0}, {4, 0}, {-3, 4}, 5}, {{1, 1}, {1, 1}, {4, 5}, 5}};
    for (auto [a, b, point, distance] : distances) EXPECT_FLOAT_EQ(CalcPointToLineDistance(a, b, point), distance);

    Vector2 crossing;
    EXPECT_TRUE(TryFindIntersection({0, 1}, {4, 1}, {1, 0}, {1, 2}, crossing));
    EXPECT_EQ(crossing, Vector2(1, 1));
    EXPECT_FALSE(TryFindIntersection({0, 1}, {4, 1}, {1, 1}, {1, 2}, crossing)); // only an end touches
    // Parallel lines have no crossing.
    EXPECT_FALSE(TryFindIntersection({0, 1}, {4, 1}, {0, 2}, {4, 2}, crossing));
    EXPECT_TRUE(IsToRight({0, 0}, {0, 1}, {1, 0}));
    EXPECT_FALSE(IsToRight({0, 0}, {0, 1}, {-1, 0}));
}

TEST(HelperTest, WhatLiesInFront) {
    // A point at the tip itself has no direction. It counts as inside as long as the cone has any
    // width.
    EXPECT_TRUE(InCone({0, 0}, 5, 10, Vector2(1, 0)));
    EXPECT_FALSE(InCone({0, 0}, 5, 0, Vector2(1, 0)));
    // Height is ignored. A cone of 90 degrees opens 45 to each side, so x may not exceed z: (1,
    // 1.1) is inside and (1.1, 1) is not.
    EXPECT_TRUE(InConeXZ({1, 50, 1.1f}, 5, 90, {0, 7, 1}));
    EXPECT_FALSE(InConeXZ({1.1f, 0, 1}, 5, 90, {0, 0, 1}));
    EXPECT_FALSE(InConeXZ({0, 0, 6}, 5, 90, {0, 0, 1}));
    // The strip is 5 long and 2 wide, so it reaches 1 to each side with the edge included. The
    // others miss it at the side, beyond its end and behind its start.
    std::pair<Vector3, bool> points[] = {{{1, 9, 4}, true}, {{1.1f, 0, 4}, false}, {{0, 0, 5.1f}, false}, {{0, 0, -0.1f}, false}};
    for (auto [point, isIn] : points) EXPECT_EQ(InRectXZ(point, 5, 2, {0, 0, 1}), isIn);
}

TEST(HelperTest, FindsWhereSomethingBegins) {
    float root = 0;
    EXPECT_TRUE(FindRoot(0, 10, 1, 3, [](float x) { return x >= 3.217f; }, root));
    EXPECT_NEAR(root, 3.217f, 0.001f);
    EXPECT_TRUE(FindRoot(5, 10, 1, 3, [](float x) { return x >= 3.217f; }, root)); // holds from the start
    EXPECT_EQ(root, 5);
    // If the condition never holds, the upper bound is left in the result.
    EXPECT_FALSE(FindRoot(0, 10, 1, 3, [](float) { return false; }, root));
    EXPECT_EQ(root, 10);
    // Near 1000 neighbouring floats are about 0.00006 apart, so finer steps no longer change the
    // value, and the search still has to end.
    EXPECT_TRUE(FindRoot(1000, 1010, 1, 9, [](float x) { return x >= 1003.217f; }, root)); // the steps fall below the floats' precision
    EXPECT_NEAR(root, 1003.217f, 0.001f);
}

// The values run from 0 without gaps, so they can index the counts below.
enum class Gang { None, Razors, Moretti };

TEST(HelperTest, ChanceAndWaves) {
    std::array<int, 3> counts{};
    for (int i = 0; i < 300; ++i) ++counts[static_cast<int>(GetRandomEnum<Gang>())];
    // About 100 of each are expected; 50 is far enough below that chance won't fail the test.
    for (int count : counts) EXPECT_GT(count, 50);
    EXPECT_TRUE(RandomChoose(1.1f));
    EXPECT_FALSE(RandomChoose(0));
    // The cosine of 0 is 1, so this is 2 + 3 * 1.
    EXPECT_FLOAT_EQ(WaveCos(0, 2, 3, 5), 5);
    EXPECT_FLOAT_EQ(WaveSin(1, 0, 1, 0.5f), std::sin(0.5f * 57.29578f));
    // Angles are in degrees and turn from the x axis towards y.
    EXPECT_LT(Distance(AngleVec(90, 2), {0, 2}), 1e-6f);
}

TEST(NumberExtTest, AnglesAndRoundNumbers) {
    // Both 0 and 360 can come out: multiples of a full turn above zero give 360, and zero or
    // multiples below it give 0.
    std::pair<float, float> to360[] = {{720, 360}, {-30, 330}, {360, 360}, {0, 0}, {-360, 0}, {725, 5}};
    for (auto [angle, expected] : to360) EXPECT_EQ(To360(angle), expected) << angle;
    // Both 180 and -180 can come out, and the sign of the angle decides which: 540 gives 180 and
    // -540 gives -180.
    std::pair<float, float> to180[] = {{190, -170}, {180, 180}, {-180, -180}, {540, 180}, {-540, -180}, {-200, 160}, {725, 5}};
    for (auto [angle, expected] : to180) EXPECT_EQ(To180(angle), expected) << angle;
    // The short way across zero is taken: 10 + 10.
    EXPECT_EQ(AngleDistance(350, 10), 20);

    // Each result is at or below its number, and the steps get coarser as numbers grow.
    std::pair<int, int> beautiful[] = {{19, 19}, {23, 20}, {137, 125}, {480, 450}, {1234, 1200}};
    for (auto [number, expected] : beautiful) EXPECT_EQ(BeautifyNumber(number), expected);
    // The built-in remainder of -1 and 5 would be -1; these give the place within 0 to 4.
    EXPECT_EQ(Mod(-1, 5), 4);
    EXPECT_EQ(Repeat(-1, 5), 4);
    // The whole part is cut towards zero and the fraction keeps the sign, so the two add up to
    // -2.5 again.
    EXPECT_EQ(Whole(-2.5f), -2);
    EXPECT_EQ(Fraction(-2.5f), -0.5f);
}

TEST(NumberExtTest, ShortTexts) {
    // The decimal is cut, not rounded, so 999 becomes "0.9K" and not "1K". A zero decimal is left
    // out, and there is no unit below thousands.
    std::pair<int64_t, std::string> letters[] = {{1500, "1.5K"}, {2000000, "2M"}, {999, "0.9K"}, {50, "0K"}, {7'300'000'000, "7.3B"}};
    for (auto& [number, expected] : letters) EXPECT_EQ(ToStringShortWithLetter(number), expected);
    // Three significant digits are kept, and a number with more digits before the point switches
    // to an exponent.
    EXPECT_EQ(ToStringShort(1.2345f), "1.23");
    EXPECT_EQ(ToStringShort(0.5f), "0.5");
    EXPECT_EQ(ToStringShort(12345), "1.23E+04");
}

TEST(StringExtTest, CleansCutsAndConverts) {
    EXPECT_EQ(CleanZWSP("a\u200Bb\u200B\u200B"), "ab");
    EXPECT_EQ(CleanZWSP("ab"), "ab");
    EXPECT_EQ(TrimLength("abcdef", 3), "abc");
    EXPECT_EQ(TrimLength("ab", 3), "ab");
    EXPECT_EQ(Join(std::vector{1, 2, 3}, ", "), "1, 2, 3");
    EXPECT_EQ(Join(std::vector<std::string>(), ", "), "");
    EXPECT_EQ(TryConvert<int>("12"), 12);
    // The whole text has to be a number; one stray letter leaves no value.
    EXPECT_EQ(TryConvert<int>("12x"), std::nullopt);
    EXPECT_EQ(TryConvert<float>("1.5"), 1.5f);
    EXPECT_EQ(TryConvert<bool>("True"), true);
    EXPECT_EQ(GetNameWithoutGenericArity("Pool<Car>"), "Pool");
    EXPECT_EQ(GetNameWithoutGenericArity("Car"), "Car");
}

TEST(NullableTest, SaysWhenItIsReadEmpty) {
    Nullable<int> empty, five = 5;
    int number = 1;
    // An empty source leaves the target untouched.
    SetIfPossible(number, empty);
    EXPECT_EQ(number, 1);
    SetIfPossible(number, five);
    EXPECT_EQ(number, 5);
    EXPECT_EQ(five.Value(), 5);
    EXPECT_THROW(empty.Value(), InvalidOperation);
    // The type of a single argument decides which of the two parts it fills: an int the second, a
    // float the first.
    EXPECT_EQ(NumberWrapper(2), NumberWrapper(0, 2));
    EXPECT_EQ(NumberWrapper(2.5f), NumberWrapper(2.5f, 0));
}

struct Thing : Owner {};

TEST(ArrayExtensionsTest, FindsAndSkipsNull) {
    int a = 1, b = 2;
    std::vector<int*> list{nullptr, &a, &a, &b};
    EXPECT_EQ(IndexOf(list, &a), 1);
    // Null is never found, although it stands at index 0.
    EXPECT_EQ(IndexOf(list, static_cast<int*>(nullptr)), -1);
    EXPECT_EQ(IndexOf(list, static_cast<int*>(nullptr)), -1);
    EXPECT_EQ(FindIndex(list, [&](int* item) { return item == &b; }), 3);
    int count = 0;
    RunNonNull(list, [&](int*) { ++count; });
    EXPECT_EQ(count, 3);
    NullCleanUp(list);
    EXPECT_THAT(list, ElementsAre(&a, &a, &b));

    // Once an object is destroyed, its Refs count as null. Position by position the two lists then
    // hold the same, although one names the dead object where the other has nullptr.
    Own<Thing> gone = Make<Thing>(), alive = Make<Thing>();
    std::vector<Ref<Thing>> things{*gone, *alive, nullptr}, others{nullptr, *alive, *gone};
    gone.reset();
    EXPECT_TRUE(EngineObjectArrayUtility::AreArraysEqual(things, others));
    NullCleanUpComponents(things);
    EXPECT_THAT(things, ElementsAre(Ref<Thing>(*alive)));
    EXPECT_FALSE(EngineObjectArrayUtility::AreArraysEqual(things, others));
}

TEST(ArrayExtensionsTest, WalksListsThatChange) {
    std::vector<int> list{1, 2, 3};
    // Appending can move the vector's storage, so Run must not hold on to iterators while it calls
    // back. The name is qualified because testing::Test has a Run of its own.
    Vantor::Run(list, [&](int item) {
        if (item < 3) list.push_back(item + 10);
    });
    EXPECT_THAT(list, ElementsAre(1, 2, 3, 11, 12));
    // Walking from the back, an erased item shifts only places that have already been visited.
    RunFromBack(list, [&](int item) {
        if (item != 2) std::erase(list, item);
    });
    EXPECT_THAT(list, ElementsAre(2));
}

TEST(ArrayExtensionsTest, SortingKeepsTheOrderOfEquals) {
    std::vector<std::string> words{"bb", "a", "ccc", "aa", "c", "ab"};
    // Longer words come first. Among those of two letters, "bb", "aa" and "ab" stay as they stood
    // in the list.
    SortStably(words, std::greater(), [](const std::string& word) { return word.size(); });
    EXPECT_THAT(words, ElementsAre("ccc", "bb", "aa", "ab", "a", "c"));
}

TEST(ArrayExtensionsTest, ShufflesAndChunks) {
    std::vector<int> list{1, 2, 3, 4, 5, 6, 7}, same = list, free = list, one{1};
    // The same seed gives the same order, while the call without a seed is only checked for losing
    // nothing.
    Shuffle(list, 7);
    Shuffle(same, 7);
    EXPECT_EQ(list, same);
    Shuffle(free);
    Shuffle(one, 7);
    EXPECT_THAT(free, testing::UnorderedElementsAre(1, 2, 3, 4, 5, 6, 7));
    EXPECT_TRUE(Contains(list, GetRandom(list)));

    std::vector<std::vector<int>> chunks;
    // The assignment yields the named vector, which outlives the loop over its parts. The last
    // part holds what is left over.
    for (const auto& chunk : Partition(free = {1, 2, 3, 4, 5, 6, 7}, 3)) chunks.push_back(chunk);
    EXPECT_THAT(chunks, ElementsAre(ElementsAre(1, 2, 3), ElementsAre(4, 5, 6), ElementsAre(7)));
    // A part size of 1 is refused only when the walk begins, not on construction.
    Partition tooSmall(list, 1);
    EXPECT_THROW(tooSmall.begin(), OutOfRange);
}

TEST(EnumerableExtensionsTest, TheFirstOfEqualsWins) {
    std::vector<std::pair<char, float>> list{{'a', 2}, {'b', 1}, {'c', 1}, {'d', 2}}, none;
    auto score = [](const auto& item) { return item.second; };
    EXPECT_EQ(MinBy(list, score).first, 'b');
    EXPECT_EQ(MaxBy(list, score).first, 'a');
    // With nothing to choose from, this form gives a zeroed pair, while plain MinBy throws.
    EXPECT_EQ(MaxByOrDefault(none, score).first, 0);
    EXPECT_EQ(MinByOrDefault(list, score).first, 'b');
    EXPECT_THROW(MinBy(none, score), InvalidOperation);
}

TEST(EventBufferTest, KeepsOrderUntilItIsFlushed) {
    EventBuffer<int> buffer;
    std::vector<int> mine{9};
    // Flush replaces what the target held, even if the buffer has nothing to give.
    buffer.Flush(mine);
    EXPECT_TRUE(mine.empty());
    buffer.Add(1);
    buffer.Add(2);
    buffer.Flush(mine);
    buffer.Add(3);
    EXPECT_THAT(mine, ElementsAre(1, 2));
    // What was handed over by an earlier flush must not come back.
    buffer.Flush(mine);
    EXPECT_THAT(mine, ElementsAre(3));
}

TEST(CoreTest, CallsEachFrameUntilTheTimeIsOver) {
    Thing host;
    std::vector<float> progress;
    // 0.2 seconds are twelve frames. The function gets the share of time gone by, so the sixth
    // call sees 6 / 12 and the last exactly 1.
    RoutineHandle routine = host.StartRoutine(EachFrame(0.2f, [&](float now) { progress.push_back(now); }));
    while (routine.IsRunning()) App::RunFrame();
    ASSERT_EQ(progress.size(), 12u);
    EXPECT_NEAR(progress[5], 0.5f, 1e-3);
    EXPECT_EQ(progress[11], 1);
}

TEST(CoreTest, WaitsNoLongerThanItMay) {
    Thing host;
    int frames = 0;
    std::optional<bool> early, late;
    // The limit of 0.1 seconds is six frames. The first condition holds at 3 and is answered true
    // in time; the second needs 7, so it is still open after five frames and answered false after
    // the sixth.
    host.StartRoutine([&]() -> Routine { early = co_await UntilWithin(0.1f, [&] { return frames >= 3; }); });
    host.StartRoutine([&]() -> Routine { late = co_await UntilWithin(0.1f, [&] { return frames >= 7; }); });
    for (frames = 1; frames <= 5; ++frames) App::RunFrame();
    EXPECT_EQ(early, true);
    EXPECT_EQ(late, std::nullopt);
    App::RunFrame();
    EXPECT_EQ(late, false);
}

TEST(HoldsTest, HoldsUntilTheLastHasGivenItBack) {
    Holds holds;
    {
        Undo first = holds.Take();
        Undo second = holds.Take();
        // One hold is left, so Any still answers yes. The end of the block gives back the second,
        // and must not count the first again.
        first.Now();
        EXPECT_TRUE(holds.Any());
    }
    EXPECT_FALSE(holds.Any());
}

} // namespace
