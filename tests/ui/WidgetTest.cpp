/*
 * Puts small scenes on a stage, plays a user's part against them and reads back what the widgets
 * show. A test builds its object tree from a short description, fetches the widget from it, then
 * alternates touches or method calls with Run, which lets time pass, before it looks at scale,
 * position, text or activity. Expectations placed directly after a call, with no Run between,
 * demand an effect in the same frame. Times and distances depend on each other along a test, so a
 * changed wait shifts what the later lines see. Pixel positions assume a screen of 1920 by 1080.
 */
#include "support/UiStage.h"

#include "platform/device/Input.h"
#include "ui/widgets/Fades.h"
#include "ui/widgets/LoadingWidgets.h"
#include "ui/widgets/LockView.h"
#include "ui/widgets/Scrolling.h"
#include "ui/widgets/TaggedTextParser.h"
#include "ui/widgets/UICharacterRotator.h"
#include "ui/widgets/UIDragTooltip.h"
#include "ui/widgets/UILoadingView.h"
#include "ui/widgets/UIRectTransformFocusView.h"
#include "ui/widgets/UITimerWidget.h"

using namespace Vantor;

namespace {

class WidgetTest : public UiStage {
protected:
    // Runs a frame after each touch, so that Began, Moved and Ended reach the widgets one by one.
    // Two phases put without a frame between them would not be told apart as steps of a gesture.
    static void Touch(Vector2 pixels, TouchPhase phase) {
        Input::Put({0, pixels, phase});
        App::RunFrame();
    }
};

TEST_F(WidgetTest, AButtonGivesWayUnderTheFinger) {
    Object& shown = Show("{name: test_go, from: button_green, UIButton: {scaleIfDisabled: true}}", "test_go");
    auto& button = shown.Get<UIButton>();
    int clicks = 0;
    button.Clicked.Subscribe(button, [&] { ++clicks; });
    Vector2 middle(960, 540);

    Touch(middle, TouchPhase::Began);
    Run(0.2f);
    EXPECT_NEAR(shown.LocalScale().x, 0.9f, 0.01f);
    EXPECT_TRUE(button.ButtonPressed());
    Touch(middle, TouchPhase::Ended);
    Run(1);
    // After a whole second the scale must be exactly 1 and not merely near it, so the release
    // animation has to end on its target value.
    EXPECT_EQ(shown.LocalScale().x, 1);
    EXPECT_EQ(clicks, 1);

    Touch(middle, TouchPhase::Began);
    // 300 pixels to the side is beyond the button's edge. Sliding off ends the pressed state at
    // once, and the release out there must not count, so clicks stays at 1.
    Touch(middle + Vector2(300, 0), TouchPhase::Moved);
    EXPECT_FALSE(button.ButtonPressed()) << "the finger has slid off";
    Touch(middle + Vector2(300, 0), TouchPhase::Ended);
    EXPECT_EQ(clicks, 1);

    Run(1);
    // A button that is not interactable still answers a press with a shake, but neither FakeClick
    // nor Press may raise Clicked. The offset has to be gone a second later, to the exact zero it
    // started from.
    button.SetInteractable(false);
    button.FakeClick();
    button.Press();
    Run(0.1f);
    EXPECT_NE(shown.LocalPosition().x, 0) << "it shakes its head";
    Run(1);
    EXPECT_EQ(shown.LocalPosition().x, 0);
    EXPECT_EQ(clicks, 1);
}

TEST_F(WidgetTest, AButtonThatShakesStaysInItsColumn) {
    Object& column = Show(R"({name: test_offer, size: [400, 600], LayoutGroup: {Rule: {Kind: Column}}, children: [
        {name: price, size: [300, 100]}, {name: buy, from: button_green}]})",
        "test_offer");
    Object& shown = *column.FindChild("buy");
    auto& button = shown.Get<UIButton>();
    button.SetInteractable(false);
    // The column needs time to lay out its children before the resting place can be read. The
    // check against zero matters: if the button rested at the origin, a shake that wrongly
    // returned to zero would go unnoticed.
    Run(0.1f);
    Vector3 place = shown.LocalPosition();
    EXPECT_NE(place, Vector3());
    Clock::SetScale(0); // as behind a window
    // Pressing again every 0.2 seconds must not let the offsets add up. A shake that took its
    // current, displaced position for home would wander away from the place, while here x stays
    // within 8 of it and y does not change at all.
    for (int i = 0; i < 3; ++i) {
        button.Press();
        Run(0.2f);
        EXPECT_NEAR(shown.LocalPosition().x, place.x, 8);
        EXPECT_EQ(shown.LocalPosition().y, place.y);
    }
    Run(1);
    EXPECT_EQ(shown.LocalPosition(), place);
    // The scale is set through a static call and not on an object of this test, so it is put back
    // by hand.
    Clock::SetScale(1);
}

