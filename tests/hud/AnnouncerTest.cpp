/*
 * Checks the HUD's announcements and the widgets that float over things in the world, mostly by
 * their visible words, alpha and active parts after a given time. Tests start something, let
 * frames pass with Run and look again, so the seconds bracket the length of each animation.
 * Several play an announcement twice, because instances are reused and must not keep anything from
 * their last use. Others freeze game time first, since these widgets must still animate then.
 */
#include "core/time/GameTimeService.h"
#include "core/utility/TransformExtensions.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/minimap/UIMinimap.h"
#include "hud/overheads/ActivityWidgets.h"
#include "hud/overheads/OverheadAnimations.h"
#include "hud/overheads/OverheadTextBubble.h"
#include "hud/overheads/RewardOverheads.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "online/ads/OverheadWithNoInternetContainer.h"
#include "ui/overheads/OverheadWidgets.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

#include "support/PlayerStage.h"

namespace Vantor {
namespace {

using testing::ElementsAre;

class Announcements : public PlayerStage {
protected:
    // The errors are checked before the stage is taken down, so each test here also fails on an
    // error that was logged without breaking an expectation.
    void TearDown() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        PlayerStage::TearDown();
    }

    static UIAnnouncerPanel& Panel() { return UISystem::Get<UIAnnouncerPanel>(); }

    static UIOverheadSystem& Overheads() { return UISystem::Get<UIOverheadSystem>(); }

    static void Freeze() { Services::Get<GameTimeService>().SetTimeFrozenImmediately(UISystem::Instance(), true); }

    // Words come in the order of the tree, not of appearance, and labels that are inactive or
    // empty are left out. A label faded to alpha 0 but still active would be listed.
    static std::vector<std::string> Words(const Component& top) {
        std::vector<std::string> words;
        for (const Label* label : AllBelow<Label>(top))
            if (label->IsActiveInTree() && !label->Text().empty()) words.emplace_back(label->Text());
        return words;
    }

