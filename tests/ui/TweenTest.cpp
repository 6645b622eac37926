/*
 * Runs tween clips written as content on small views and measures the views between the runs. A
 * clip holds steps, a TweenSequenceController plays clips by name, and a state controller plays
 * the clips for entering and leaving a state; other steps play further controllers. The later
 * tests cover routines that wait for windows and buttons, and coins that fly to a goal. Durations
 * in the texts and the times given to Run belong together, so changing one means working out the
 * expected values again.
 */
#include "support/UiStage.h"

#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "platform/ui/Layout.h"
#include "ui/tweening/TweenSequenceController.h"
#include "ui/tweening/UIAnimations.h"
#include "ui/widgets/Blink.h"
#include "ui/widgets/ShowHideController.h"

using namespace Vantor;

namespace {

using TweenTest = UiStage;

Vector2 Anchored(const Object& object) { return object.Get<Rectangle>().AnchoredPosition(); }

// Every kind of step, at its beginning and at its end.
TEST_F(TweenTest, AClipMovesWhateverAViewIsMadeOf) {
    // A target is a path, a "$" and a component; with nothing before the "$" it is the card
    // itself. All steps last one second and run side by side, so a single share describes the
    // whole card.
    Object& card = Show(R"(
TweenSequenceClip1 {Id: all, TweenElements: [
    TweenMoveTransform {target: "picture$Rectangle", fromTo: Both, from: [10, 0, 0], to: [50, 20, 0], duration: 1},
    TweenScaleTransform {target: "picture$Rectangle", fromTo: Both, from: 0.5, to: 2, duration: 1},
    TweenRotateTransform {target: "words$Rectangle", fromTo: Both, from: [0, 0, 10], to: [0, 0, 90], duration: 1},
    TweenColorGraphic {target: "picture$Image", fromTo: Both, from: #FF0000, to: #0000FF, duration: 1},
    TweenFadeGraphic {target: "shade$Image", fromTo: Both, from: 0, to: 0.5, duration: 1},
    TweenFadeCanvasGroup {target: "$AlphaGroup", fromTo: Both, from: 0.2, to: 0.8, duration: 1},
    TweenColorRichText {target: "words$Label", fromTo: Both, from: #000000, to: #FFFFFF, duration: 1},
    TweenLayoutElement {target: "shade$LayoutElement", from: {PreferredWidth: 10}, to: {PreferredWidth: 30, MinHeight: 4}, duration: 1},
    TweenRectTransformSizeDeltaSource {target: "shade$Rectangle", to: "picture$Rectangle", axis: Horizontal, duration: 1},
    TweenBlink {target: "picture$Blink", fromTo: Both, from: [-1, 0], to: [1, 0], duration: 1},
]}
{name: test_card, size: 100, AlphaGroup: {}, TweenSequenceController: {clipPairs: [{Name: All, Clip: all}]}, children: [
    {name: picture, size: [60, 40], Image: {}, Blink: {}},
    {name: shade, size: [10, 10], Image: {}, LayoutElement: {}},
    {name: words, Label: {Text: "HI"}},
]})",
        "test_card");
    auto& controller = card.Get<TweenSequenceController>();
    const Object &picture = *card.FindChild("picture"), &shade = *card.FindChild("shade"), &words = *card.FindChild("words");
    // Share runs from 0 at the start to 1 at the end. At 0.5 the picture is at 10 + 20 = 30, its
    // scale is 1.25 and the words are turned by 50 degrees.
    auto expectAt = [&](float share) {
        EXPECT_NEAR(Anchored(picture).x, 10 + 40 * share, 1);
        EXPECT_NEAR(picture.LocalScale().x, 0.5f + 1.5f * share, 0.03f);
        EXPECT_NEAR(ToEuler(words.LocalRotation()).z, 10 + 80 * share, 2);
        EXPECT_NEAR(picture.Get<Image>().GetColor().b, share, 0.03f);
        EXPECT_NEAR(shade.Get<Image>().Alpha(), share * 0.5f, 0.03f);
        EXPECT_NEAR(card.Get<AlphaGroup>().Alpha(), 0.2f + share * 0.6f, 0.03f);
        EXPECT_NEAR(words.Get<Label>().GetColor().g, share, 0.03f);
        EXPECT_NEAR(shade.Get<LayoutElement>().Wishes().Preferred.x, 10 + 20 * share, 1);
        EXPECT_NEAR(picture.Get<Blink>().GetPosition().x, share * 2 - 1, 0.5f); // in an ease of its own
    };
    controller.RewindImmediately("All");
    expectAt(0);
    controller.PlayImmediately("All");
    expectAt(1);
    // The axis is Horizontal: the width comes from the picture, 60, and the height stays 10.
    EXPECT_EQ(shade.Get<Rectangle>().Size(), Vector2(60, 10));
    // Only MinHeight was given, so the minimum width keeps its -1.
    EXPECT_EQ(shade.Get<LayoutElement>().Wishes().Minimum, Vector2(-1, 4));

    Clock::SetScale(0); // views move while the game stands still
    controller.Play("All");
    expectAt(0);
    Run(0.5f);
    expectAt(0.5f);
    // 1.1 seconds in all, a little past the end, so the last frame is surely over.
    Run(0.6f);
    expectAt(1);
    EXPECT_THROW(controller.Play("Nothing"), KeyNotFound);
}

TEST_F(TweenTest, WrongPathsAreMistakesOfTheirFile) {
    struct {
        // In turn: no such child, a child without that component, a path without a component, and
        // a component that exists but cannot be faded as a graphic.
        std::string_view Path, Mistake;
    } cases[] = {{"title$Image", "Not found target transform: title"}, {"panel$Image", "Not found component Image on panel"},
        {"panel", "Component is empty: panel"}, {"panel$AlphaGroup", "panel$AlphaGroup is of another kind than its step needs"}};

    for (int number = 0; const auto& [path, mistake] : cases) {
        // The number gives each round its own clip and view, so they do not clash with those of
        // the rounds before.
        Problems problems =
            Content::Read("ui/wrong.txt", Format(R"(TweenSequenceClip1 {Id: clip_{0}, TweenElements: [TweenFadeGraphic "{1}"]}
            {name: view_{0}, TweenSequenceController: {clipPairs: [{Name: A, Clip: clip_{0}}]}, children: [{name: panel, AlphaGroup: {}}]})",
                                              number++, path));
        ASSERT_EQ(problems.Texts().size(), 1);
        EXPECT_EQ(problems.Texts()[0], "ui/wrong.txt:2: TweenSequenceController.clipPairs: " + std::string(mistake));
    }
}

// Open and Close override what runs, while Light names no mode and plays alongside. The sign is
// switched when Open starts and the bell when it completes. Both clips of "lit" are the same, so
// leaving that state plays Light again.
constexpr std::string_view Door = R"(
TweenSequenceClip1 {Id: door_open, TweenElements: [
    TweenFadeCanvasGroup {target: "$AlphaGroup", to: 1, duration: 0.2},
    TweenMoveTransform {target: "leaf$Rectangle", fromTo: Both, from: 0, to: [90, 0, 0], duration: 1},
]}
TweenSequenceClip1 {Id: door_close, TweenElements: [TweenMoveTransform {target: "leaf$Rectangle", to: 0, duration: 1}]}
TweenSequenceClip1 {Id: lamp_on, TweenElements: [TweenFadeGraphic {target: "lamp$Image", fromTo: Both, from: 0, to: 1, duration: 1}]}
TweenSequenceClip1 {Id: late, TweenElements: [TweenFadeGraphic {target: "lamp$Image", to: 1, delay: 0.5}]}
{name: test_door, size: 100, AlphaGroup: {}, TweenSequenceStateController: {states: [
        {Name: open, Controller: ., EnterClipName: Open, ExitClipName: Close}, {Name: lit, Controller: ., EnterClipName: Light, ExitClipName: Light}]},
    TweenSequenceController: {clipPairs: [
    {Name: Open, Clip: door_open, Mode: Override, SceneObjectStates: [{SceneObject: sign}, {SceneObject: bell, Event: OnComplete}]},
    {Name: Close, Clip: door_close, Mode: Override},
    {Name: Light, Clip: lamp_on},
    {Name: Late, Clip: late, SceneObjectStates: [{SceneObject: bell}]},
]}, children: [{name: leaf}, {name: lamp, Image: {}}, {name: sign, active: false}, {name: bell, active: false}]})";

