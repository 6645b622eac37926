/*
 * Drives touches through whole frames and checks who receives them, from the hit list up to
 * buttons, lists, fields and sliders. Finger queues one touch with Input::Put and runs a frame, so
 * a gesture is a series of Finger calls that starts with Began and finishes with Ended. Places are
 * given in units from the middle of a 1920 x 1080 screen, where a unit is a pixel. Recorder notes
 * the raw events, while button clicks are summed in a counter of the fixture.
 */
#include "CanvasStage.h"

#include "platform/device/Input.h"
#include "platform/ui/Controls.h"

#include <gmock/gmock.h>

using namespace Vantor::Platform;
using testing::ElementsAre;

namespace {

// Records the pointer events that it receives.
class Recorder : public Component, public PointerListener {
public:
    static void Describe(Describer<Recorder>&) {}

    // A bit mask of pointer kinds. Tests narrow Kinds to steer which object an event stops at.
    uint8_t Handles() const override { return Kinds; }

    void OnPointer(PointerKind kind, PointerEvent& event) override {
        Heard.push_back(kind);
        // Keeps a copy, so a test can look at the event after the frame that delivered it.
        Last = event;
    }

    uint8_t Kinds = 127;
    std::vector<int> Heard;
    PointerEvent Last;
};

class TouchTest : public testing::Test {
protected:
    static Vector2 Pixel(Vector2 units) { return units + Vector2(960, 540); } // from the middle of a screen of 1920 x 1080

    static void Finger(Vector2 units, TouchPhase phase) {
        Input::Put({0, Pixel(units), phase});
        App::RunFrame();
    }

    // Takes two frames, so the press and the release are dealt with separately.
    static void Tap(Vector2 units) {
        Finger(units, TouchPhase::Began);
        Finger(units, TouchPhase::Ended);
    }

    static std::vector<std::string> Names(Vector2 units) {
        std::vector<Object*> hits;
        HitsAt(Pixel(units), hits);
        std::vector<std::string> names;
        for (const Object* hit : hits) names.push_back(hit->Name());
        return names;
    }

    Button& AddButton(Object& parent, const char* name, Vector2 at = {}) {
        auto& image = AddWidget<Image>(parent, name, at);
        auto& button = image.GetObject().Add<Button>();
        button.Clicked.Subscribe(_owner, [this] { ++_clicks; });
        return button;
    }

    struct Watcher : Owner {
    } _owner;

