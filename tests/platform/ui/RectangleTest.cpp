/*
 * Checks how anchors, pivots and sizes become world places and pixels, and how those lead back.
 * Each test puts widgets on a CanvasStage, changes a few numbers and compares the outcome with
 * values worked out by hand. A canvas is 10 world units and 1080 canvas units high, so 108 canvas
 * units make one world unit. Results are read right after the change, except where a copied canvas
 * and a slide need App::RunFrame.
 */
#include "CanvasStage.h"

#include "platform/tweens/Movement.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Pointer.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace Vantor::Platform;

namespace {

// EXPECT instead of ASSERT, so a miss in x does not hide one in y.
void ExpectNear(Vector2 a, Vector2 b, float tolerance = 0.01f) {
    EXPECT_NEAR(a.x, b.x, tolerance);
    EXPECT_NEAR(a.y, b.y, tolerance);
}

Vector2 InCanvas(const Rectangle& place, Vector3 world) { // units from the lower left corner of the canvas
    const Canvas& canvas = *Canvas::Of(place.GetObject());
    Vector3 local = canvas.GetObject().PointToLocal(world);
    // The canvas has its origin in the middle; half its size moves zero to the corner, so local
    // (0, 0) becomes (960, 540) on 1920 x 1080.
    return Vector2(local.x, local.y) + canvas.Size() * 0.5f;
}

TEST(RectangleTest, ACanvasIsAsHighOnEveryScreenAndBothUnitsMeet) {
    for (auto [width, height] : {std::pair(1920, 1080), {1024, 768}, {2520, 1080}}) {
        CanvasStage stage(width, height);
        const Object& canvas = stage.AddCanvas();
        auto corners = canvas.Get<Rectangle>().WorldCorners();
        // WorldCorners goes round from the lower left: 1 is upper left, 2 upper right, 3 lower
        // right. So 0 to 1 is the height, and 0 to 3 the width, such as 13.33 for 1024 x 768.
        EXPECT_NEAR((corners[1] - corners[0]).Length(), 10, 1e-3f);
        EXPECT_NEAR((corners[3] - corners[0]).Length(), 10.0f * float(width) / float(height), 1e-3f);
        EXPECT_EQ(canvas.Get<Canvas>().PixelSize(), Vector2(float(width), float(height)));

        auto& a = AddWidget<Rectangle>(const_cast<Object&>(canvas), "a", {50, 0});
        auto& b = AddWidget<Rectangle>(const_cast<Object&>(canvas), "b", {50, 0});
        // One way in both units: 1.7 world units times 108 are 183.6 canvas units.
        a.GetObject().SetPosition(a.GetObject().Position() + Vector3(0, 1.7f, 0));
        b.SetAnchoredPosition(b.AnchoredPosition() + Vector2(0, 183.6f));
        ExpectNear(a.AnchoredPosition(), b.AnchoredPosition());

        // The camera sees the canvas from edge to edge.
        ExpectNear(stage.Eye->PixelToViewport(stage.Eye->WorldToPixel(corners[2])), {1, 1}, 1e-4f);
        Vector3 middle = stage.Eye->ViewportToWorld({0.5f, 0.5f, Canvas::PlaneDistance});
        EXPECT_LT((middle - canvas.Position()).Length(), 1e-3f);
        ResetPlatform();
    }
}

TEST(RectangleTest, CornersAreWhatTheNumbersSay) {
    CanvasStage stage;
    Object& canvas = stage.AddCanvas();
    auto& panel = AddWidget<Rectangle>(canvas, "panel", {0, 0}, {400, 200}); // from (760, 440) to (1160, 640)

    struct Case {
        const char* Name;
        void (*Set)(Rectangle& place);
        Vector2 Min, Max; // on the canvas, from its lower left corner
    };

    // A widget starts 100 x 100 with anchors and pivot in its parent's middle. The panel's middle
    // is (960, 540), hence 910 to 1010 and 490 to 590.
    const Case cases[] = {
        {"in the middle", [](Rectangle&) {}, {910, 490}, {1010, 590}},
        {"its upper right corner on the panel's",
            [](Rectangle& r) {
                r.SetAnchors(Vector2(1), Vector2(1));
                r.SetPivot(Vector2(1));
            },
            {1060, 540}, {1160, 640}},
        {"changed anchors keep position and delta",
            [](Rectangle& r) {
                r.SetAnchoredPosition({10, 20});
                // The size delta adds to the span of the anchors: 400 + 100 = 500 wide around 960
                // + 10, which is 720 to 1220. In y the anchors meet, so the height is the delta
                // alone.
                r.SetAnchors({0, 0.5f}, {1, 0.5f});
            },
            {720, 510}, {1220, 610}},
        {"free at the top",
            [](Rectangle& r) {
                r.SetPivot({0.5f, 0});
                r.SetAnchors(Vector2(0), Vector2(1));
                // A negative delta takes from the stretched height: 200 - 75 = 125. With the pivot
                // on the lower edge the gap is left at the top.
                r.SetSizeDelta({0, -75});
                r.SetAnchoredPosition({});
            },
            {760, 440}, {1160, 565}},
        {"a bar at a third", [](Rectangle& r) { r.Stretch(), r.SetAnchors({}, {0.25f, 1}); }, {760, 440}, {860, 640}},
        {"an inset from the right", [](Rectangle& r) { r.SetInset(Edge::Right, 10, 30); }, {1120, 490}, {1150, 590}},
        {"an inset from below", [](Rectangle& r) { r.SetInset(Edge::Bottom, 5, 20); }, {910, 445}, {1010, 465}},
        {"outside of its parent", [](Rectangle& r) { r.SetAnchors({1.5f, 0.5f}, {1.5f, 0.5f}); }, {1310, 490}, {1410, 590}},
        {"a local position", [](Rectangle& r) { r.GetObject().SetLocalPosition({-150, 50, 0}); }, {760, 540}, {860, 640}},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.Name);
        auto& place = AddWidget<Rectangle>(panel.GetObject(), test.Name);
        test.Set(place);
        auto corners = place.WorldCorners();
        ExpectNear(InCanvas(place, corners[0]), test.Min);
        ExpectNear(InCanvas(place, corners[2]), test.Max);
        ExpectNear(place.Size(), test.Max - test.Min);
        EXPECT_TRUE(place.ContainsWorld(corners[0]));
        // The area is half open: the lower left corner belongs to it, the upper and right edges do
        // not.
        EXPECT_FALSE(place.ContainsWorld(corners[1]) || place.ContainsWorld(corners[2]) || place.ContainsWorld(corners[3]));
    }
}