TEST_F(WidgetTest, AButtonCanBeatUntilItIsPressed) {
    Object& shown = Show("{name: test_look, from: button_icon, UIButton: {autoScale: true}}", "test_look");
    auto& button = shown.Get<UIButton>();
    // Counts the moments at which the scale drops below 0.93, not the frames spent there, so a
    // beat lasting several frames counts once. The loop takes a frame for a sixtieth of a second.
    // As wasSmall starts out false, a call that begins in the middle of a beat would count that
    // beat too.
    auto beatsIn = [&](float seconds) {
        int beats = 0;
        bool wasSmall = false;
        for (float time = 0; time < seconds; time += 1 / 60.0f) {
            App::RunFrame();
            bool isSmall = shown.LocalScale().x < 0.93f;
            beats += isSmall && !wasSmall;
            wasSmall = isSmall;
        }
        return beats;
    };
    EXPECT_EQ(beatsIn(2.9f), 0);
    EXPECT_EQ(beatsIn(4.3f), 3); // after 3, 5 and 7 seconds
    // Switching off and on starts the wait of 3 seconds anew. After 2.9 seconds, the next 4 reach
    // to 6.9 and hold the beats after 3 and 5. The old routine, 7.2 seconds in and due again after
    // 9, would add beats at about 1.8, 3.8 and 5.8, giving more than 2.
    button.SetAutoScale(false);
    button.SetAutoScale(true); // starts no second routine
    Run(2.9f);
    EXPECT_EQ(beatsIn(4), 2);
    button.SetAutoScale(false);
    EXPECT_EQ(beatsIn(5), 0);
}

TEST_F(WidgetTest, WhatATutorialSpeaksOfIsLifted) {
    Object& screen = Show(R"({name: test_screen, fill: true, UIRectTransformFocusView: {}, children: [
        {name: bag, at: left, size: 100, Image: {}}, {name: map, at: right, size: 100, Image: {}},
        {name: focusBackgroundPanel, fill: true, Canvas: {Order: 50}, PointerRaycaster: {}, children: [{from: dimmer}]}]})",
        "test_screen");
    auto& focus = screen.Get<UIRectTransformFocusView>();
    Object &bag = *screen.FindChild("bag"), &map = *screen.FindChild("map"), &panel = *screen.FindChild("focusBackgroundPanel");
    // Takes the first hit as the topmost one. An empty list means that nothing lies at the point,
    // which counts as not on top.
    auto isOnTop = [&](Object& thing, Vector2 pixels) {
        std::vector<Object*> hits;
        HitsAt(pixels, hits);
        return !hits.empty() && hits[0] == &thing;
    };
    // The panel fills the screen and is active in the description, yet after Init the bag can be
    // hit again, so Init has to put the panel out of the way.
    focus.Init();
    EXPECT_TRUE(isOnTop(bag, {20, 540}));
    // The bag is focused twice but stopped once further down, and that is enough to hide the
    // panel: repeated calls for the same rectangle are not counted. Stopping the map in between
    // must leave the bag lifted, since the panel stays as long as something is in focus.
    focus.Focus(bag.Get<Rectangle>());
    focus.Focus(bag.Get<Rectangle>());
    focus.Focus(map.Get<Rectangle>());
    focus.Stop(map.Get<Rectangle>());
    EXPECT_TRUE(isOnTop(bag, {20, 540}));
    EXPECT_FALSE(isOnTop(map, {1900, 540}));
    focus.Stop(bag.Get<Rectangle>());
    EXPECT_FALSE(panel.IsActiveSelf());
    // Lifting works through a canvas on the focused object. It has to be removed afterwards, or
    // the bag would keep drawing apart from its siblings.
    EXPECT_EQ(bag.Find<Canvas>(), nullptr);
}

