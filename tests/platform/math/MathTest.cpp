/*
 * Pins down the conventions and the edge cases of the math library: directions of rotation, angle
 * ranges, degenerate vectors, blending, rounding, colors, matrices and curves. Results are mostly
 * compared through IsNear, whose tolerance grows with the expected vector. Exact comparison is
 * kept for results that must be hit precisely, such as a defined fallback or the end of a
 * movement.
 */
#include "platform/math/Math.h"

#include <cmath>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <limits>

namespace Vantor::Platform {

// Has to be in the namespace of Vector3, where GoogleTest finds it through the argument and uses
// it to print failed comparisons.
void PrintTo(Vector3 v, std::ostream* out) { *out << '(' << v.x << ", " << v.y << ", " << v.z << ')'; }

} // namespace Vantor::Platform

using namespace Vantor::Platform;

namespace {

constexpr Vector3 Right{1, 0, 0}, Up{0, 1, 0}, Forward{0, 0, 1};

// The tolerance is 0.0001 for a zero vector and about 0.048 for the angles {350, 270, 180}, whose
// length is 477.
MATCHER_P(IsNear, expected, "") { return Distance(Vector3(arg), Vector3(expected)) < 1e-4f * (1 + Vector3(expected).Length()); }

// This table fixes the sign conventions of the whole game.
TEST(MathTest, Signs) {
    EXPECT_THAT(FromEuler({0, 90, 0}) * Forward, IsNear(Right));
    EXPECT_THAT(FromEuler({90, 0, 0}) * Forward, IsNear(-Up)); // looks down
    EXPECT_THAT(FromEuler({0, 0, 90}) * Right, IsNear(Up));
    EXPECT_THAT(AngleAxis(90, WorldUp) * Forward, IsNear(Right));
    EXPECT_THAT(FromEuler({30, 50, 70}) * Vector3(1, 2, 3),
        IsNear(AngleAxis(50, Up) * (AngleAxis(30, Right) * (AngleAxis(70, Forward) * Vector3(1, 2, 3))))); // z, x, then y
    // Yaw counts from Forward towards Right, Heading from Right towards Forward. The two add up to
    // 90 here and must not be exchanged.
    EXPECT_NEAR(Yaw(Right), 90, 1e-4);
    EXPECT_NEAR(Yaw(Forward), 0, 1e-4);
    EXPECT_NEAR(Heading(Right), 0, 1e-4);
    EXPECT_NEAR(Heading(Forward), 90, 1e-4);
    EXPECT_NEAR(SignedAngle(Forward, Right, Up), 90, 1e-3);
    EXPECT_NEAR(SignedAngle(Right, Forward, Up), -90, 1e-3);
    EXPECT_THAT(Cross(Up, Forward), IsNear(Right));
    EXPECT_THAT(LookRotation(Right) * Forward, IsNear(Right));
    EXPECT_THAT(LookRotation(Right) * Right, IsNear(-Forward));
    // The up axis stays perpendicular to the view direction and leans as little from the world's
    // up as that allows.
    EXPECT_THAT(LookRotation({1, 1, 0}) * Up, IsNear(Normalize(Vector3(-1, 1, 0))));
    EXPECT_THAT(FromTo(Forward, Right) * Forward, IsNear(Right));
}

TEST(MathTest, EulerAnglesReadBackFromZeroToBelow360) {
    Vector3 cases[] = {{0, 0, 0}, {10, 20, 30}, {350, 270, 180}, {45, 359, 1}, {80, 5, 300}, {0, 180, 0}, {271, 100, 0}};
    for (Vector3 angles : cases) EXPECT_THAT(ToEuler(FromEuler(angles)), IsNear(angles));
    for (float pitch : {90.0f, 270.0f}) { // gimbal lock: the angles differ, the rotation must not
        Quaternion rotation = FromEuler({pitch, 40, 25});
        EXPECT_LT(Angle(FromEuler(ToEuler(rotation)), rotation), 0.2f);
    }
    // Adding 360 to -0.000001 rounds to exactly 360 in a float, which would fall outside the
    // promised range.
    Vector3 hairBelow = ToEuler(FromEuler({0, -1e-6f, 0}));
    EXPECT_GE(hairBelow.y, 0);
    EXPECT_LT(hairBelow.y, 360);
}

TEST(MathTest, NothingIsNeverNotANumber) {
    // A length of 1e-5 still counts as nothing and gives the zero vector, while 2e-5 is already
    // normalized.
    EXPECT_EQ(Normalize(Vector3(1e-5f, 0, 0)), Vector3());
    EXPECT_EQ(Normalize(Vector2()), Vector2());
    EXPECT_THAT(Normalize(Vector3(0, 2e-5f, 0)), IsNear(Up));
    EXPECT_EQ(Angle(Vector3(), Up), 0);
    EXPECT_EQ(LookRotation({}), Quaternion());
    EXPECT_EQ(FromTo({}, Up), Quaternion());
    EXPECT_EQ(AngleAxis(90, {}), Quaternion());
    EXPECT_EQ(ToAngleAxis({}).first, 0);
    // Looking straight up or down is parallel to the default up direction, so the rotation needs
    // another reference there.
    EXPECT_THAT(LookRotation(Up) * Forward, IsNear(Up));
    EXPECT_THAT(LookRotation(-Up) * Forward, IsNear(-Up));
    // Opposite vectors have no single axis between them; any perpendicular one will do, as long as
    // the result is a half turn.
    for (Vector3 v : {Forward, Up, Right, Normalize(Vector3(1, 2, 3))}) EXPECT_THAT(FromTo(v, -v) * v, IsNear(-v));
    EXPECT_EQ(MoveTowards(Vector3(), Vector3(), 0), Vector3());
    EXPECT_EQ(Clamp01(std::numeric_limits<float>::quiet_NaN()), 0);
}

TEST(MathTest, RotationsBlendTheShorterWay) {
    Quaternion from = FromEuler({0, 350, 0}), to = FromEuler({0, 50, 0});
    // The same rotation with all signs reversed. Both ends have to give the same path.
    Quaternion flipped{-to.x, -to.y, -to.z, -to.w};
    for (Quaternion end : {to, flipped}) {
        // From 350 to 50 the shorter way is 60 degrees through 0: a quarter is 15 and ends at 5,
        // half is 30 and ends at 20.
        EXPECT_NEAR(ToEuler(Slerp(from, end, 0.25f)).y, 5, 1e-3);
        EXPECT_NEAR(ToEuler(Blend(from, end, 0.5f)).y, 20, 1e-3);
        EXPECT_NEAR(ToEuler(TurnTowards(from, end, 15)).y, 5, 1e-2);
        EXPECT_NEAR(Angle(from, end), 60, 1e-3);
    }
    // The step exceeds the 60 degrees left, so the target itself is returned, without rounding.
    EXPECT_EQ(TurnTowards(from, to, 61), to);
    auto [angle, axis] = ToAngleAxis(AngleAxis(200, {0, 0, 2}));
    EXPECT_NEAR(angle, 200, 1e-3);
    EXPECT_THAT(axis, IsNear(Forward));

    for (Vector3 angles : {Vector3(10, 20, 30), Vector3(170, 20, 30), Vector3(10, 190, 30), Vector3(10, 20, 190)}) {
        Quaternion turn = FromEuler(angles); // each of the four largest components once
        EXPECT_LT(Angle(LookRotation(turn * Forward, turn * Up), turn), 0.2f);
    }
}

TEST(MathTest, Numbers) {
    EXPECT_NEAR(ShorterTurn(350, 10), 20, 1e-4);
    // Whole turns drop out: 1070 - 10 = 1060 leaves 340 after two turns, which is 20 the other
    // way.
    EXPECT_NEAR(ShorterTurn(10, 350 + 720), -20, 1e-4);
    EXPECT_NEAR(TurnTowards(350, 10, 5), 355, 1e-4);
    EXPECT_EQ(MoveTowards(1, -1, 0.5f), 0.5f);
    EXPECT_EQ(MoveTowards(1, -1, 5), -1);
    EXPECT_EQ(RoundEven(2.5f), 2);
    EXPECT_EQ(RoundEven(-3.5f), -4);
    constexpr int Smallest = std::numeric_limits<int>::min();
    // Fractions are cut off towards zero. NaN, infinity and whatever does not fit an int give the
    // smallest int, but 2147483647.5 still fits once it is cut.
    std::pair<double, int> whole[] = {
        {2.9, 2}, {-2.9, -2}, {INFINITY, Smallest}, {NAN, Smallest}, {3e9, Smallest}, {2147483647.5, 2147483647}};
    for (auto [value, expected] : whole) EXPECT_EQ(ToInt(value), expected);
    // Never negative for a positive divisor, unlike the % of C++, which gives -1 here.
    EXPECT_EQ(Mod(-1, 4), 3);
    EXPECT_EQ(Mod(7, 4), 3);
}

TEST(MathTest, ColorsThereAndBack) {
    // The hue runs from 0 to 1 instead of 360, so blue at 240 degrees is 2 / 3. Gray has no hue
    // and gets 0.
    EXPECT_THAT(ToHsv({0, 0, 1}), IsNear(Vector3(2 / 3.0f, 1, 1)));
    EXPECT_THAT(ToHsv({0.5f, 0.5f, 0.5f}), IsNear(Vector3(0, 0, 0.5f)));
    for (Color color : {Color{1, 0, 0}, Color{0.2f, 0.7f, 0.4f}, Color{0.9f, 0.1f, 0.8f}, Color{0.3f, 0.3f, 0.9f}, Color{}}) {
        Color back = FromHsv(ToHsv(color));
        EXPECT_THAT(Vector3(back.r, back.g, back.b), IsNear(Vector3(color.r, color.g, color.b)));
    }
}

TEST(MathTest, Matrices) {
    // The numbers go column by column, so the last four hold the shift: (1, 1, 1) * 2 + (1, 2, 3)
    // = (3, 4, 5).
    Matrix4 move{{2, 0, 0, 0, 0, 2, 0, 0, 0, 0, 2, 0, 1, 2, 3, 1}}; // twice as large, then away
    EXPECT_THAT(move.Point({1, 1, 1}), IsNear(Vector3(3, 4, 5)));
    EXPECT_THAT(move.Inverse().Point({3, 4, 5}), IsNear(Vector3(1, 1, 1)));
    EXPECT_THAT((move * move).Point({0, 0, 0}), IsNear(Vector3(3, 6, 9)));
    EXPECT_EQ(Matrix4().Inverse().Columns, Matrix4().Columns);
}

TEST(MathTest, CurvesAreLevelBeyondTheirEnds) {
    // A key is time, value, slope in and slope out, with slopes of 0 if left out. An infinite
    // slope out holds the value until the next key.
    Curve line{{{1, 2, 0, 3}, {2, 5, 3, 0}}}, smooth{{{0, 0}, {2, 1}}}, steps{{{0, 1, 0, INFINITY}, {1, 2}}};
    std::pair<float, float> cases[] = {{0, 2}, {1, 2}, {1.25f, 2.75f}, {2, 5}, {9, 5}};
    for (auto [time, value] : cases) EXPECT_NEAR(line.At(time), value, 1e-5);
    // A quarter of the way between level keys: 3 * 0.25² - 2 * 0.25³ = 0.15625.
    EXPECT_NEAR(smooth.At(0.5f), 0.15625f, 1e-5);
    EXPECT_EQ(steps.At(0.99f), 1);
    EXPECT_EQ(steps.At(1), 2);
    EXPECT_EQ(line.EndTime(), 2);

    Gradient gradient{{{0.2f, {1, 0, 0}}, {0.6f, {0, 1, 0, 0}}}};
    EXPECT_EQ(gradient.At(0), Color(1, 0, 0));
    // 0.3 lies a quarter of the way from 0.2 to 0.6. Before the first and after the last key the
    // color stays constant.
    EXPECT_NEAR(gradient.At(0.3f).g, 0.25f, 1e-5);
    EXPECT_EQ(gradient.At(1), Color(0, 1, 0, 0));
}

} // namespace
