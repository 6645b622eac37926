/*
 * Clones splines from content text and checks places, tangents, nearest points and movement on
 * them. A clone has to be refreshed before it can be asked for anything, which Make does. The
 * templates are read once for each test, and their simple shapes allow the expected numbers to be
 * worked out by hand. The last test joins two splines and draws the result as a line.
 */
#include "core/geometry/BezierVisualisation.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Vantor;

namespace {

// Two places count as equal when they are less than a thousandth apart.
MATCHER_P3(IsAt, x, y, z, "") { return Distance(arg, Vector3(x, y, z)) < 1e-3f; }

class SplineTest : public testing::Test {
protected:
    SplineTest() {
        AddKinds<Component, BezierPoint, BezierSpline, BezierVisualisation, LineRenderer>();
        // "straight" runs 10 along x and has an inactive third point. "block" is a loop around a
        // square of side 10 with handles of length 3. "stuck" has two points in one place without
        // handles, so its length is zero. "exit" begins 3 beside the straight line and leads away
        // from it.
        Problems problems = Content::Read("templates/lanes.txt", R"(
{name: straight, BezierSpline: {}, children: [{BezierPoint: {}}, {at: [10, 0, 0], BezierPoint: {}}, {active: false, BezierPoint: {}}]}
{name: block, BezierSpline: {loop: true}, children: [
    {BezierPoint: {FollowingLocalPosition: [0, 0, 3]}},
    {at: [0, 0, 10], BezierPoint: {FollowingLocalPosition: [3, 0, 0]}},
    {at: [10, 0, 10], BezierPoint: {FollowingLocalPosition: [0, 0, -3]}},
    {at: [10, 0, 0], BezierPoint: {FollowingLocalPosition: [-3, 0, 0]}},
]}
{name: stuck, BezierSpline: {}, children: [{BezierPoint: {FollowingLocalPosition: 0}}, {BezierPoint: {FollowingLocalPosition: 0}}]}
{name: exit, BezierSpline: {connectionType: [Start]}, children: [{at: [4, 0, 3], BezierPoint: {}}, {at: [4, 0, 20], BezierPoint: {}}]}
)");
        EXPECT_THAT(problems.Texts(), testing::IsEmpty());
    }