// Its clip "Late" is wrong on purpose.
void ReadDoor() {
    Problems problems = Content::Read("templates/door.txt", Door);
    // A failed ASSERT leaves only this helper, not the test that called it. The faulty clip stays
    // usable after the report, as one test plays it.
    ASSERT_EQ(problems.Texts().size(), 1u);
    EXPECT_TRUE(problems.Texts()[0].contains("Late switches objects at its start, and needs an element without delay"));
}

TEST_F(TweenTest, ClipsSwitchObjectsAndStopEachOther) {
    ReadDoor();
    Object& door = Show("", "test_door");
    auto& controller = door.Get<TweenSequenceController>();
    auto isOn = [&](std::string_view child) { return door.FindChild(child)->IsActiveSelf(); };
    std::string calls;
    // Notes whether the bell is already on when the callback runs; objects must be switched before
    // the callback is told.
    controller.Play("Open").OnComplete(controller, [&] { calls += isOn("bell") ? "after the bell" : "before the bell"; });
    Run(0.3f);
    EXPECT_TRUE(isOn("sign"));
    EXPECT_FALSE(isOn("bell")) << "comes with the last step";
    controller.Play("Light"); // additive
    // Open has now run for 1.1 of its one second, so Light did not stop it.
    Run(0.8f);
    EXPECT_TRUE(isOn("bell"));
    EXPECT_EQ(calls, "after the bell");

    controller.Play("Close");
    Run(0.5f);
    EXPECT_NEAR(Anchored(*door.FindChild("leaf")).x, 45, 1);
    controller.Play("Open"); // overrides it, so it never completes
    Run(0.1f);
    // Open sets its own start, so the leaf jumps from 45 back to 0 and has covered a tenth of 90.
    EXPECT_NEAR(Anchored(*door.FindChild("leaf")).x, 9, 2);
    // With true the clip is taken to its end before it stops, so the leaf lands on 90.
    controller.Kill(true);
    EXPECT_EQ(Anchored(*door.FindChild("leaf")).x, 90);

    // Open has switched the bell on, which would hide whether Late does it.
    door.FindChild("bell")->SetActive(false);
    controller.Play("Late");
    Run(1);
    EXPECT_FALSE(isOn("bell")) << "no step begins with the clip";
    // Played at once, the clip skips the delay and applies its switches as well.
    controller.PlayImmediately("Late");
    EXPECT_TRUE(isOn("bell"));
}