TEST_F(WidgetTest, AMessageRisesAndFadesAndTheNextTakesItsPlace) {
    Object& shown = Show(R"({name: test_notes, UIPopUpNotificator: {}, size: 10, children: [
        {name: popupMessage, active: false, AlphaGroup: {}, UIPopUpMessage: {canvasGroup: .}, children: [{name: messageText, Label: {}}]}]})",
        "test_notes");
    auto& notificator = shown.Get<UIPopUpNotificator>();
    Object& message = *shown.FindChild("popupMessage");
    int released = 0;
    message.Get<UIPopUpMessage>().EventReleased.Subscribe(notificator, [&] { ++released; });
    Clock::SetScale(0); // as over a window
    notificator.ShowMessage("NO SIGNAL");
    Run(0.8f);
    EXPECT_NEAR(message.LocalPosition().y, 240, 1);
    EXPECT_EQ(message.LocalScale().x, 1);
    // The second message comes while the first is still up. It reuses the same object, so the
    // position jumps back to 0 within the call and the text is replaced.
    notificator.ShowMessage("TRY AGAIN");
    EXPECT_EQ(message.LocalPosition().y, 0);
    EXPECT_EQ(message.FindChild("messageText")->Get<Label>().Text(), "TRY AGAIN");
    // The time counts from the second message: it is still there after 1.7 seconds and gone after
    // 1.8. Only the message that ran to its end raises EventReleased, so two messages give one
    // release.
    Run(1.7f);
    EXPECT_TRUE(message.IsActiveSelf());
    Run(0.1f);
    EXPECT_FALSE(message.IsActiveSelf());
    EXPECT_EQ(released, 1);
}

TEST_F(WidgetTest, FadesCanTurnBackHalfway) {
    Object& shown = Show("{name: test_night, from: fade_panel}", "test_night");
    auto& panel = shown.Get<UIFadePanel>();
    EXPECT_FALSE(panel.IsActiveSelf());
    Owner host;
    Clock::SetScale(0);
    host.StartRoutine(panel.SetActiveRoutine(true, 1));
    Run(1.1f);
    // The handle is kept to see what becomes of the fade out. Turning back after half of its
    // second must stop it, because otherwise it would run on beside the new fade and deactivate
    // the panel at its end.
    RoutineHandle out = host.StartRoutine(panel.SetActiveRoutine(false, 1));
    Run(0.5f);
    host.StartRoutine(panel.SetActiveRoutine(true, 1));
    Run(1.1f);
    EXPECT_FALSE(out.IsRunning());
    EXPECT_TRUE(panel.IsActiveSelf());
    EXPECT_EQ(shown.Get<AlphaGroup>().Alpha(), 1);
}

