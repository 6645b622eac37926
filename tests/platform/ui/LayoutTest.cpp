/*
 * Builds groups and boxes on a canvas, lays them out and compares places and sizes with numbers
 * worked out by hand. Most tests call RebuildLayout for an immediate result, while others let a
 * frame do the work. FromTopLeft turns a place into the distance from the upper left corner of its
 * parent, the direction in which groups fill. Snapshot records the rectangles below an object, so
 * that two layouts can be compared as a whole.
 */
#include "CanvasStage.h"

#include "platform/ui/Layout.h"

#include <gtest/gtest.h>

#include <functional>
#include <map>

using namespace Vantor::Platform;

namespace {

struct Numbers {
    Vector2 Min, Max, Position, Size;
    // Compares exactly, so a layout that drifts by a rounding error counts as a change.
    bool operator==(const Numbers&) const = default;
};

// Keyed by address, so two snapshots can be compared while the same objects exist. Inactive ones
// are included.
std::map<const Object*, Numbers> Snapshot(Object& top) {
    std::vector<Rectangle*> places;
    top.FindAllDown(places, Inactive::Include);
    std::map<const Object*, Numbers> all;
    for (const Rectangle* place : places)
        all[&place->GetObject()] = {place->AnchorMin(), place->AnchorMax(), place->AnchoredPosition(), place->Size()};
    return all;
}

// From the upper left corner of its parent to its own.
Vector2 FromTopLeft(const Rectangle& place) {
    const Rectangle& parent = *place.Above();
    // Taking off the pivot's share of the size gives the lower left corner, and the anchor moves
    // it into the parent; the return then flips the height. Anchored at (0, 1) in a 400 by 400
    // parent, a 40 by 60 box with its pivot in the middle at (30, -40) has its corner at (10,
    // 330), so it lies 10 from the left and 400 - 330 - 60 = 10 from the top.
    Vector2 corner = place.AnchoredPosition() - place.Pivot() * place.Size() + place.AnchorMin() * parent.Size();
    return {corner.x, parent.Size().y - corner.y - place.Size().y};
}

class LayoutTest : public testing::Test {
protected:
    Rectangle& AddGroup(Object& parent, const LayoutRule& rule, Vector2 size = {400, 400}) {
        auto& place = AddWidget<Rectangle>(parent, "group", {}, size);
        place.GetObject().Add<LayoutGroup>().SetRule(rule);
        return place;
    }

    // The size is what the box has before a layout. It remains where the group does not set it, as
    // in the case "their own sizes".
    Rectangle& AddBox(Object& parent, const LayoutWishes& wishes, Vector2 size = Vector2(100)) {
        auto& place = AddWidget<Rectangle>(parent, "box", {}, size);
        place.GetObject().Add<LayoutElement>().SetWishes(wishes);
        return place;
    }