TEST(RectangleTest, WhatHangsBelowFollowsAtOnce) {
    CanvasStage stage;
    auto& panel = AddWidget<Rectangle>(stage.AddCanvas(), "panel", {0, 0}, {400, 200});
    auto& corner = AddWidget<Rectangle>(panel.GetObject(), "corner");
    auto& inner = AddWidget<Rectangle>(corner.GetObject(), "inner");
    corner.SetAnchors(Vector2(0.5f), Vector2(1));
    inner.Stretch();
    // Corner covers half the panel plus its delta of 100 each way: 300 + 100 = 400 and 100 + 100 =
    // 200. Inner has to show this two levels down without a frame.
    panel.SetSize({600, 200});
    ExpectNear(inner.Size(), {400, 200});
    EXPECT_NEAR(corner.GetObject().LocalPosition().x, 150, 0.01f);

    // Under another parent it stays where it is, and its own numbers tell where that is.
    Vector3 before = inner.GetObject().Position();
    inner.GetObject().SetParent(&panel.GetObject(), Keep::World);
    EXPECT_LT((inner.GetObject().Position() - before).Length(), 1e-4f);
    // Inner is still anchored to its whole parent, which is now the panel, so the offset between
    // the two middles appears as its position.
    ExpectNear(inner.AnchoredPosition(), {150, 50});

    // A copy stands where its numbers say, one with a pose of its own stands there.
    Object& copy = Clone(corner.GetObject(), &panel.GetObject());
    ExpectNear(copy.Get<Rectangle>().AnchoredPosition(), corner.AnchoredPosition());
    Object& placed = Clone(corner.GetObject(), {panel.WorldCorners()[0], {}}, &panel.GetObject());
    EXPECT_LT((placed.Position() - panel.WorldCorners()[0]).Length(), 1e-3f);
}

