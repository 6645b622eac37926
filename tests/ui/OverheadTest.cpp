/*
 * Plays the overhead widgets through a running UI stage and checks what ends up on the canvas. The
 * fixture wakes the UI and fetches the overhead system; a test then adds a widget at a point or an
 * object, asks for it to be shown, lets time pass with Run and reads the result. ShouldBeShown
 * tells what the system wants, IsShown that the widget has finished coming. Rules that depend on
 * the player take effect after Overheads->Run(Player), so tests that need them call it first.
 */
#include "support/UiStage.h"

#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "platform/device/Input.h"
#include "ui/overheads/OverheadLayersController.h"
#include "ui/overheads/OverheadWidgets.h"
#include "ui/overheads/UIChestUnlockOverhead.h"
#include "ui/overheads/UIOverheadSystem.h"

using namespace Vantor;

namespace {

// Has no template under its name, which is the one thing its test needs of it.
struct UnknownOverhead final : UIOverheadElement {};

// Carries a layers controller so that a template can fill it: Describe names the field, and the
// text of the test then sets it.
struct LayeredWidget final : Component {
    OverheadLayersController Layers;

    static void Describe(Describer<LayeredWidget>& type) { type.Fields<&LayeredWidget::Layers>(); }
};

class OverheadTest : public UiStage {
protected:
    void SetUp() override {
        // Static, so the kind is registered once per process although SetUp runs before each test.
        // It comes before the content is used, because templates name LayeredWidget.
        static const bool isSetUp = (AddKinds<Component, LayeredWidget>(), true);
        (void)isSetUp;
        UiStage::SetUp();
        WakeUi();
        // Fetched after WakeUi, as the views are made while the UI wakes.
        Overheads = UISystem::Get<UIOverheadSystem>();
    }