TEST_F(WidgetTest, AFingerShowsWhereToDrag) {
    Object& shown = Show("{name: test_hint, from: drag_tooltip}", "test_hint");
    auto& hint = shown.Get<UIDragTooltip>();
    Object& finger = *shown.FindChild("finger");
    Vector3 home = finger.LocalPosition();
    EXPECT_FALSE(hint.IsActiveSelf());
    hint.SetActive(true);
    Run(1);
    EXPECT_NEAR(finger.LocalPosition().x, 0, 15);
    // A second call while the hint is shown must not restart the movement. The finger crosses the
    // middle after about 1 second, so half a second after a restart it would still be short of it,
    // not beyond 60.
    hint.SetActive(true); // goes on as it was
    Run(0.5f);
    EXPECT_GT(finger.LocalPosition().x, 60);
    // 2.1 seconds have now passed since the hint appeared, and the finger is far to the left
    // again, so one sweep takes about 2 seconds.
    Run(0.6f);
    EXPECT_LT(finger.LocalPosition().x, -100) << "from the beginning again";
    hint.SetActive(false);
    // Hiding takes a moment. Once it is done the finger must be exactly at home, or the next
    // showing would start from wherever this one broke off.
    Run(0.4f);
    EXPECT_FALSE(hint.IsActiveSelf());
    EXPECT_EQ(finger.LocalPosition(), home);
}

TEST_F(WidgetTest, AFingerTurnsWhatIsShown) {
    Object& shown = Show("{name: test_preview, fill: true, HitArea: {}, UICharacterRotator: {}}", "test_preview");
    Object& turned = Object::Create("turned");
    shown.Get<UICharacterRotator>().SetTransform(turned);
    shown.Get<UICharacterRotator>().ResetRotation();
    // Compares directions instead of angles, which avoids trouble with the wrap at 360 degrees. A
    // dot product above 0.999 allows an error of roughly 2.5 degrees.
    auto facing = [&](float degrees) { return Dot(turned.Forward(), FromEuler({0, degrees, 0}) * Vector3(0, 0, 1)) > 0.999f; };
    EXPECT_TRUE(facing(180));
    Touch({960, 540}, TouchPhase::Began);
    Touch({860, 540}, TouchPhase::Moved);
    // The whole way from the first touch counts: 960 to 480 is 480 of 1920 pixels, a quarter, so
    // 100 degrees are added to the starting 180. Losing the first step of 100 pixels would leave
    // it about 21 degrees short.
    Touch({480, 540}, TouchPhase::Moved);
    EXPECT_TRUE(facing(280)) << "a quarter of the screen is a quarter of 400 degrees";
    Touch({480, 540}, TouchPhase::Ended);
    Run(0.1f);
    EXPECT_FALSE(facing(280)) << "it spins on";
    Run(2);
    // After 2 seconds the spin must have died out entirely, as two rotations taken 0.1 seconds
    // apart are compared for equality.
    Quaternion still = turned.Rotation();
    Run(0.1f);
    EXPECT_EQ(turned.Rotation(), still);
}

TEST_F(WidgetTest, AKeyPressesItsButtonWhenAFingerCould) {
    // The cover comes after the button among the children and fills the screen, so it takes the
    // hits at the button's place. The key must respect that just as a finger would have to.
    Object& shown = Show(
        "{name: test_keyed, fill: true, children: [{name: back, from: button_close, at: center}, {name: cover, fill: true, HitArea: {}}]}",
        "test_keyed");
    auto& button = shown.FindChild("back")->Get<UIButton>();
    Object& cover = *shown.FindChild("cover");
    int clicks = 0;
    button.Clicked.Subscribe(button, [&] { ++clicks; });
    // Holds the key for a few frames and releases it again, so each call is a complete press and
    // the next one starts from a key that is up.
    auto press = [] {
        Input::Put(Key::Escape, true);
        Run(0.1f);
        Input::Put(Key::Escape, false);
        Run(0.1f);
    };
    press();
    EXPECT_EQ(clicks, 0) << "something lies above it";
    cover.SetActive(false);
    press();
    EXPECT_EQ(clicks, 1);
    button.SetInteractable(false);
    press();
    EXPECT_EQ(clicks, 1);
}