// The way of every widget over a car, a person or a door.
TEST(RectangleTest, AWidgetStandsOverItsWorldPoint) {
    CanvasStage stage(1280, 720);
    auto& eye = Object::Create("eye", {{3, 12, -9}, FromEuler({38, 10, 0})}).Add<Camera>();
    auto& layer = AddWidget<Rectangle>(stage.AddCanvas(), "layer");
    layer.Stretch();
    auto& widget = AddWidget<Rectangle>(layer.GetObject(), "widget");
    for (Vector3 point : {Vector3(0, 0, 0), {8, 2, 20}, {-3, 1, 4}}) {
        Vector3 place = eye.WorldToViewport(point);
        // A viewport place is a share of the screen, so it is scaled to pixels first. The layer's
        // pivot is in its middle, where the widget's local position also counts from, so the
        // result can be used as it is.
        Vector2 local = layer.FromScreen(Vector2(place.x, place.y) * Canvas::Of(layer.GetObject())->PixelSize()).value();
        widget.GetObject().SetLocalPosition({local.x, local.y, 0});
        ExpectNear(stage.Eye->WorldToPixel(widget.GetObject().Position()), eye.WorldToPixel(point), 0.1f);
    }
}

TEST(RectangleTest, AllCanvasesFitAWindowOfAnotherSizeBeforeTheNextTouch) {
    CanvasStage stage(1920, 1080);
    auto& bar = AddWidget<Rectangle>(stage.AddCanvas(), "bar");
    bar.Stretch();
    Object& page = stage.AddCanvas(1);
    auto& list = AddWidget<Rectangle>(page, "list");
    list.Stretch();
    page.SetActive(false);
    Window::Use(NoWindow(1440, 1080));
    // No frame runs here: dealing out touches alone has to fit the canvases to the new window, or
    // a touch would be tested against old places.
    DealOutTouches();
    ExpectNear(bar.Size(), {1440, 1080});
    RebuildLayout(list); // off, but measured
    ExpectNear(list.Size(), {1440, 1080});
}

TEST(RectangleTest, ACopyWithItsOwnCanvasKeepsItsPlaces) {
    CanvasStage stage;
    Object& original = Object::CreateOutside("page");
    original.Add<Canvas>();
    Object::Create("title", &original).Add<Rectangle>().SetAnchoredPosition({30, 170});
    Object& copy = Clone(original);
    App::RunFrame();
    EXPECT_EQ(copy.FindChild("title")->Get<Rectangle>().AnchoredPosition(), Vector2(30, 170));
    // The anchors sit in the middle of the canvas, which is its origin at any size, so local and
    // anchored position agree exactly.
    EXPECT_EQ(copy.FindChild("title")->LocalPosition(), Vector3(30, 170, 0));
}

TEST(RectangleTest, SlidingLeavesTheOtherAxisAlone) {
    CanvasStage stage;
    auto& card = AddWidget<Rectangle>(stage.AddCanvas(), "card", {0, 7});
    SlideTo(card, {185, 300}, 0.1f, AxisX);
    for (int i = 0; i < 20; ++i) {
        // Writes y between the steps of the slide and hands x back unchanged. A slide that also
        // wrote y would pull it towards 300 instead of leaving the last value, 19.
        card.SetAnchoredPosition({card.AnchoredPosition().x, float(i)});
        App::RunFrame();
    }
    EXPECT_EQ(card.AnchoredPosition(), Vector2(185, 19));
}

TEST(RectangleTest, ScreenPlacesBecomeItsOwnUnlessTheRayMisses) {
    CanvasStage stage(1280, 720);
    auto& place = AddWidget<Rectangle>(stage.AddCanvas(), "place", {300, 0});
    ExpectNear(place.FromScreen({640, 360}).value(), {-300, 0}, 0.02f);
    // The upper right pixel is (960, 540) from the middle of the canvas; less the widget's own 300
    // in x that is (660, 540).
    ExpectNear(place.FromScreen({1280, 720}).value(), {660, 540}, 0.02f);
    EXPECT_FLOAT_EQ(Canvas::Of(place.GetObject())->PixelsPerUnit(), 720.0f / 1080);
    // Turned edge on, its plane runs along the ray through the middle pixel, so there is no point
    // to return and the optional is empty.
    place.GetObject().SetLocalRotation(FromEuler({0, 90, 0}));
    EXPECT_FALSE(place.FromScreen({640, 360}));
}

} // namespace