    Ref<UIOverheadSystem> Overheads;
    // Made with the fixture, thus before SetUp; the overhead system learns of it when a test hands
    // it over.
    Object& Player = Object::Create("player");
};

TEST_F(OverheadTest, AWidgetComesStandsOverItsPointAndGoes) {
    Object& chest = Object::Create("chest");
    // The vector is an offset from the chest, not a place in the world: once the chest moves to
    // (3, 0, 2), the widget belongs over (3, 1, 2).
    Ref<UIHandOverhead> hand = Overheads->Add<UIHandOverhead>(chest, Vector3(0, 1, 0));
    EXPECT_FALSE(hand->IsVisible());
    EXPECT_FALSE(hand->BaseRectTransform().IsActiveSelf());

    Overheads->Show(*hand);
    EXPECT_TRUE(hand->ShouldBeShown());
    // The wish is set at once, but the widget counts as shown only when its coming is over, well
    // within the next second.
    EXPECT_FALSE(hand->IsShown());
    Run(1);
    EXPECT_TRUE(hand->IsShown());

    chest.SetPosition({3, 0, 2});
    Run(0.1f);
    // Screen places count from a corner and local positions from the middle, so half of the 1920
    // by 1080 canvas is taken off before comparing.
    Vector2 seen = UISystem::FromWorldToUI({3, 1, 2}) - Vector2(960, 540);
    Vector3 place = hand->BaseRectTransform().GetObject().LocalPosition();
    EXPECT_LT(Distance(Vector2(place.x, place.y), seen), 0.5f);

    // A Ref turns empty when its object is destroyed, so this one proves that HideAndRemove takes
    // the visible part along and not just the widget.
    Ref<Object> shown(hand->BaseRectTransform().GetObject());
    Overheads->HideAndRemove(*hand);
    Run(1);
    EXPECT_FALSE(hand);
    EXPECT_FALSE(shown);
    EXPECT_THROW(Overheads->Show(*Ref<UIHandOverhead>()), InvalidOperation);
}

TEST_F(OverheadTest, AMissingTemplateIsToldAndNoWidgetMade) {
    EXPECT_EQ(Overheads->Add<UnknownOverhead>(), nullptr);
    EXPECT_THAT(Errors, testing::ElementsAre("Prefab of type UnknownOverhead not found in factory!"));
}

TEST_F(OverheadTest, OthersComeByThemselves) {
    UIHandOverhead& hand = *Overheads->Add<UIHandOverhead>(Vector3(0, 0, 0));
    // The wish is worked out anew as time passes, so a short run must come between a change and
    // the question.
    auto isShownAfterAWhile = [&] {
        Run(0.1f);
        return hand.ShouldBeShown();
    };
    Overheads->ShowWithAutoHide(hand, 5);
    EXPECT_FALSE(isShownAfterAWhile()) << "before there is a player";
    Overheads->Run(Player);
    EXPECT_TRUE(isShownAfterAWhile());
    // The hand stands at the origin with a limit of 5, so a player 6 away is out of reach.
    Player.SetPosition({6, 0, 0});
    EXPECT_FALSE(isShownAfterAWhile()) << "too far away";
    // A second call replaces the rule of the first; without a number there is no limit, and the
    // same 6 no longer matter.
    Overheads->ShowWithAutoHide(hand);
    EXPECT_TRUE(isShownAfterAWhile()) << "at any distance";
    Overheads->SetPosition(hand, {0, 0, -50});
    EXPECT_FALSE(isShownAfterAWhile()) << "behind the camera";
    // Back in front of the camera, or the checks below would be false for the wrong reason.
    Overheads->SetPosition(hand, {});

    Overheads->SetCameraIntroFinished(false);
    EXPECT_FALSE(isShownAfterAWhile());
    // A rule with a tag follows the camera intro: the hand shows while the intro runs and its tag
    // is switched on. When the intro is finished, distance decides again, and this rule carries
    // none.
    Overheads->ShowWithAutoHide(hand, OverheadAutoHideData::CreateWithCameraIntroTag("yard"));
    EXPECT_FALSE(isShownAfterAWhile()) << "not in this shot";
    Overheads->SetShowingCameraIntroOverheadTag("yard", true);
    EXPECT_TRUE(isShownAfterAWhile());
    Overheads->SetCameraIntroFinished(true);
    EXPECT_FALSE(isShownAfterAWhile()) << "it has no distance";
}

TEST_F(OverheadTest, AllCanBeHiddenAtOnce) {
    UIHandOverhead& byHand = *Overheads->Add<UIHandOverhead>(Vector3());
    UIHandOverhead& byItself = *Overheads->Add<UIHandOverhead>(Vector3());
    Overheads->Run(Player);
    Overheads->Show(byHand);
    Overheads->ShowWithAutoHide(byItself);
    bool isOver = false;
    Overheads->StartRoutine([&]() -> Routine {
        // The hand is still on its way in, so this routine is waiting when everything gets hidden;
        // the hiding has to end the wait, or the routine would hang.
        co_await Overheads->ShowRoutine(byHand);
        isOver = true;
    });
    Undo hidden = Overheads->SetVisibleAllOverheads(false);
    Run(0.1f);
    EXPECT_FALSE(byHand.ShouldBeShown() || byItself.ShouldBeShown());
    EXPECT_TRUE(isOver) << "nobody waits for what will not come";
    hidden.Now();
    Run(0.1f);
    // Hiding all cancels a plain Show for good, so undoing it does not bring this hand back. The
    // other has a rule that is asked again, and returns by itself.
    EXPECT_FALSE(byHand.ShouldBeShown());
    EXPECT_TRUE(byItself.ShouldBeShown());
}

TEST_F(OverheadTest, StaysInsideItsParent) {
    Rectangle& parent = UISystem::GetCanvasRect();
    auto& child = Object::Create("child", &parent.GetObject()).Get<Rectangle>();
    child.SetSize({200, 100});

    struct {
        // The child is 200 by 100 and placed by its middle, so on a 1920 by 1080 canvas it may go
        // to 960 - 100 = 860 sideways and 540 - 50 = 490 up or down. Each axis is held on its own:
        // (900, 0) becomes (860, 0), and (5, -600) keeps its 5.
        Vector2 At, Expected;
    } cases[] = {{{0, 0}, {0, 0}}, {{900, 0}, {860, 0}}, {{-2000, 530}, {-860, 490}}, {{5, -600}, {5, -490}}};

    for (const auto& [at, expected] : cases) {
        child.GetObject().SetLocalPosition({at.x, at.y, 0});
        UIOverheadSystem::EnsureChildIsWithinParent(parent, child);
        EXPECT_EQ(child.AnchoredPosition(), expected);
    }
}

TEST_F(OverheadTest, WhatCanBeReadKeepsClearOfTheHud) {
    // Both widgets lie far off to the left and are pushed back in. The speech bubble stops at the
    // rectangle of the overhead system, the hand only at the edge of the whole canvas.
    auto& bubble = *Overheads->Add<UICharacterSpeechOverhead>(Vector3(-100, 0, 0));
    auto& sign = *Overheads->Add<UIHandOverhead>(Vector3(-100, 0, 0));
    Overheads->Show(bubble);
    Overheads->Show(sign);
    Run(1);
    auto left = [](const Rectangle& widget) { return widget.WorldCorners()[0].x; };
    EXPECT_NEAR(left(bubble.BaseRectTransform()), left(Rectangle::Of(*Overheads)), 0.01f);
    EXPECT_NEAR(left(sign.BaseRectTransform()), left(UISystem::GetCanvasRect()), 0.01f);
}

TEST_F(OverheadTest, MoreShowsTheNearerThePlayerComes) {
    // Two layers with limits of 10 and 30 around one target; each fades the child that its
    // CanvasGroup names.
    Object& layered = Show(R"({name: test_layered, LayeredWidget: {Layers: {layers: [
        {LayerID: near, CanvasGroup: near, Distance: 10}, {LayerID: far, CanvasGroup: far, Distance: 30}]}},
        children: [{name: near, AlphaGroup: {}}, {name: far, AlphaGroup: {}}]})",
        "test_layered");
    OverheadLayersController& layers = layered.Get<LayeredWidget>().Layers;
    Object& target = Object::Create("target");
    layers.SetShowTarget(target);
    layers.Init();
    Overheads->Run(Player);

    auto alphas = [&] {
        // Nothing else in this test updates the layers, so it is done by hand. The run after it
        // lets the fades end, which allows comparing with exactly 0 and 1.
        layers.Update();
        Run(0.4f);
        return std::pair(layered.FindChild("near")->Get<AlphaGroup>().Alpha(), layered.FindChild("far")->Get<AlphaGroup>().Alpha());
    };
    Player.SetPosition({0, 0, 40});
    EXPECT_EQ(alphas(), std::pair(0.0f, 0.0f));
    Player.SetPosition({0, 0, 20});
    EXPECT_EQ(alphas(), std::pair(0.0f, 1.0f));
    // At 5 both limits are met, yet the nearer layer alone is shown: layers replace each other and
    // do not add up.
    Player.SetPosition({0, 0, 5});
    EXPECT_EQ(alphas(), std::pair(1.0f, 0.0f));
    // The priority goes by index in the list; layer 1 now wins although the player is near enough
    // for layer 0.
    layers.SetPriorityLayer(1);
    EXPECT_EQ(alphas(), std::pair(0.0f, 1.0f));
    EXPECT_EQ(layers.GetLayerId(1), "far");

    // The wall stands at z = 3, between the player at 5 and the target at 0, and its box is wide
    // enough to cut the line between them. That outweighs even the priority layer.
    Content::Read("templates/wall.txt", "{name: wall, layer: Walls, at: [0, 0, 3], Collider: {Box: [4, 4, 0.2]}}");
    Clone(Content::Get<Object>("wall"));
    Run(0.1f);
    EXPECT_EQ(alphas(), std::pair(0.0f, 0.0f)) << "a wall stands between";
    EXPECT_FALSE(layered.FindChild("far")->Get<AlphaGroup>().BlocksPointer()) << "what is not seen takes no touch";
}

