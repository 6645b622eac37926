/*
 * Checks the vector, colour and path helpers with numbers that can be followed by hand. Each test
 * is independent and needs no level; results that pass through roots or angles are compared with a
 * tolerance, the others exactly. Several helpers fill a buffer given by the caller, and the tests
 * reuse one buffer to show that old contents are replaced.
 */
#include "core/geometry/BoundsExtensions.h"
#include "core/geometry/ChaikinPathSmoothing.h"
#include "core/geometry/ColorExtensions.h"
#include "core/geometry/Vector2z.h"
#include "core/geometry/VectorExtensions.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Vantor;
using testing::Pointwise;

namespace {

// Pointwise hands over one pair of points at a time and also demands equal lengths, so a path with
// a missing point fails too.
MATCHER(IsNearEach, "") { return Distance(std::get<0>(arg), std::get<1>(arg)) < 1e-4f; }

using Path = std::vector<Vector3>;

TEST(VectorExtensionsTest, LengthsOfNothingStayAsTheyAre) {
    EXPECT_EQ(SetLength(Vector3(), 5), Vector3());
    EXPECT_EQ(SetLength(Vector3(0.000001f, 0, 0), 5), Vector3(0.000001f, 0, 0));
    EXPECT_EQ(SetLength(Vector2(3, 4), 10), Vector2(6, 8));
    EXPECT_EQ(IncLength(Vector2(3, 4), 5), Vector2(6, 8));
    EXPECT_EQ(ClampLength(Vector2(3, 4), 10), Vector2(3, 4));
    EXPECT_EQ(ClampLength(Vector2(30, 40), 10), Vector2(6, 8));
    // With two limits the result is not a length between them but the position within the range,
    // from 0 to 1: length 6 gives (6 - 2) / (10 - 2) = 0.5.
    std::pair<float, float> betweenTwoAndTen[] = {{6, 0.5f}, {1, 0}, {20, 1}};
    for (auto [length, expected] : betweenTwoAndTen) EXPECT_EQ(ClampLength(Vector2(0, length), 2, 10), Vector2(0, expected));
}

TEST(VectorExtensionsTest, OnTheGround) {
    EXPECT_LT(Distance(Rotate({1, 0}, 90), {0, 1}), 1e-6f);
    EXPECT_EQ(Ortho({1, 0}), Vector2(0, 1));
    EXPECT_EQ(ToXZ(Vector3(1, 2, 3)), Vector2(1, 3));
    EXPECT_EQ(ToXZ(Vector2(1, 3), 2), Vector3(1, 2, 3));
    EXPECT_EQ(Set(Vector3(1, 2, 3), Vector2z(7, 9)), Vector3(7, 2, 9));
    EXPECT_EQ(Set(Vector3(1, 2, 3), Vector2(7, 9)), Vector3(7, 9, 3));
    EXPECT_EQ(MultY(IncX(Vector3(1, 2, 3), 1), 0.5f), Vector3(2, 1, 3));

    // The last argument is the reach to each side of the centre and the edge counts as inside: x 3
    // is 1 + 2. Height is ignored.
    EXPECT_TRUE(IsInSquareXZ({3, 100, 2}, {1, 0, 1}, {2, 1}));
    EXPECT_FALSE(IsInSquareXZ({3.1f, 0, 2}, {1, 0, 1}, {2, 1}));
    EXPECT_FALSE(InDistanceSmart({}, {-8, 0, 0}, 5, 25));
    // This point is exactly 5 away, so the limit itself is already outside.
    EXPECT_FALSE(InDistanceSmart({}, {3, 0, 4}, 5, 25));
    EXPECT_TRUE(InDistanceSmart({}, {-3, 0, 3.9f}, 5, 25));

    Rect ground = ToXzRect({{10, 5, 20}, {2, 9, 3}});
    EXPECT_EQ(ground.Min, Vector2(8, 17));
    EXPECT_EQ(ground.Size, Vector2(4, 6));
    EXPECT_EQ(LerpPerComponent({0, 0, 0}, {2, 2, 2}, {0.5f, -1, 7}), Vector3(1, 0, 2));
}

TEST(VectorExtensionsTest, FansOfDirections) {
    const float Half = std::sqrt(0.5f);
    Vector3 forward{0, 0, 1};
    Path buffer;
    EXPECT_THAT(SpreadToYAngledDirections(forward, 3, 90), Pointwise(IsNearEach(), Path{{-Half, 0, Half}, forward, {Half, 0, Half}}));
    GenerateYAngleVectorsNonAlloc(forward, 3, 90, buffer);
    // This fan starts at the forward direction and turns by 0, 45 and 90 degrees, while the spread
    // above is centred on it, from -45 to 45.
    EXPECT_THAT(buffer, Pointwise(IsNearEach(), Path{forward, {Half, 0, Half}, {1, 0, 0}}));
    SpreadToYAngledDirectionsNonAlloc(forward, 0, 90, buffer);
    EXPECT_EQ(buffer, Path{forward});
    EXPECT_EQ(SpreadToYAngledDirections(forward, 1, 90), Path{forward});
    EXPECT_THROW(SpreadToYAngledDirections(forward, 0, 90), ArgumentError);
}

TEST(Vector2zTest, IsAPlaceOnTheGround) {
    EXPECT_EQ(Vector2z(Vector3(1, 2, 3)), Vector2z(1, 3));
    EXPECT_EQ(Vector3(Vector2z::up), Vector3(0, 0, 1));
    EXPECT_EQ(Vector2z::Lerp({0, 0}, {2, 4}, 1.5f), Vector2z(3, 6));
    EXPECT_EQ(Vector2z::Cross({1, 0}, {0, 1}), 1);
    EXPECT_EQ(Vector2z(1.24f, -3).ToString(), "(1.2, -3.0)");
    EXPECT_EQ(Vector2z(1.24f, -3).ToString("00"), "(01, -03)");
}

TEST(ColorExtensionsTest, HexAndHue) {
    EXPECT_EQ(ToHex({1, 1, 1, 1}), "FFFFFFFF");
    // Half of 255 is 127.5, and the fraction is cut off, not rounded: 7F is 127.
    EXPECT_EQ(ToHex({1, 0.5f, 0, 1}), "FF7F00FF");
    EXPECT_EQ(ByteToHexString(10), "0A");
    // Red to blue takes the short way round the colour circle, through magenta and not green. The
    // alpha becomes 1 although both inputs have 0.
    Color between = HueLerp({1, 0, 0, 0}, {0, 0, 1, 0}, 0.5f);
    EXPECT_LT(Distance(Vector3(between.r, between.g, between.b), Vector3(1, 0, 1)), 1e-5f);
    EXPECT_EQ(between.a, 1);
}

TEST(ChaikinPathSmoothingTest, CutsCorners) {
    Path corner{{0, 0, 0}, {4, 0, 0}, {4, 0, 4}}, buffer;

    // A pass keeps both ends and replaces each segment by two points, at the cut and at one minus
    // the cut: 0 to 4 with 0.25 gives 1 and 3. Two points alone stay as they are, a segment
    // without length yields one point, and a cut of 1.5 acts as 1, which swaps the two points.
    struct Case {
        Path points;
        int passes;
        float cut;
        Path expected;
    } cases[] = {
        {corner, 1, 0.25f, {{0, 0, 0}, {1, 0, 0}, {3, 0, 0}, {4, 0, 1}, {4, 0, 3}, {4, 0, 4}}},
        {corner, 0, 0.25f, corner},
        {{corner[0], corner[1]}, 3, 0.25f, {corner[0], corner[1]}},
        {{{0, 0, 0}, {0, 0, 0}, {4, 0, 0}}, 1, 0.25f, {{0, 0, 0}, {0, 0, 0}, {1, 0, 0}, {3, 0, 0}, {4, 0, 0}}},
        {corner, 1, 1.5f, {{0, 0, 0}, {4, 0, 0}, {0, 0, 0}, {4, 0, 4}, {4, 0, 0}, {4, 0, 4}}},
    };

    for (const Case& test : cases) {
        ChaikinPathSmoothing::Run(test.points, test.passes, test.cut, buffer);
        EXPECT_THAT(buffer, Pointwise(IsNearEach(), test.expected));
    }
    ChaikinPathSmoothing::Run(corner, 2, 0.25f, buffer);
    // The first pass makes 6 points with 5 segments, the second 2 + 2 * 5 = 12.
    EXPECT_EQ(buffer.size(), 12u);
}

} // namespace