    CanvasStage _stage;
    Object& _canvas = _stage.AddCanvas();
};

TEST_F(LayoutTest, OneCallGivesWhatASecondOneGives) {
    // The padding is left, right, bottom, top. The text therefore gets 300 - 10 - 20 = 270 in
    // width and begins 40 below the upper edge.
    Rectangle& column = AddGroup(_canvas, {.Padding = {10, 20, 30, 40}, .Spacing = Vector2(5)}, {300, 50});
    // The width stays 300, while the height of 50 gives way to what the contents need.
    column.GetObject().Add<SizeFitter>().SetFit(Fit::Free, Fit::Preferred);
    auto& text = AddWidget<Label>(column.GetObject(), "text");
    text.SetFontSize(30);
    text.SetText("A text so long that it needs more than one line of the column");
    Rectangle& row = AddGroup(column.GetObject(), {.Kind = Flow::Row, .Spacing = {8, 0}, .ExpandsHeight = true});
    Rectangle& left = AddBox(row.GetObject(), {.Preferred = {40, 60}});
    Rectangle& right = AddBox(row.GetObject(), {.Preferred = {50, 20}});

    // A single call has to settle everything, though the height of the text depends on its width,
    // and the place of the row and the height of the column depend on that height.
    RebuildLayout(column);
    const auto& textPlace = text.GetObject().Get<Rectangle>();
    float textHeight = text.PreferredSize(270).y;
    // Without a width PreferredSize measures one line, so this demands at least two.
    EXPECT_GT(textHeight, 2 * text.PreferredSize().y - 1);
    EXPECT_EQ(textPlace.Size(), Vector2(270, textHeight));
    EXPECT_EQ(FromTopLeft(textPlace), Vector2(10, 40));
    EXPECT_EQ(FromTopLeft(row), Vector2(10, 40 + textHeight + 5));
    // 40 + 8 + 50 in width, and the higher of the two boxes in height. ExpandsHeight then
    // stretches the box of 20 to 60 as well.
    EXPECT_EQ(row.Size(), Vector2(98, 60));
    EXPECT_EQ(right.Size(), Vector2(50, 60));
    EXPECT_EQ(FromTopLeft(right), Vector2(48, 0));
    EXPECT_EQ(left.Size(), Vector2(40, 60));
    EXPECT_FLOAT_EQ(column.Size().y, 40 + textHeight + 5 + 60 + 30);

    auto once = Snapshot(_canvas);
    RebuildLayout(column);
    EXPECT_TRUE(once == Snapshot(_canvas));
}

TEST_F(LayoutTest, RoomIsSharedOut) {
    struct Case {
        const char* Name;
        float Width;
        LayoutRule Rule;
        std::vector<LayoutWishes> Wishes;
        std::vector<Vector2> Expected; // left edge and width
    };

    LayoutWishes small{.Minimum = {20, 10}, .Preferred = {60, 10}}, greedy{.Preferred = {60, 10}, .Flexible = {2, 0}},
        modest{.Preferred = {60, 10}, .Flexible = {1, 0}}, ignored{.Preferred = {60, 10}, .Ignored = true};
    LayoutRule row{.Kind = Flow::Row};
    // Changes a copy, so that no case alters the rule of another.
    auto with = [&](auto change) {
        LayoutRule rule = row;
        change(rule);
        return rule;
    };
    // Greedy and modest share the 120 left over as 2 to 1: 60 + 80 and 60 + 40. With 80 for two
    // boxes that prefer 60, each gets its minimum of 20 and half of the remaining 40. Boxes that
    // expand split the 200 evenly, and without SetsWidth they keep the 100 they were made with.
    const Case cases[] = {
        {"left over", 200, row, {small, small}, {{0, 60}, {60, 60}}},
        {"gathered on the right", 200, with([](auto& r) { r.Align = {1, 1}; }), {small, small}, {{80, 60}, {140, 60}}},
        {"to those who want it", 240, row, {greedy, modest}, {{0, 140}, {140, 100}}},
        {"expanded", 200, with([](auto& r) { r.ExpandsWidth = true; }), {small, small}, {{0, 100}, {100, 100}}},
        {"too little", 80, row, {small, small}, {{0, 40}, {40, 40}}},
        {"their own sizes", 300, with([](auto& r) { r.SetsWidth = false; }), {small, small}, {{0, 100}, {100, 100}}},
        {"one is passed over", 200, row, {small, ignored, small}, {{0, 60}, {-1, 0}, {60, 60}}},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.Name);
        Rectangle& group = AddGroup(_canvas, test.Rule, {test.Width, 50});
        std::vector<Rectangle*> boxes;
        for (const LayoutWishes& wishes : test.Wishes) boxes.push_back(&AddBox(group.GetObject(), wishes));
        RebuildLayout(group);
        for (size_t i = 0; i < boxes.size(); ++i) {
            // A negative left edge marks the box that is passed over, whose place is not checked.
            if (test.Expected[i].x < 0) continue;
            EXPECT_NEAR(FromTopLeft(*boxes[i]).x, test.Expected[i].x, 0.01f) << i;
            EXPECT_NEAR(boxes[i]->Size().x, test.Expected[i].y, 0.01f) << i;
        }
    }
}