TEST_F(OverheadTest, WidgetsSayWhatTheyAreTold) {
    auto textOf = [](UIOverheadElement& element, std::string_view label) {
        return element.GetObject().FindChild(label)->Get<Label>().Text();
    };
    auto& requirement = *Overheads->Add<UIUnlockRequirementOverhead>();
    // The first number is what is still missing: 10 - 3 = 7 are there, which fills 0.7 of the bar.
    requirement.SetAmount(3, 10);
    EXPECT_EQ(textOf(requirement, "amount"), "7/10");
    EXPECT_FLOAT_EQ(requirement.GetObject().FindChild("bar/fillBar")->Get<Image>().Filled(), 0.7f);

    auto& wheel = *Overheads->Add<UIOverheadSteeringWheel>();
    wheel.SetWheel(0.5f);
    // Half a turn of the wheel is -45 degrees, read back as 315.
    EXPECT_NEAR(ToEuler(wheel.GetObject().FindChild("wheelImage")->LocalRotation()).z, 315, 0.01f);

    auto& popup = *Overheads->Add<UIPlayerTextPopupOverhead>(Vector3());
    for (int round = 0; round < 2; ++round) { // also the second time
        Overheads->Show(popup);
        Run(1);
        // Group and label fade separately, so what the eye sees is the product of both. After
        // about two seconds the label has faded out by itself, while the popup still counts as
        // shown until Hide.
        EXPECT_GT(
            popup.GetObject().Get<AlphaGroup>().Alpha() * popup.BaseRectTransform().GetObject().GetDown<Label>(Inactive::Skip).Alpha(),
            0.9f);
        Run(1.1f);
        EXPECT_EQ(popup.BaseRectTransform().GetObject().GetDown<Label>(Inactive::Skip).Alpha(), 0);
        EXPECT_TRUE(popup.IsShown());
        Overheads->Hide(popup);
        Run(0.5f);
    }
}