TEST_F(WidgetTest, ShortTagsBecomeMarkup) {
    TextStyleConfig styles{"", {{"b", "<b>", "</b>"}, {"a", "<i>", "</i>"}}};

    // Only closed tags of a known style are replaced. An unknown tag vanishes together with its
    // content, while an unclosed one and a lone bracket stay as written. There is no nesting: tags
    // inside a styled piece remain plain text, and the first matching closing tag ends the piece,
    // which is why the 3 in the fifth case falls outside the italics.
    struct {
        std::string_view Written, Shown;
    } cases[] = {
        {"x [b]y[/b] z", "x <b>y</b> z"},
        {"[q]hidden[/q] shown", " shown"},
        {"[b]open", "[b]open"},
        {"[a]x[b]y[/b]z[/a]", "<i>x[b]y[/b]z</i>"},
        {"[a]1[a]2[/a]3[/a]", "<i>1[a]2</i>3[/a]"},
        {"[b]one\ntwo[/b]", "<b>one\ntwo</b>"},
        {"[ [b]y[/b]", "[ <b>y</b>"},
        {"[b][/b]", "<b></b>"},
        {"", ""},
    };

    for (const auto& [written, shown] : cases) {
        std::string text;
        for (const auto& piece : TaggedTextParser::ParseTaggedStrings(written, styles)) text += piece.Full();
        EXPECT_EQ(text, shown) << written;
    }
    // The list must hold exactly this entry, so the unknown tag is reported once and the odd but
    // harmless cases report nothing.
    EXPECT_THAT(Errors, testing::ElementsAre("No style found for tag: q"));
}

TEST_F(WidgetTest, WordsAreTyped) {
    auto& label = Show("{name: test_words, Label: {}}", "test_words").Get<Label>();
    Owner host;
    // The full text with its markup is set at the start and only the number of visible characters
    // grows. The tags therefore do not take up typing time: four characters are to be revealed, at
    // 0.1 seconds each.
    RoutineHandle typing = host.StartRoutine(TaggedTextParser::AnimateParsedText(label, "[b]Hey[/b]!", 0.1f, false));
    Run(0.05f);
    EXPECT_EQ(label.Text(), "<b>Hey</b>!");
    EXPECT_EQ(label.VisibleCharacters(), 0);
    Run(0.4f);
    EXPECT_EQ(label.VisibleCharacters(), 3);
    Run(1);
    EXPECT_FALSE(typing.IsRunning());
}

TEST_F(WidgetTest, ALockBurstsAndIsWholeAgain) {
    Object& shown = Show("{name: test_padlock, from: padlock}", "test_padlock");
    auto& lock = shown.Get<UILockView>();
    Object &whole = *shown.FindChild("lock"), &halves = *shown.FindChild("splitPartsRoot"), &top = *halves.FindChild("splitPartTop");
    Vector3 home = top.LocalPosition();
    lock.Init(true);
    EXPECT_TRUE(whole.IsActiveSelf() && !halves.IsActiveSelf());
    // The state changes at once and the burst follows, so IsLocked must not be used to tell
    // whether the animation is over.
    lock.Unlock();
    EXPECT_FALSE(lock.IsLocked());
    Run(0.68f);
    EXPECT_NEAR(top.LocalPosition().x, home.x + 25, 1);
    EXPECT_NEAR(top.LocalPosition().y, home.y - 50, 1);
    Run(0.2f);
    // When the halves have disappeared they are already back in place and opaque. Without that,
    // the next burst would begin with scattered, faded parts.
    EXPECT_TRUE(!whole.IsActiveSelf() && !halves.IsActiveSelf());
    EXPECT_LT(Distance(top.LocalPosition(), home), 0.01f);
    EXPECT_EQ(top.Get<Image>().Alpha(), 1);
    lock.StartRoutine(lock.LockRoutine());
    Run(0.7f);
    EXPECT_TRUE(whole.IsActiveSelf());
}

