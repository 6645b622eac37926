/*
 * Checks that a UI in steady motion needs no more memory from frame to frame. A text, a filled bar
 * and a dragged scroll view change again and again, and the first 200 frames let buffers reach
 * their size before memory is measured over 100 more.
 */
#include "CanvasStage.h"
#include "platform/base/Memory.h"

#include "platform/device/Input.h"
#include "platform/ui/Controls.h"
#include "platform/ui/DrawList.h"
#include "platform/ui/Layout.h"

#include <gtest/gtest.h>

using namespace Vantor::Platform;

namespace {

TEST(UiAllocationTest, ATimerABarAndAScrolledListCostNoMemory) {
    CanvasStage stage;
    Object& canvas = stage.AddCanvas();
    auto& row = AddWidget<Rectangle>(canvas, "row", {0, 300});
    row.GetObject().Add<LayoutGroup>().SetRule({.Kind = Flow::Row});
    auto& timer = AddWidget<Label>(row.GetObject(), "timer");
    auto& bar = AddWidget<Image>(row.GetObject(), "bar");
    auto& view = AddWidget<Image>(canvas, "view", {}, {400, 400}).GetObject().Add<ScrollView>();
    view.GetObject().Add<Mask>();
    auto& content = AddWidget<Rectangle>(view.GetObject(), "content", {}, {400, 2000});
    // The cells lie 60 apart from -900 to 840, far beyond the 400 units of the view, so there is
    // something to scroll and to cut.
    for (int i = 0; i < 30; ++i) AddWidget<Label>(content.GetObject(), "cell", {0, float(i) * 60 - 900}).SetText("<b>A cell</b>");
    view.Content = content;
    view.Viewport = view.GetObject().Get<Rectangle>();

    int number = 0;
    auto frame = [&] {
        ++number;
        char text[] = "0:00 left";
        // Just two digits change and the length stays the same: frame 137 gives "0:17 left".
        text[2] = char('0' + number / 10 % 6);
        text[3] = char('0' + number % 10);
        timer.SetText(text);
        // Runs from 1/52 to 50/52, so the bar is neither empty nor full.
        bar.SetFilled(float(number % 50 + 1) / 52);
        // The finger goes down in the first frame and is not lifted, so the drag lasts through the
        // measured frames too.
        Input::Put({0, {960, 540 + float(number % 40)}, number == 1 ? TouchPhase::Began : TouchPhase::Moved});
        App::RunFrame();
        UpdateDrawLists();
    };
    for (int i = 0; i < 200; ++i) frame();
    size_t before = MemoryInUse();
    for (int i = 0; i < 100; ++i) frame();
    EXPECT_LE(MemoryInUse(), before);
}

} // namespace