    template <class T> static T& Part(const Component& top, std::string_view path) { return top.GetObject().FindChild(path)->Get<T>(); }
};

TEST_F(Announcements, PlayAtOnceAndReuseTheirInstances) {
    Panel().ShowText("ONE");
    Panel().ShowText("TWO");
    Run(2.1f);
    EXPECT_THAT(Words(Panel()), ElementsAre("ONE", "TWO"));
    Run(0.2f);
    EXPECT_THAT(Words(Panel()), ElementsAre());
    Panel().ShowText("THREE");
    // Both texts have ended by now, so THREE takes over one of their two instances instead of
    // adding a third child.
    EXPECT_EQ(Panel().GetObject().Children().size(), 2u);
    Run(2.3f);

    Panel().ShowMissionCompleted(std::array<AnnouncedReward, 3>{{{1}, {2}, {3}}});
    Run(2.3f);
    // The reused announcer had three reward lines before; the two that are not needed now must be
    // hidden, or their old numbers would show beside 40.
    Panel().ShowMissionCompleted(std::array<AnnouncedReward, 1>{{{40}}});
    Run(0.1f);
    EXPECT_THAT(Words(Panel()), ElementsAre("MISSION COMPLETED", "40"));
}

TEST_F(Announcements, AHeldTitleThatIsCutShortKeepsItsSize) {
    UITitleAnnouncer& held = Panel().FadeInBecomeCityBoss();
    // Hiding at 0.05 seconds catches the title while it is still growing. The same instance is
    // handed out next, and it must reach scale 1 rather than take the cut-off size as its normal
    // one.
    Run(0.05f);
    Panel().HideImmediately(held);
    EXPECT_THROW(Panel().HideImmediately(held), InvalidOperation);
    ASSERT_EQ(&Panel().FadeInBecomeCityBoss(), &held);
    Run(3);
    EXPECT_NEAR(Part<Rectangle>(held, "moveRoot").GetObject().LocalScale().x, 1, 1e-3);
    EXPECT_THAT(Words(Panel()), ElementsAre("GAIN RESPECT", "BECOME CITY BOSS"));
}

TEST_F(Announcements, TheHudComesBackWhenTheCallerIsStopped) {
    Services::Get<HudVisibilitySwitcher>().SetVisible(HudElementType::Minimap, true, false);
    for (int round = 0; round < 2; ++round) { // the second one is pooled
        RoutineHandle caller = Service().StartRoutine(Panel().ShowLevelUpRoutine(3, 4));
        Run(1);
        // Levels are passed counting from 0 and shown counting from 1, so 3 and 4 read as 4 and 5.
        EXPECT_THAT(Words(Panel()), ElementsAre("5", "LEVEL UP", "4"));
        EXPECT_EQ(UISystem::Get<UIMinimap>().Alpha(), 0);
        // Stopping the caller ends the routine that would have restored the HUD, yet the
        // announcement must still leave and the minimap return.
        caller.Stop();
        Run(2.6f);
        EXPECT_THAT(Words(Panel()), ElementsAre());
        EXPECT_EQ(UISystem::Get<UIMinimap>().Alpha(), 1);
    }
}

TEST_F(Announcements, AnEarlyTapDoesNotClose) {
    for (int round = 0; round < 2; ++round) { // the second one is pooled, and was faded out
        RoutineHandle shown = Service().StartRoutine(Panel().ShowAnnouncerByType(AnnouncerType::Salvage));
        auto& button = Part<UIButton>(Panel(), "weapon_salvage_announcer/button");
        Run(0.9f);
        // A tap at 0.9 seconds is too early and must leave no trace: two seconds later the
        // announcer is still fully visible. The next tap is accepted, and the routine ends between
        // 0.9 and 1.1 seconds after it.
        button.FakeClick();
        Run(2);
        EXPECT_NEAR(Part<AlphaGroup>(Panel(), "weapon_salvage_announcer").Alpha(), 1, 0.01);
        button.FakeClick();
        Run(0.9f);
        EXPECT_TRUE(shown.IsRunning());
        Run(0.2f);
        EXPECT_FALSE(shown.IsRunning());
    }
}

// Replaces the question about the connection with a switch, so a test can go offline and online at
// will. It starts offline.
class SwitchedNetwork final : public OverheadWithNoInternetContainer<UIGoldBatOverhead> {
public:
    using OverheadWithNoInternetContainer::OverheadWithNoInternetContainer;
    bool IsOnline = false;

private:
    bool HasInternetConnection() const override { return IsOnline; }
};

TEST_F(Announcements, AnOfferFollowsTheNetworkWhileTheGameIsFrozen) {
    auto& bat = *Overheads().Add<UIGoldBatOverhead>(Me().GetObject());
    bat.Init(2);
    int clicks = 0;
    bat.Clicked.Subscribe(bat, [&] { ++clicks; });
    auto offer = Make<SwitchedNetwork>(bat, Me().GetObject());
    std::vector<UINoInternetOverhead*> notices; // the level's own offers have one each; this offer's is the newest
    Overheads().GetObject().FindAllDown(notices, Inactive::Include);
    auto& notice = *notices.back();
    auto ask = [&](float seconds) {
        // The condition is always false, so this runs for the full time and repeats the request in
        // each frame.
        RunUntil([&] { return offer->ShowWithAutoHide(10), false; }, seconds);
    }; // every frame, as its users do
    Freeze();
    ask(1.5f);
    EXPECT_TRUE(notice.ShouldBeShown());
    EXPECT_FALSE(offer->IsShown());

    offer->IsOnline = true;
    ask(1.5f);
    EXPECT_FALSE(notice.ShouldBeShown());
    EXPECT_TRUE(offer->IsShown());
    bat.GetObject().GetDown<UIButton>(Inactive::Skip).FakeClick();
    EXPECT_EQ(clicks, 1);

    // Nobody asks for the offer any more, so going offline now must not bring up the notice in its
    // place.
    offer->IsOnline = false;
    offer->Hide();
    Run(1.5f);
    EXPECT_FALSE(notice.ShouldBeShown() || bat.IsVisible());
}

TEST_F(Announcements, ALayeredOfferOpensNearByAlsoWhileFrozen) {
    Object& spot = Object::Create("spot", Pose{{2, 1, 0}});
    auto& offer = *Overheads().Add<UIResourceCollectableOverhead>(spot);
    offer.SetShowTarget(spot);
    auto isOpen = [&] {
        Run(0.5f);
        // Exactly one of the two layers may be active once the change has settled; both or neither
        // is an error.
        EXPECT_NE(Part<AlphaGroup>(offer, "near/card").IsActiveInTree(), Part<AlphaGroup>(offer, "far/sign").IsActiveInTree());
        return Part<AlphaGroup>(offer, "near/card").IsActiveInTree();
    };
    Freeze();
    Overheads().Show(offer);
    EXPECT_TRUE(isOpen());
    EXPECT_TRUE(offer.IsShown());
    offer.TryForceFar();
    EXPECT_FALSE(isOpen());

    Overheads().Hide(offer); // shown again at another distance, and then at the first
    Run(0.5f);
    EXPECT_FALSE(offer.IsShown());
    // The forced far look has to be lifted first, or the last check would pass without the
    // distance of 8 m having any effect.
    offer.DisableForceFar();
    Overheads().Show(offer);
    spot.SetPosition({8, 1, 0});
    EXPECT_FALSE(isOpen());
}

TEST_F(Announcements, ASwitchableOverheadChangesItsLook) {
    Content::Read(
        "templates/looks.txt", R"({name: look, from: offer_part, UIOverheadScaleFadeElementsAnimation: {tweenSequenceController: .}}
        {name: looks, size: 100, UIOverheadTransitionAnimation: {animationsPairs: [{Key: Regular, OverheadAnimation: a}, {Key: Timer, OverheadAnimation: b}]},
        children: [{name: a, from: look}, {name: b, from: look}]})");
    auto& looks = Clone(Content::Get<UIOverheadTransitionAnimation>("looks"), &Overheads().GetObject());
    auto shown = [&] {
        return Run(0.5f), std::pair(Part<AlphaGroup>(looks, "a").IsActiveSelf(), Part<AlphaGroup>(looks, "b").IsActiveSelf());
    };
    looks.HideImmediately();
    // A look chosen while hidden is only remembered: nothing appears until ShowInternal, and then
    // it is the Timer look.
    looks.ActiveByType(TypeOverhead::Timer);
    EXPECT_EQ(shown(), std::pair(false, false));
    looks.ShowInternal();
    EXPECT_EQ(shown(), std::pair(false, true));
    // Three changes without a frame between them: the last one wins, and the interrupted
    // animations must not leave both looks active.
    looks.ActiveByType(TypeOverhead::Regular);
    looks.ActiveByType(TypeOverhead::Timer);
    looks.ActiveByType(TypeOverhead::Regular);
    EXPECT_EQ(shown(), std::pair(true, false));
}

TEST_F(Announcements, ABubbleKeepsOneLine) {
    auto lines = [] {
        Run(1);
        std::vector<UICharacterSpeechOverhead*> bubbles;
        Scenes::FindAll(bubbles, Inactive::Skip);
        return bubbles.size();
    };
    OverheadTextBubble bubble(Me().GetObject());
    bubble.ShowText("ONE", false);
    // The second text replaces the first in the same bubble, so one is counted and not two. An
    // empty text removes the bubble.
    bubble.ShowText("TWO", true);
    EXPECT_EQ(lines(), 1u);
    bubble.ShowText("", false);
    EXPECT_EQ(lines(), 0u);
}

TEST_F(Announcements, WidgetsShowTheirNumbers) {
    // Seconds are cut off, not rounded: 125.9 is 2 * 60 + 5. Minutes do not roll over into hours,
    // and place 11 takes "th" although it ends in 1.
    EXPECT_EQ(UITimerOverhead::GetTimeString(125.9f), "02:05");
    EXPECT_EQ(UITimerView::SetTimer(std::chrono::duration<double>(90.7)), "01:30");
    EXPECT_EQ(UITimerView::SetTimer(std::chrono::minutes(100)), "100:00");
    for (auto [place, ending] : {std::pair(3, "rd"), {11, "th"}, {21, "st"}})
        EXPECT_EQ(UIRaceWidget::GetPlaceText(place), Format("{0}<size=60%><voffset=0.5em>{1}</voffset></size>", place, ending));

    auto& heist = *Overheads().Add<UIHeistProgressOverhead>();
    EXPECT_THROW(heist.Init(0), OutOfRange);
    heist.Init(10);
    // The fills fit 0.1 + (amount - 1) / 9, kept between 0.1 and 1. For 5 that is 0.1 + 4 / 9 =
    // 0.544; for 10 it would be 1.1 and stops at 1. A goal of 0 is refused.
    for (auto [amount, fill] : {std::pair(0, 0.1), {1, 0.1}, {5, 0.544}, {10, 1.0}}) {
        heist.SetAmount(amount);
        EXPECT_NEAR(Part<Image>(heist, "bar/progressBar").Filled(), fill, 1e-3) << amount;
    }

    RoutineHandle countdown = Service().StartRoutine(UISystem::Get<UIRaceWidget>().TimerRoutine());
    Run(3.65f);
    EXPECT_TRUE(countdown.IsRunning());
    Run(0.1f);
    EXPECT_FALSE(countdown.IsRunning());
    countdown = Service().StartRoutine(UISystem::Get<UIRaceWidget>().TimerRoutine());
    Run(1.3f);
    // Stopped in the middle, the routine never reaches its own end, and still no digit may remain
    // on the screen.
    countdown.Stop(); // the race is broken off
    Run(2);
    for (const char* text : {"text3", "text2", "textGo"})
        EXPECT_EQ(Part<Label>(UISystem::Get<UIRaceWidget>(), std::string("base/") + text).Alpha(), 0) << text;

    auto& timer = Clone(Content::Get<UITimerView>("timer_view"), &Overheads().GetObject());
    timer.Init();
    // Frozen before Show, so the timer can only reach full alpha if its fade does not depend on
    // game time.
    Freeze();
    timer.Show();
    Run(0.35f);
    EXPECT_EQ(Part<AlphaGroup>(timer, "base").Alpha(), 1);
}

} // namespace
} // namespace Vantor