    static BezierSpline& Make(std::string_view name) {
        auto& spline = Clone(Content::Get<BezierSpline>(name));
        spline.Refresh();
        return spline;
    }
};

TEST_F(SplineTest, GoesThroughItsPointsAlongTheirHandles) {
    BezierSpline& straight = Make("straight");
    // The inactive child is not counted.
    EXPECT_EQ(straight.Points().size(), 2u);
    EXPECT_THAT(straight.GetPointExact(0.5f), IsAt(5, 0, 0));
    // The derivative of a cubic curve at its start is three times the handle, so a handle of
    // length 1 gives 3. In the block below, a handle of 3 gives 9.
    EXPECT_THAT(straight.GetTangent(0), IsAt(3, 0, 0));
    // Positions outside 0 to 1 are held at the nearer end.
    EXPECT_THAT(straight.GetPoint(-0.5f), IsAt(0, 0, 0));
    EXPECT_THAT(straight.GetPoint(1.5f), IsAt(10, 0, 0));
    EXPECT_NEAR(straight.GetLengthApproximately(), 10, 0.01f);
    EXPECT_THAT(straight.Bounds().HalfSize, IsAt(5, 0.5f, 0));
    EXPECT_EQ(straight.GetCurrentPoint(1), 1);

    BezierSpline& block = Make("block");
    // The loop has four segments of a quarter each, so 0.5 is the third corner. By the same count
    // 0.3 is 1.2 segments along and belongs to point 1, and 0.99 is on the segment that closes the
    // loop.
    EXPECT_THAT(block.GetPointExact(0.5f), IsAt(10, 0, 10));
    EXPECT_THAT(block.GetTangent(0.25f), IsAt(9, 0, 0));
    EXPECT_LT(block.GetPoint(0.99f).x, 1);
    EXPECT_EQ(block.GetCurrentPoint(0.3f), 1);

    // This clone is deliberately not refreshed: it has no points yet, and the queries answer with
    // the origin and 0 instead of failing.
    auto& inert = Clone(Content::Get<BezierSpline>("block"));
    float t = 1;
    EXPECT_EQ(inert.GetPoint(0.5f), Vector3());
    EXPECT_EQ(inert.FindNearestPointTo({9, 0, 9}, t), Vector3());
    EXPECT_EQ(t, 0);
}

TEST_F(SplineTest, HandlesFollowEachOther) {
    auto& point = Object::Create("point").Add<BezierPoint>();
    // A new point mirrors its handles, so setting one places the other opposite at the same
    // length.
    point.SetFollowingPosition({2, 0, 0});
    EXPECT_EQ(point.PrecedingLocalPosition(), Vector3(-2, 0, 0));
    point.SetMyHandleMode(BezierPoint::HandleMode::Free);
    point.SetPrecedingLocalPosition({0, 0, -3});
    EXPECT_EQ(point.FollowingLocalPosition(), Vector3(2, 0, 0));
    // Aligning turns the following handle opposite to the preceding one but keeps its own length:
    // (0, 0, -3) on one side gives (0, 0, 2) on the other.
    point.SetMyHandleMode(BezierPoint::HandleMode::Aligned);
    EXPECT_EQ(point.FollowingLocalPosition(), Vector3(0, 0, 2));
}

TEST_F(SplineTest, FindsTheNearestPlace) {
    BezierSpline& straight = Make("straight");
    float t = 0;
    EXPECT_THAT(straight.FindNearestPointTo({5, 4, 0}, t), IsAt(5, 0, 0));
    EXPECT_NEAR(t, 0.5f, 1e-4f);
    // The nearest place to a point beyond the end is the end itself, with t at exactly 1.
    EXPECT_THAT(straight.FindNearestPointTo({50, 0, 0}, t), IsAt(10, 0, 0));
    EXPECT_EQ(t, 1);
    // A place taken from the curve must be found again at its own t, about 0.251.
    EXPECT_THAT(straight.FindNearestPointTo(straight.GetPoint(50 / 199.0f), t), IsAt(straight.GetPoint(50 / 199.0f).x, 0, 0));
    EXPECT_NEAR(t, 50 / 199.0f, 1e-4f);
}

TEST_F(SplineTest, MovesByMetres) {
    BezierSpline& block = Make("block");
    float progress = 0;
    // A hundred steps of 0.5 are more than one round of the block, so the walk also crosses the
    // seam where progress goes from 1 back to 0.
    for (int i = 0; i < 100; ++i) {
        Vector3 before = block.GetPoint(progress);
        block.MoveAlongSpline(progress, 0.5f, 5);
        ASSERT_NEAR(Distance(before, block.GetPoint(progress)), 0.5f, 0.05f);
    }
    // Going back 5 from just after the start of a loop comes out near its end.
    block.MoveAlongSpline(progress = 0.02f, -5, 5);
    EXPECT_GT(progress, 0.5f);

    BezierSpline& straight = Make("straight");
    // An open spline does not wrap; the excess is dropped at 1.
    straight.MoveAlongSpline(progress = 0.9f, 50, 5);
    EXPECT_EQ(progress, 1);

    // Coinciding points must not block movement along the spline.
    BezierSpline& stuck = Make("stuck");
    stuck.MoveAlongSpline(progress = 0, 1, 5);
    // No distance can be measured here, so only bounds are checked: the step goes forward, but by
    // less than a tenth of the spline.
    EXPECT_GT(progress, 0);
    EXPECT_LT(progress, 0.1f);
}

TEST_F(SplineTest, AnExitBeginsOnItsLane) {
    BezierSpline &straight = Make("straight"), &exit = Make("exit");
    auto& line = exit.GetObject().Add<LineRenderer>();
    // The reference is set through the kind's list of fields, found by its key. The cast has to
    // name the exact type of the field, because the pointer carries none.
    TypeOf<BezierSpline>().EachField(&exit, [&](std::string_view key, const Type&, void* value) {
        if (key == "connectAtStart") *static_cast<Ref<BezierSpline>*>(value) = straight;
    });
    exit.Connect();
    // The nearest place on the straight line to (4, 0, 3) is (4, 0, 0). The exit begins there and
    // leaves in the direction of the line, along x.
    EXPECT_THAT(exit.GetPoint(0), IsAt(4, 0, 0));
    EXPECT_THAT(Normalize(exit.GetTangent(0)), IsAt(1, 0, 0));

    auto& drawing = exit.GetObject().Add<BezierVisualisation>();
    TypeOf<BezierVisualisation>().EachField(&drawing, [&](std::string_view key, const Type&, void* value) {
        if (key == "line") *static_cast<Ref<LineRenderer>*>(value) = line;
    });
    drawing.Build(exit);
    EXPECT_THAT(line.Points.back(), IsAt(4, 0, 20));
}

} // namespace