TEST_F(WidgetTest, AListGlidesToAThingUntilAFingerTakesOver) {
    Object& shown = Show(R"({name: test_bag, from: list, set: {viewport/content: {children: [
        {name: first, size: [100, 500]}, {name: second, size: [100, 500]}, {name: third, size: [100, 500]}]}}})",
        "test_bag");
    auto& list = shown.Get<TweenScrollRect>();
    // The content gets its size from the layout, which needs a frame. Targets calculated earlier
    // would rest on a wrong height.
    App::RunFrame();
    EXPECT_EQ(list.Content->Size().y, 1532);
    // The result is a scroll position from 1 at the top to 0 at the bottom. The second of three
    // equal items therefore gives 0.5.
    auto targetOf = [&](std::string_view name) {
        return ScrollRectExtensions::CalculateTargetVerticalNormalizedPosition(
            list, list.Content->GetObject().FindChild(name)->Position(), list.Viewport->GetObject().Position());
    };
    EXPECT_EQ(targetOf("first"), 1);
    EXPECT_NEAR(targetOf("second"), 0.5f, 0.001f);
    list.TweenVerticalNormalizedPosition(0);
    // Replaces the glide to 0 that has just begun. If both ran on, they would pull the list two
    // ways and it would not settle at 0.5.
    list.TweenVerticalNormalizedPosition(targetOf("second"));
    Run(0.4f);
    EXPECT_NEAR(list.Normalized().y, 0.5f, 0.001f);
    // Positions in the scene have shifted with the scrolling, so the calculation must take the
    // present scroll into account to arrive at the same target.
    EXPECT_NEAR(targetOf("second"), 0.5f, 0.001f) << "it is there already";

    list.TweenVerticalNormalizedPosition(1);
    Touch({960, 540}, TouchPhase::Began);
    Touch({960, 570}, TouchPhase::Moved);
    // Taken while the finger is down, after a small drag. The glide to 1 must be dropped for good:
    // if it ran on, the list would move in the next 0.4 seconds.
    float held = list.Normalized().y;
    Run(0.4f);
    EXPECT_NEAR(list.Normalized().y, held, 0.001f);
}

TEST_F(WidgetTest, AnItemHandsItsDragOnToItsList) {
    Object& shown = Show(R"({name: test_shelf, from: list, set: {viewport/content: {children: [
        {name: item, size: [800, 1500], Image: {}}]}}})",
        "test_shelf");
    auto& list = shown.Get<TweenScrollRect>();
    Object& item = *list.Content->GetObject().FindChild("item");
    App::RunFrame();
    UIDragEventsPropagator propagator(item);
    PointerEvent event{.Position = {960, 540}, .PressedAt = {960, 540}};
    float before = list.Normalized().y;
    // The propagator hears of the press first, and the events then follow in the order of a real
    // drag: down, begin, move. The list gets them only through Propagate, as nothing here goes
    // through the input.
    propagator.OnPointerDown(event);
    propagator.Propagate(PointerDown, event);
    propagator.Propagate(DragBegin, event);
    event.Delta = {0, 100};
    event.Position.y += 100;
    propagator.Propagate(DragMove, event);
    // 100 pixels change the value by 0.1, which corresponds to a scrollable range of 1000 pixels.
    EXPECT_NEAR(list.Normalized().y, before - 0.1f, 0.001f);
}