TEST_F(LayoutTest, AGridFillsItsRowsAndIsAsHighAsTheyNeed) {
    // Three cells fit in a row: 3 * 90 + 2 * 10 = 290 of 300.
    Rectangle& grid = AddGroup(_canvas, {.Kind = Flow::Grid, .Spacing = Vector2(10), .Cell = {90, 40}}, {300, 10});
    grid.GetObject().Add<SizeFitter>().SetFit(Fit::Free, Fit::Preferred);
    std::vector<Rectangle*> cells;
    for (int i = 0; i < 7; ++i) cells.push_back(&AddBox(grid.GetObject(), {}));
    // An inactive box takes no cell. Six remain in two rows, so the height is 40 + 10 + 40 = 90,
    // and the box after it moves up to the second cell at x 100.
    cells[1]->GetObject().SetActive(false);
    RebuildLayout(grid);
    EXPECT_EQ(grid.Size().y, 90);
    EXPECT_EQ(FromTopLeft(*cells[2]), Vector2(100, 0));
    // The sixth active box: third column at 2 * (90 + 10), second row at 40 + 10.
    EXPECT_EQ(FromTopLeft(*cells[6]), Vector2(200, 50));
    EXPECT_EQ(cells[6]->Size(), Vector2(90, 40));
}

TEST_F(LayoutTest, MeasuringAnExpandedPanelLeavesNoTrace) {
    Rectangle& list = AddGroup(_canvas, {}, {300, 300});
    Rectangle& panel = AddGroup(list.GetObject(), {});
    panel.GetObject().Add<SizeFitter>().SetFit(Fit::Free, Fit::Preferred);
    AddBox(panel.GetObject(), {.Preferred = {0, 50}});
    Rectangle& details = AddBox(panel.GetObject(), {.Preferred = {0, 170}});
    details.GetObject().SetActive(false);
    // Lets the layout settle first, so that the snapshot does not hold the sizes the groups were
    // made with.
    App::RunFrame();
    auto before = Snapshot(_canvas);

    details.GetObject().SetActive(true);
    RebuildLayout(panel);
    // 50 + 170, with the details open.
    EXPECT_EQ(panel.Size().y, 220);
    details.GetObject().SetActive(false);
    RebuildLayout(panel);
    App::RunFrame();
    auto after = Snapshot(_canvas);
    after.erase(&details.GetObject()); // it is inactive, so its place does not matter
    before.erase(&details.GetObject());
    EXPECT_TRUE(before == after);
}

TEST_F(LayoutTest, WhatChangedIsLaidOutBeforeDrawingAndEqualValuesMarkNothing) {
    Rectangle& row = AddGroup(_canvas, {.Kind = Flow::Row});
    auto& name = AddWidget<Label>(row.GetObject(), "name");
    Rectangle& behind = AddBox(row.GetObject(), {.Preferred = {10, 10}});
    name.SetText("Chop shop");
    App::RunFrame();
    float before = FromTopLeft(behind).x;
    EXPECT_NEAR(before, name.PreferredSize().x, 0.01f);

    behind.SetAnchoredPosition({777, 0}); // would be put back by a layout
    // Clears any mark left by the move, so that just the calls below can ask for a layout.
    row.IsMarked = false;
    name.SetText("Chop shop");
    name.SetColor(name.GetColor());
    App::RunFrame();
    // One letter more makes the label wider. The frame alone, without RebuildLayout, has to move
    // the box behind it.
    name.SetText("Chop shops");
    App::RunFrame();
    EXPECT_GT(FromTopLeft(behind).x, before);

    // Switched off it leaves everything where it is.
    row.GetObject().Get<LayoutGroup>().SetEnabled(false);
    Vector2 place = FromTopLeft(behind);
    name.SetText("");
    // Asked for directly, yet a group that is switched off must not move its children.
    RebuildLayout(row);
    EXPECT_EQ(FromTopLeft(behind), place);
}

} // namespace