TEST_F(TweenTest, AStateLeavesWithItsClipAndAnotherComes) {
    ReadDoor();
    Object& door = Show("", "test_door");
    auto& states = door.Get<TweenSequenceStateController>();
    const Object &leaf = *door.FindChild("leaf"), &lamp = *door.FindChild("lamp");
    EXPECT_TRUE(states.Play("open").IsActive());
    // Playing the current state again starts nothing, so an inactive tween comes back.
    EXPECT_FALSE(states.Play("open").IsActive()) << "it is there already";
    Run(1.1f);
    EXPECT_EQ(Anchored(leaf).x, 90);
    states.Play("lit");
    // Leaving and entering take a second each; 1.1 seconds suffice for both because they run
    // together.
    Run(1.1f);
    EXPECT_EQ(Anchored(leaf).x, 0);
    EXPECT_EQ(lamp.Get<Image>().Alpha(), 1);
    // There is no such state to enter, but "lit" still plays its exit clip, and that is the active
    // tween.
    EXPECT_TRUE(states.Play("nowhere").IsActive()); // the previous state still exits
}

TEST_F(TweenTest, GroupsLoopAndPlayersPlayEachOther) {
    // The beat goes on without end, back and forth. The tune plays Strike on each string of the
    // group, half a second apart, and once more directly on the low one.
    Object& band = Show(R"(
TweenSequenceClip1 {Id: beat, TweenElements: [TweenGroup {name: beat, loop: -1, loopType: BackAndForth, delay: 0.1, tweenElements: [
    TweenFadeGraphic {target: "drum$Image", fromTo: Both, from: 0, to: 1, duration: 0.5}]}]}
TweenSequenceClip1 {Id: strike, TweenElements: [TweenFadeCanvasGroup {target: "$AlphaGroup", fromTo: Both, from: 0, to: 1, duration: 0.2}]}
TweenSequenceClip1 {Id: tune, TweenElements: [
    TweenSequenceGroupPlay {target: "strings$TweenSequenceGroupController", clipName: Strike, delayBetweenElements: 0.5},
    TweenSequencePlay {bind: "strings/low$TweenSequenceController", clipName: Strike}]}
{name: test_string, AlphaGroup: {Alpha: 0}, TweenSequenceController: {clipPairs: [{Name: Strike, Clip: strike}]}}
{name: test_band, TweenSequenceController: {clipPairs: [{Name: Beat, Clip: beat}, {Name: Tune, Clip: tune}]}, children: [
    {name: drum, Image: {}},
    {name: strings, TweenSequenceGroupController: {}, children: [{name: low, from: test_string}, {name: high, from: test_string}]},
]})",
        "test_band");
    auto& controller = band.Get<TweenSequenceController>();
    auto drum = [&] { return band.FindChild("drum")->Get<Image>().Alpha(); };
    controller.Play("Beat");
    Run(0.35f);
    // 0.35 less the delay of 0.1 is 0.25, half of the fade. After another 0.5 the way back is also
    // half done, so the delay counts once and not per round.
    EXPECT_NEAR(drum(), 0.5f, 0.1f);
    Run(0.5f);
    EXPECT_NEAR(drum(), 0.5f, 0.1f); // on its way back
    // Stops an endless loop; with false the drum stays where it is instead of jumping to the end.
    controller.Kill(false);
    float stopped = drum();
    Run(0.2f);
    EXPECT_EQ(drum(), stopped);

    controller.Play("Tune");
    Run(0.3f);
    auto alphaOf = [&](std::string_view name) { return band.FindChild(name)->Get<AlphaGroup>().Alpha(); };
    // Strike takes 0.2 seconds. At 0.3 the low string is done and the high one, due at 0.5, still
    // has the zero of its template; by 0.8 it is done too.
    EXPECT_EQ(alphaOf("strings/low"), 1);
    EXPECT_EQ(alphaOf("strings/high"), 0);
    Run(0.5f);
    EXPECT_EQ(alphaOf("strings/high"), 1);
}