TEST_F(WidgetTest, ATimerIsShownUntilAnotherTakesItsPlace) {
    auto& widget = Show("{name: test_clock, size: 10, UITimerWidget: {}, children: [{name: timerText, Label: {}}]}", "test_clock")
                       .Get<UITimerWidget>();
    auto text = [&] { return widget.GetObject().FindChild("timerText")->Get<Label>().Text(); };
    // Two and a half and five and a half hours: the spare half hour keeps the hour shown from
    // changing while the test runs.
    LocalTimer shop(UtcTime::clock::now(), std::chrono::minutes(150)), race(UtcTime::clock::now(), std::chrono::minutes(330));
    widget.SetTimer("OPENS IN ", shop);
    EXPECT_THAT(text(), testing::StartsWith("OPENS IN 2h "));
    widget.SetTimer(race, " LEFT");
    // A tick of the timer that was replaced must not bring its text back, so setting a timer has
    // to end the widget's interest in the one before.
    shop.Ticked.Raise();
    EXPECT_THAT(text(), testing::AllOf(testing::StartsWith("5h "), testing::EndsWith(" LEFT")));
}

TEST_F(WidgetTest, TheLoadingBarRunsOnFromWhereItIs) {
    Object& shown = Show("{name: test_bar, from: bar_green, UILoadingScreenProgress: {}}", "test_bar");
    auto& bar = shown.Get<UILoadingScreenProgress>();
    // 0.9 in 9 seconds is 0.1 a second, hence 0.5 after 5 seconds.
    bar.AnimateProgress(0.9f, 9);
    Run(5);
    EXPECT_NEAR(bar.CurrentProgress(), 0.5f, 0.01f);
    // The new run covers the remaining 0.5 in one second, less than 0.01 in the first frame.
    // Starting over from 0 or jumping to the end would miss the narrow range.
    bar.AnimateProgress(1, 1);
    App::RunFrame();
    EXPECT_NEAR(bar.CurrentProgress(), 0.5f, 0.02f);
    bar.SetProgress(1.5f);
    EXPECT_EQ(bar.CurrentProgress(), 1);
    EXPECT_EQ(shown.FindChild("progress")->Get<Image>().Filled(), 1);
}

TEST_F(WidgetTest, SpinnersTurnOnlyWhileTheyAreOn) {
    Object& shown = Show(
        R"({name: wait, size: 50, turn: [0, 0, 30], UILoadingRotateSpinnerView: {rotateRoot: .}, children: [{from: spinner}]})", "wait");
    auto& spinner = shown.Get<UILoadingRotateSpinnerView>();
    spinner.SetSpinning(true);
    spinner.SetSpinning(true);
    Run(0.2f);
    EXPECT_GT(Angle(shown.LocalRotation(), FromEuler({0, 0, 30})), 20);
    // Stopping puts back the rotation the object was described with, 30 degrees and not 0, and
    // does so without waiting for a frame.
    spinner.SetSpinning(false);
    EXPECT_LT(Angle(shown.LocalRotation(), FromEuler({0, 0, 30})), 0.1f);

    auto& ring = shown.Children()[0]->Get<Image>();
    // One second after the start the ring has emptied. It then fills again in the other direction,
    // which is what the changed fill direction shows.
    Run(0.8f);
    EXPECT_LT(ring.Filled(), 0.05f);
    Run(0.5f);
    EXPECT_GT(ring.Filled(), 0.1f);
    EXPECT_EQ(ring.Direction(), FillFrom::Clockwise);
    // Switching the ring off and on resets its cycle on the spot: full and counterclockwise, with
    // no frame run in between.
    ring.SetActive(false);
    ring.SetActive(true);
    EXPECT_EQ(ring.Filled(), 1);
    EXPECT_EQ(ring.Direction(), FillFrom::CounterClockwise);
}

TEST_F(WidgetTest, TheTopOfTheScreenStaysFree) {
    Object& shown = Show("{name: test_safe, size: [100, 30], UIManualSafeArea: {}}", "test_safe");
    App::RunFrame();
    // The height comes from the screen less 75 at the top, not from the 30 in the description.
    // Taking 75 off one end moves the middle by half of that, down to -37.5.
    EXPECT_EQ(shown.Get<Rectangle>().Size().y, 1080 - 75);
    EXPECT_EQ(shown.LocalPosition().y, -37.5f);
}

} // namespace
