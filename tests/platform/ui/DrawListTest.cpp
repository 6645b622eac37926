/*
 * Checks the triangles a canvas hands over for drawing by measuring them instead of rendering
 * them. Look projects each triangle to the screen and sums up area, bounds and number. The
 * fixture's Draw runs a frame first, so that changes have settled, and then looks at the first
 * list from UpdateDrawLists. Tests that call UpdateDrawLists themselves look at the list without
 * another frame.
 */
#include "CanvasStage.h"

#include "platform/animation/Property.h"
#include "platform/ui/DrawList.h"
#include "platform/ui/Sheet.h"
#include "platform/view/Renderers.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

using namespace Vantor::Platform;

namespace {

// What shows, in canvas units from the lower left corner.
struct Seen {
    float Area = 0;
    // Starts inside out, so the first corner sets both bounds. With no triangle to see they keep
    // these values.
    Vector2 Min{1e9f}, Max{-1e9f};
    size_t Triangles = 0;
};

Seen Look(const CanvasDrawing& drawing) {
    Seen seen;
    for (const DrawStep& step : drawing.Steps) {
        for (size_t i = step.First; i + 2 < step.First + step.Count; i += 3) {
            Vector2 p[3];
            for (size_t k = 0; k < 3; ++k) {
                Vector3 clip = drawing.ToScreen.Point(drawing.Vertices[i + k].Position); // divided by its depth
                // Maps -1 to 1 onto the canvas, so (0, 0) becomes (960, 540). The size is fixed
                // and has to match the default of CanvasStage.
                p[k] = (Vector2(clip.x, clip.y) + Vector2(1)) * 0.5f * Vector2(1920, 1080);
            }
            Vector2 a = p[1] - p[0], b = p[2] - p[0];
            // Half the cross product of two sides; without its sign, the winding of the triangle
            // does not matter.
            float area = std::abs(a.x * b.y - a.y * b.x) / 2;
            // Triangles without area would otherwise raise the count and stretch the bounds.
            if (area < 0.01f) continue; // room for later
            seen.Area += area;
            ++seen.Triangles;
            for (Vector2 corner : p) {
                seen.Min = {std::min(seen.Min.x, corner.x), std::min(seen.Min.y, corner.y)};
                seen.Max = {std::max(seen.Max.x, corner.x), std::max(seen.Max.y, corner.y)};
            }
        }
    }
    return seen;
}

class DrawListTest : public testing::Test {
protected:
    Seen Draw() {
        App::RunFrame();
        return Look(*UpdateDrawLists().front());
    }