// Gives the template a component to hold the controller; the "." there points to the object
// itself.
struct Curtain final : Component {
    ShowHideController ShowHide;

    static void Describe(Describer<Curtain>& type) { type.Fields<&Curtain::ShowHide>(); }
};

TEST_F(TweenTest, RoutinesWaitForWindowsAndButtons) {
    AddKinds<Component, Curtain>();
    Object& shown = Show("{name: test_shop, from: window, Curtain: {ShowHide: .}}", "test_shop");
    ShowHideController& window = shown.Get<Curtain>().ShowHide;
    auto& close = shown.FindChild("panel/closeButton")->Get<Button>();
    window.Initialize();
    EXPECT_FALSE(shown.IsActiveSelf());
    // Initialize switches the window off without going through a hide, so the two must not be
    // confused.
    EXPECT_FALSE(window.IsHided()) << "nobody has hidden it";

    std::string steps;
    Owner host;
    // Each wait holds the routine until its step is over, so the text records the order in which
    // they ended.
    host.StartRoutine([&]() -> Routine {
        window.Show(false);
        co_await WaitEndShowElement(window);
        steps += "shown ";
        co_await WaitClickButton(close);
        steps += "closed ";
        window.Hide(false);
        co_await WaitEndHideElement(window);
        steps += "hidden";
    });
    Run(1);
    EXPECT_EQ(steps, "shown ");
    close.Click();
    // The second click comes when nobody waits for it any more; "closed" is still written once.
    close.Click();
    Run(0.05f);
    EXPECT_EQ(steps, "shown closed ");
    // Hiding takes time: the click has been handled, but the window is still on its way out.
    EXPECT_TRUE(window.IsHideProcess());
    Run(1);
    EXPECT_FALSE(shown.IsActiveSelf());
}

TEST_F(TweenTest, CoinsFlyToTheirCounterOneAfterAnother) {
    Object& canvas = Show("{name: test_purse, children: [{name: coin}, {name: coin}, {name: coin}]}", "test_purse");
    UIAnimations::Points coins;
    for (Object* coin : canvas.Children()) coins.push_back(coin->Get<Rectangle>());
    std::string order;
    // Makes a callback that writes its sign and the index, such as ">0 ". The sign is copied,
    // since it is gone once note returns; one digit is enough for three coins.
    auto note = [&](char sign) { return [&order, sign](int index) { order += {sign, char('0' + index), ' '}; }; };
    Vector3 goal = canvas.Position() + Vector3(3, 2, 0);
    Owner host;

    RoutineHandle flight =
        host.StartRoutine(UIAnimations::CircleAnim2d(coins, goal, CircleAnimationConfig::CreateDefault(), note('>'), note('<')));
    Run(3);
    EXPECT_FALSE(flight.IsRunning());
    // The first callback has come for all three coins before the second comes for any, both in the
    // order of the list.
    EXPECT_EQ(order, ">0 >1 >2 <0 <1 <2 ");
    EXPECT_LT(Distance(coins[1]->GetObject().Position(), goal), 0.01f);

    order.clear();
    Clock::SetScale(0); // these fly also while the game stands still
    // Uses the same coins again, which the flat flight left lying at the goal.
    flight = host.StartRoutine(UIAnimations::CircleAnim3d(coins, canvas.Position(), goal, note('>'), note('<'), 1));
    Run(2);
    EXPECT_FALSE(flight.IsRunning());
    EXPECT_EQ(order, ">0 >1 >2 <0 <1 <2 ");
    // This kind of flight destroys its coins at the end, so the references turn empty.
    EXPECT_FALSE(coins[0]);
}

} // namespace