TEST_F(OverheadTest, AChestOffersResourcesOrAWeapon) {
    auto& chest = *Overheads->Add<UIChestUnlockOverhead>(Vector3());
    std::vector<Rectangle*> all;
    // Inactive parts are included, since the checks also ask for parts that are switched off.
    chest.GetObject().FindAllDown(all, Inactive::Include);
    auto find = [&](std::string_view name) -> Object& {
        return (*std::ranges::find(all, name, [](Rectangle* part) { return part->GetObject().Name(); }))->GetObject();
    };
    auto textOf = [&](std::string_view name) { return find(name).Get<Label>().Text(); };

    chest.SetResourceChest({.Amount = 25});
    // The button offers twice the amount of the chest, 50 for 25.
    EXPECT_EQ(textOf("resourceButtonAmount"), "50");
    EXPECT_EQ(textOf("resourceAmount"), "25");
    EXPECT_TRUE(find("resourceFreeButton").IsActiveSelf() && find("adIcon").IsActiveSelf());
    chest.SetResourceChest({.Amount = 5, .Tutorial = true});
    EXPECT_FALSE(find("resourceFreeButton").IsActiveSelf() || find("adIcon").IsActiveSelf());
    EXPECT_TRUE(find("tutorial").IsActiveSelf());

    int clicks = 0;
    chest.ResourceAdButtonClicked.Subscribe(chest, [&] {
        ++clicks;
        chest.ShowLoading();
    });
    Overheads->Show(chest);
    UISystem::GetCanvas(7).SetActive(false); // the windows, which lie above it and which no presenter has closed here
    Run(1);
    // The place is relative to the middle of the canvas, while touches count from the corner,
    // hence the added 960 and 540.
    Vector3 button = UISystem::GetCanvasRect().GetObject().PointToLocal(find("resourceAdButton").Position());
    // Each phase gets a frame of its own, so that the press is seen before the release; together
    // they make one click.
    for (TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
        Input::Put({0, Vector2(button.x + 960, button.y + 540), phase});
        App::RunFrame();
    }
    EXPECT_EQ(clicks, 1);
    EXPECT_TRUE(find("resourceAdButtonLoading").IsActiveSelf() && !find("resourceAdButtonContainer").IsActiveSelf());

    chest.SetAdWeaponChest({.CombatPower = 340, .WeaponLevel = 0, .Chance = 50});
    // Levels count from zero inside and from one on the label.
    EXPECT_EQ(textOf("weaponLevel"), "LVL <size=30>1</size>");
    EXPECT_EQ(textOf("chance50"), "CHANCE: <color=#35f25d><size=30>50%</color></size>");
    EXPECT_TRUE(find("adButtonParent").IsActiveSelf() && !find("freeButtonParent").IsActiveSelf());
}

TEST_F(OverheadTest, AHackedLockBurstsAndIsWholeAgain) {
    auto& hack = *Overheads->Add<UIHackOverhead>(Vector3());
    Overheads->Show(hack);
    Object& top = *hack.BaseRectTransform().GetObject().FindChild("lockTop");
    // Kept before the lock bursts, as ResetState must bring the part back to exactly this place.
    Vector3 home = top.LocalPosition();
    RoutineHandle unlock = hack.StartRoutine(hack.Unlock());
    Run(0.42f);
    EXPECT_NEAR(top.LocalPosition().y, home.y + 50, 0.1f);
    Run(0.2f);
    EXPECT_FALSE(unlock.IsRunning());
    hack.ResetState();
    EXPECT_EQ(top.LocalPosition(), home);
}

TEST_F(OverheadTest, ATipPointsAtItsThing) {
    // The crate lies straight to the right of the widget, so the tip moves about 120 to the right
    // and stays nearly level.
    Object& crate = Object::Create("crate", Pose{{8, 0, 0}, {}});
    auto& converter = *Overheads->Add<UIConverterOverhead>(Vector3());
    converter.SetPivot(crate);
    Overheads->Show(converter);
    Run(0.7f);
    Vector3 tip = converter.BaseRectTransform().GetObject().FindChild("tip")->LocalPosition();
    EXPECT_NEAR(tip.x, 120, 1);
    EXPECT_NEAR(tip.y, 0, 10);
}

} // namespace