    int _clicks = 0;
    // Being the last member, the stage is torn down first, while the owner and the counter used by
    // the button handlers still exist.
    CanvasStage _stage;
};

TEST_F(TouchTest, HitsComeInTheOrderInWhichThingsAreDrawn) {
    // Made in another order than they are drawn.
    for (int order : {98, 0, 100, 6, 99}) AddWidget<Image>(_stage.AddCanvas(order), "image" + std::to_string(order));
    EXPECT_THAT(Names({}), ElementsAre("image100", "image99", "image98", "image6", "image0"));

    Object& page = _stage.AddCanvas(200);
    auto& faded = AddWidget<Image>(page, "faded");
    // An alpha of 0 hides the image but does not keep it from being hit; only the group that does
    // not block the pointer takes its image out of the list.
    faded.GetObject().Add<AlphaGroup>().SetAlpha(0);
    AddWidget<HitArea>(page, "area");
    auto& open = AddWidget<Image>(page, "open");
    open.GetObject().Add<AlphaGroup>().SetBlocksPointer(false);
    auto& window = AddWidget<Rectangle>(page, "window", {100, 0}, {150, 150}); // from 25 to 175
    window.GetObject().Add<Mask>();
    AddWidget<Image>(window.GetObject(), "cut", {-70, 0}); // from -20 to 80, of which 25 to 80 shows
    AddWidget<Image>(page, "off").SetActive(false);
    AddWidget<Image>(page, "undrawn").SetEnabled(false);
    AddWidget<Image>(page, "no target").SetTakesPointer(false);
    auto first = [](std::vector<std::string> names, size_t count) {
        // Pads a list that is too short with empty names, so the comparison fails with a readable
        // message.
        names.resize(count);
        return names;
    };
    EXPECT_THAT(first(Names({0, 0}), 3), ElementsAre("area", "faded", "image100"));
    EXPECT_THAT(first(Names({30, 0}), 3), ElementsAre("cut", "area", "faded"));

    // A control lifted above the page takes the touch itself; lowered again within the same frame it does not.
    Object& low = AddWidget<Image>(page, "low").GetObject();
    // First among its siblings means drawn first, behind the area, so without a canvas of its own
    // it cannot be the front hit.
    low.SetSiblingIndex(0);
    auto& canvas = low.Add<Canvas>();
    // One above the page's 200, which puts it in front of everything on the page.
    canvas.SetOrder(201);
    auto& raycaster = low.Add<PointerRaycaster>();
    EXPECT_EQ(Names({}).front(), "low");
    // Both references are dead after the removal, so new components are added further down. No
    // frame runs between the checks: the hit list has to follow at once.
    raycaster.RemoveNow();
    canvas.RemoveNow();
    EXPECT_EQ(Names({}).front(), "area");
    low.Add<Canvas>().SetOrder(201);
    low.Add<PointerRaycaster>();
    EXPECT_EQ(Names({}).front(), "low");
}

TEST_F(TouchTest, EachKindFindsWhoHandlesItAndTheReleaseWhoWasPressed) {
    Object& canvas = _stage.AddCanvas();
    auto& zone = AddWidget<HitArea>(canvas, "zone", {}, {1900, 1000}).GetObject().Add<Recorder>();
    auto& list = AddWidget<Image>(canvas, "list", {}, {400, 400}).GetObject().Add<Recorder>();
    // The cell lies inside the list but takes no drags, so a drag that starts on the cell has to
    // climb to the list.
    list.Kinds = DragBegin | DragMove | DragEnd;
    auto& cell = AddWidget<Image>(list.GetObject(), "cell").GetObject().Add<Recorder>();
    cell.Kinds = PointerDown | PointerUp | PointerClick | PointerExit;

    Tap({10, 10});
    EXPECT_THAT(cell.Heard, ElementsAre(PointerDown, PointerUp, PointerClick));
    EXPECT_EQ(cell.Last.Position, Pixel({10, 10}));

    cell.Heard.clear();
    Finger({0, 0}, TouchPhase::Began);
    // About 14 units from the start, too little to count as a drag.
    Finger({10, 10}, TouchPhase::Moved); // trembles
    EXPECT_TRUE(list.Heard.empty());
    Finger({0, 30}, TouchPhase::Moved);
    Finger({0, 300}, TouchPhase::Moved);
    Finger({0, 300}, TouchPhase::Ended);
    // At (0, 300) the finger has left the cell, which ends at 50. The cell still gets the release
    // because it was pressed, but no click.
    EXPECT_THAT(cell.Heard, ElementsAre(PointerDown, PointerExit, PointerUp));
    // The step to 30 gives both the begin and a first move, the step to 300 the second move. The
    // end arrives although the finger is then outside the list, which reaches to 200.
    EXPECT_THAT(list.Heard, ElementsAre(DragBegin, DragMove, DragMove, DragEnd));
    EXPECT_TRUE(zone.Heard.empty()); // a press on something never reaches what lies behind

    // A cell forwards its gesture.
    PointerEvent event;
    // Send climbs from the given object to the nearest one that handles the kind and returns it,
    // or null if there is none up to the root.
    EXPECT_EQ(Send(DragBegin, cell.GetObject(), event), &list.GetObject());
    EXPECT_EQ(Send(DragBegin, canvas, event), nullptr);
}

TEST_F(TouchTest, ButtonsClickOnlyWhileTheyMay) {
    Object& canvas = _stage.AddCanvas();
    auto& group = canvas.Add<AlphaGroup>();
    Button& button = AddButton(canvas, "button");
    Tap({});
    EXPECT_EQ(_clicks, 1);

    Finger({}, TouchPhase::Began);
    // Losing the permission for one frame ends the press for good; getting it back before the
    // release does not revive it.
    button.SetInteractable(false);
    Finger({}, TouchPhase::Still);
    button.SetInteractable(true);
    Finger({}, TouchPhase::Ended);
    EXPECT_EQ(_clicks, 1);

    group.SetInteractable(false);
    Tap({});
    // A click from code obeys the group as well, not just one from a finger.
    button.Click();
    EXPECT_EQ(_clicks, 1);
    group.SetInteractable(true);
    button.Click();
    EXPECT_EQ(_clicks, 2);

    Finger({}, TouchPhase::Began); // its window closes and opens again under the finger
    button.SetActive(false);
    button.SetActive(true);
    Finger({}, TouchPhase::Ended);
    EXPECT_EQ(_clicks, 2);

    // A press shorter than a frame; and one that is let go elsewhere.
    Input::Put({0, Pixel({}), TouchPhase::Began});
    Input::Put({0, Pixel({}), TouchPhase::Ended});
    App::RunFrame();
    App::RunFrame();
    EXPECT_EQ(_clicks, 3);
    Finger({}, TouchPhase::Began);
    Finger({300, 0}, TouchPhase::Ended);
    EXPECT_EQ(_clicks, 3);

    // A handler may destroy the button that is calling it.
    button.Clicked.Subscribe(_owner, [&] { button.GetObject().Destroy(); });
    Tap({});
    EXPECT_EQ(_clicks, 4);
    Tap({});
    EXPECT_EQ(_clicks, 4);
}

TEST_F(TouchTest, AListScrollsStaysInItsRangeAndClicksNothing) {
    auto& view = AddWidget<Image>(_stage.AddCanvas(), "view", {}, {200, 400}).GetObject().Add<ScrollView>();
    // The content is 1000 high around -300, so its top is at 200 like that of the view. It can
    // travel 1000 - 400 = 600, from -300 at the top (normalized 1) to 300 at the bottom
    // (normalized 0).
    auto& content = AddWidget<Rectangle>(view.GetObject(), "content", {0, -300}, {200, 1000}); // its top is the view's
    view.Content = content;
    view.Viewport = view.GetObject().Get<Rectangle>();
    // At 300 above the content's middle the cell is in the middle of the view, right under the
    // first touch.
    AddButton(content.GetObject(), "cell", {0, 300});
    EXPECT_EQ(view.Normalized(), Vector2(0, 1));

    Finger({}, TouchPhase::Began);
    Finger({0, 60}, TouchPhase::Moved);
    EXPECT_NEAR(content.AnchoredPosition().y, -240, 0.05f);
    // (300 + 240) / 600 = 0.9.
    EXPECT_NEAR(view.Normalized().y, 0.9f, 0.001f);
    Finger({0, 60}, TouchPhase::Ended);
    EXPECT_EQ(_clicks, 0);
    float released = content.AnchoredPosition().y;
    App::RunFrame();
    EXPECT_GT(content.AnchoredPosition().y, released); // glides on
    Finger({0, 110}, TouchPhase::Began); // on the cell, which has moved up
    // Read again after the touch has begun, because the list was gliding until then.
    released = content.AnchoredPosition().y;
    App::RunFrame();
    EXPECT_EQ(content.AnchoredPosition().y, released); // a touch holds the list
    Finger({0, 150}, TouchPhase::Moved);
    // Frames without movement let the speed of the drag fade, so nothing glides after the release
    // and exactly the 40 units from 110 to 150 remain.
    for (int i = 0; i < 6; ++i) App::RunFrame();
    Finger({0, 150}, TouchPhase::Ended); // stood still before it was lifted
    for (int i = 0; i < 6; ++i) App::RunFrame();
    EXPECT_NEAR(content.AnchoredPosition().y, released + 40, 0.05f);

    view.SetNormalized({0, 0});
    EXPECT_NEAR(content.AnchoredPosition().y, 300, 0.05f);
    content.SetAnchoredPosition({0, 2000}); // code may push it beyond
    view.SetNormalized(view.Normalized());
    EXPECT_NEAR(content.AnchoredPosition().y, 300, 0.05f);

    content.SetSize({200, 400}); // all of it shows: it stays
    content.SetAnchoredPosition({0, 12});
    view.SetNormalized({1, 1});
    EXPECT_EQ(content.AnchoredPosition(), Vector2(0, 12));
}

TEST_F(TouchTest, FieldsAndSlidersTellOfEachChange) {
    Object& canvas = _stage.AddCanvas();
    auto& field = AddWidget<Image>(canvas, "field").GetObject().Add<TextField>();
    std::vector<std::string> texts;
    field.Changed.Subscribe(_owner, [&](const std::string& text) {
        texts.push_back(text);
        // The silent setter raises no Changed, otherwise "Joh" would be in the list of texts too.
        // The full "John" is reported before it is cut.
        if (text.size() > 3) field.SetTextSilently(text.substr(0, 3));
    });
    Tap({});
    EXPECT_TRUE(TextField::AnyFocused());
    Input::PutText("ž\bJohn");
    App::RunFrame();
    // The backspace takes away the whole letter of two bytes, and each letter typed is reported on
    // its own, though they all arrive in one frame.
    EXPECT_THAT(texts, ElementsAre("ž", "", "J", "Jo", "Joh", "John"));
    EXPECT_EQ(field.Text(), "Joh");
    int submitted = 0;
    field.Submitted.Subscribe(_owner, [&] { ++submitted; });
    field.SetText("Ann");
    Input::PutText("\n");
    App::RunFrame();
    EXPECT_EQ(submitted, 1);
    EXPECT_FALSE(TextField::AnyFocused());
    Tap({});
    Input::PutText("Ed");
    App::RunFrame();
    EXPECT_EQ(field.Text(), "Ed"); // what was there is typed over
    Tap({800, 400});
    EXPECT_EQ(submitted, 2); // a tap elsewhere ends the input too
    EXPECT_FALSE(TextField::AnyFocused());

    auto& slider = AddWidget<Image>(canvas, "slider", {0, 200}, {200, 50}).GetObject().Add<Slider>();
    slider.Max = 10;
    slider.WholeNumbers = true;
    std::vector<float> values;
    slider.Changed.Subscribe(_owner, [&](float value) { values.push_back(value); });
    Finger({0, 200}, TouchPhase::Began);
    Finger({42, 200}, TouchPhase::Moved);
    // The slider runs from -100 to 100 for 0 to 10: 0 gives 5, 42 gives 7.1 and so 7, and 500 is
    // held at 10 although the finger is far outside.
    Finger({500, 200}, TouchPhase::Moved);
    Finger({500, 200}, TouchPhase::Ended);
    slider.SetValueSilently(3);
    // The value is 3 already, so nothing is reported.
    slider.SetValue(3);
    EXPECT_THAT(values, ElementsAre(5, 7, 10));
}

} // namespace