    CanvasStage _stage;
    // Has to stay below _stage: members are initialised in this order, and the canvas needs the
    // camera of the stage.
    Object& _canvas = _stage.AddCanvas();
};

TEST_F(DrawListTest, AnImageShowsWhereItLiesAsFarAsItIsFilled) {
    auto& image = AddWidget<Image>(_canvas, "image", {60, 40}, {200, 100}); // from (920, 530) to (1120, 630)
    Seen all = Draw();
    EXPECT_NEAR(all.Area, 20000, 10);
    EXPECT_NEAR(all.Min.x, 920, 0.1f);
    EXPECT_NEAR(all.Max.y, 630, 0.1f);

    struct Case {
        FillFrom From;
        float Share, Area;
        Vector2 Min, Max;
    };

    // The round fills start at the top and turn about the centre (1020, 580). A quarter clockwise
    // is the upper right quarter of the image, 100 by 50; three quarters the other way leave out
    // just that part, so the bounds are those of the whole image.
    for (const Case& test : {
             Case{FillFrom::Left, 0.25f, 5000, {920, 530}, {970, 630}},
             {FillFrom::Right, 0.25f, 5000, {1070, 530}, {1120, 630}},
             {FillFrom::Bottom, 0.1f, 2000, {920, 530}, {1120, 540}},
             {FillFrom::Top, 0.1f, 2000, {920, 620}, {1120, 630}},
             {FillFrom::Clockwise, 0.25f, 5000, {1020, 580}, {1120, 630}},
             {FillFrom::CounterClockwise, 0.75f, 15000, {920, 530}, {1120, 630}},
         }) {
        image.SetDirection(test.From);
        image.SetFilled(test.Share);
        Seen seen = Draw();
        EXPECT_NEAR(seen.Area, test.Area, 10) << int(test.From);
        EXPECT_NEAR((seen.Min - test.Min).Length() + (seen.Max - test.Max).Length(), 0, 0.3f) << int(test.From);
    }
}

TEST_F(DrawListTest, MasksCutGroupsFadeAndOnlyWhatChangedIsWritten) {
    auto& window = AddWidget<Rectangle>(_canvas, "window", {}, {300, 300});
    auto& mask = window.GetObject().Add<Mask>();
    auto& group = window.GetObject().Add<AlphaGroup>();
    auto& image = AddWidget<Image>(window.GetObject(), "image", {150, 0}, {100, 100});
    for (int i = 0; i < 20; ++i) AddWidget<Image>(window.GetObject(), "other", {0, 0}, {1, 1});
    // The window ends 150 right of its centre, just where the middle of the image lies, so half of
    // it shows. The twenty small ones add 1 each, though they overlap.
    EXPECT_NEAR(Draw().Area, 50 * 100 + 20, 5);

    // The window now ends at 100, where the image begins, so just the small ones remain.
    window.SetSize({200, 300}); // the mask moves, the image stays
    EXPECT_NEAR(Draw().Area, 20, 1);
    mask.SetEnabled(false);
    EXPECT_NEAR(Draw().Area, 10020, 5);

    group.SetAlpha(0);
    // Fully faded widgets give no triangles at all, rather than transparent ones.
    EXPECT_EQ(Draw().Triangles, 0u);
    Property(window.GetObject(), ".", "AlphaGroup.Alpha").Write(0.5f); // as an animation does
    EXPECT_NEAR(Draw().Area, 10020, 5);
    // The top byte of the tint is the opacity: 0.5 * 255 rounds to 128.
    EXPECT_EQ(UpdateDrawLists().front()->Vertices.front().Tint >> 24, 128u);

    image.SetRgb({1, 0, 0});
    const CanvasDrawing& drawing = *UpdateDrawLists().front();
    // Changed is a range of vertices. An image takes 6, so a limit of 12 fails if the other twenty
    // are written again too.
    EXPECT_LE(drawing.Changed.second - drawing.Changed.first, 12u);
    // A first above the second stands for an empty range.
    EXPECT_GT(UpdateDrawLists().front()->Changed.first, UpdateDrawLists().front()->Changed.second); // nothing

    image.GetObject().SetActive(false);
    EXPECT_NEAR(Draw().Area, 20, 1);
    image.GetObject().Parent()->Destroy();
    // Looked at without running a frame, so destroyed widgets must not linger in the list.
    EXPECT_EQ(Look(*UpdateDrawLists().front()).Triangles, 0u); // gone at once
}

TEST_F(DrawListTest, SolidThingsStandBetweenTheImagesAndAreCutToo) {
    AddWidget<Image>(_canvas, "below");
    auto& window = AddWidget<Rectangle>(_canvas, "window", {100, 0}, {200, 300});
    window.GetObject().Add<Mask>();
    auto& crown = AddWidget<MeshRenderer>(window.GetObject(), "crown");
    AddWidget<Image>(_canvas, "above");
    const CanvasDrawing& drawing = *UpdateDrawLists().front();
    // The mesh cannot share a step with images, so it splits them into one step before it and one
    // after it.
    ASSERT_EQ(drawing.Steps.size(), 3u);
    EXPECT_EQ(drawing.Steps[1].Thing.Get(), &crown);
    // The window is centred at 960 + 100 and 200 wide, so its left edge is at 960.
    EXPECT_NEAR(drawing.Steps[1].Clip->Min.x, 960, 0.1f);
    EXPECT_NEAR(drawing.Steps[1].Clip->Size.y, 300, 0.1f);
    // The image below took the first 6 vertices and the mesh adds none to this list.
    EXPECT_EQ(drawing.Steps[2].First, 6u);
}

TEST_F(DrawListTest, OnBuildMayRewriteTheTriangles) {
    auto& image = AddWidget<Image>(_canvas, "image");
    int builds = 0;
    image.OnBuild = [&](std::vector<UiVertex>& triangles) {
        ++builds;
        // Keeps a copy of each position as it was when built, relative to the image itself, to be
        // compared after the move.
        for (UiVertex& vertex : triangles) vertex.Uv[3] = vertex.Position;
    };
    Draw();
    image.GetObject().SetLocalPosition({5, 5, 0}); // moves the same triangles
    Draw();
    // Moving the object reuses the built triangles, so OnBuild is not called again and the copy
    // still holds the corner (-50, -50) of the 100 by 100 image.
    EXPECT_EQ(builds, 1);
    EXPECT_EQ(UpdateDrawLists().front()->Vertices.front().Uv[3], Vector2(-50, -50));
    image.MarkChanged();
    Draw();
    EXPECT_EQ(builds, 2);
}

TEST_F(DrawListTest, LettersShowAsFarAsTheyAreToBeSeenWithTheOutlineOfTheirMaterial) {
    auto& label = AddWidget<Label>(_canvas, "label", {}, {400, 100});
    label.SetText("a b<br>cd");
    // Four letters of two triangles each; the space and the line break have none.
    EXPECT_EQ(Draw().Triangles, 8u);
    label.SetVisibleCharacters(4);
    // The fourth character is the c, as the space counts and the break does not. That leaves a, b
    // and c.
    EXPECT_EQ(Draw().Triangles, 6u);
    label.SetVisibleCharacters(100);

    label.SetMaterial(std::make_shared<Material>());
    EXPECT_EQ(Draw().Triangles, 8u);
    label.SetMaterial(MakeMaterial({.Second = Color{0, 0, 0, 1}, .Width = 0.05f}));
    // With a second colour and a width each letter is drawn twice, where the plain material above
    // changed nothing.
    EXPECT_EQ(Draw().Triangles, 16u);

    const CanvasDrawing& drawing = *UpdateDrawLists().front();
    // Outline and letters still go out in a single step.
    ASSERT_EQ(drawing.Steps.size(), 1u);
    EXPECT_LT(drawing.Vertices.front().Edge, 0.5f);
    // Searches rows 5 to 49 of the glyph sheet, one byte a pixel, for a strong value, so the
    // letters must really have been painted there.
    EXPECT_GT(*std::ranges::max_element(Glyphs().Pixels() + 5 * Sheet::Side, Glyphs().Pixels() + Sheet::Side * 50), 150);
}

TEST_F(DrawListTest, AMaterialGoesWithItsLabel) {
    auto& label = AddWidget<Label>(_canvas, "label", {0, 0}, {400, 60});
    label.SetText("a");
    auto look = std::make_shared<Material>();
    std::weak_ptr<Material> seen = look;
    // Moved in, so that the test holds no share itself and the weak pointer tells whether the UI
    // still does.
    label.SetMaterial(std::move(look));
    Draw();
    EXPECT_FALSE(seen.expired());
    label.GetObject().Destroy();
    // The material may be held for a draw after its label is gone; after the second one it must be
    // free.
    Draw();
    Draw();
    EXPECT_TRUE(seen.expired());
}

} // namespace
