/*
 * Kills the player and follows the way back to life, first through the respawn and then through
 * the offer to revive for a video. LifeTest works on the game's own life loop, while
 * ReviveOfferTest puts a fake video service in place and runs a presenter of its own against the
 * real popup. Deaths come from damage, and each wait has a time limit in case the revival never
 * ends.
 */
#include "app/life/PlayerLifeLoop.h"
#include "core/time/GameTimeService.h"
#include "hud/feedback/UIScreenspaceWarningPanel.h"
#include "player/movement/RunState.h"
#include "player/movement/SwimState.h"
#include "ui/root/UISystem.h"

#include "support/PlayerStage.h"

using namespace Vantor;

namespace {

// The player dies and is offered a revival.
class LifeTest : public PlayerStage {
protected:
    static PlayerLifeLoop& Life() { return Services::Get<PlayerLifeLoop>(); }

    static void Die() { Units().TakeDamage({.Receiver = Me(), .Damage = 1000}); }

    // Before the loop has noticed a death, this may already be true. Run a frame between Die and
    // this call.
    static bool RunUntilAlive() {
        return RunUntil([] { return !Life().IsReviving(); }, 20);
    }
};

TEST_F(LifeTest, StandsUpAtTheRespawnPointAndRunsAgain) {
    Put({-5, 0, -5});
    Hold({1, 0}, 0.3f);
    auto monitor = Life().CreateReviveMonitor();
    Life().CreateReviveMonitor(); // destroyed at once
    Die();
    Die(); // a second death is ignored
    App::RunFrame();
    EXPECT_TRUE(Life().IsReviving());
    EXPECT_FALSE(Me().IsEnabled());
    EXPECT_NEAR(Clock::Scale(), 0.33f, 0.001f);
    // The answer can't be asked for before there is a result; HasResult tells when that is.
    EXPECT_THROW(monitor->IsReviveAccepted(), InvalidOperation);
    Hold({}, 1);

    ASSERT_TRUE(RunUntilAlive());
    EXPECT_EQ(Clock::Scale(), 1);
    // The respawn point is at the origin, while the player died near (-5, 0, -5).
    EXPECT_LT(Distance(Place(), {}), 0.01f);
    EXPECT_EQ(Units().GetHealth(Me()), 100);
    EXPECT_FALSE(Units().IsDead(Me()));
    ASSERT_TRUE(monitor->HasResult());
    // The player lives again, yet this is false, because no offer was accepted on the way.
    EXPECT_FALSE(monitor->IsReviveAccepted());
    Run(0.5f);
    EXPECT_LT(Distance(Place(), {}), 0.01f); // the old stick input is dropped
    Hold({1, 0}, 0.3f);
    EXPECT_NEAR(Speed(), 5.5f, 0.001f);

    // Each death here gets its own monitor, and the second one must be answered like the first.
    auto next = Life().CreateReviveMonitor();
    Die();
    App::RunFrame();
    ASSERT_TRUE(RunUntilAlive());
    EXPECT_TRUE(next->HasResult());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(LifeTest, LiesThereWhileRevivingIsBlocked) {
    Life().BlockedReviving();
    Die();
    Run(15);
    EXPECT_TRUE(Life().IsReviving());
    EXPECT_TRUE(Units().IsDead(Me()));
    // Blocking holds the player on the ground, but the slow motion of the death has to end all the
    // same.
    EXPECT_EQ(Clock::Scale(), 1);
    Life().UnBlockedReviving();
    EXPECT_TRUE(RunUntilAlive());
}

TEST_F(LifeTest, ADrownedPlayerRespawnsOnLand) {
    Put({25, 1, 0});
    ASSERT_TRUE(RunUntilIn<SwimState>());
    Die();
    App::RunFrame();
    Service().IncreaseHealth(30); // from a health pack that was on its way
    ASSERT_TRUE(RunUntilAlive());
    EXPECT_TRUE(Service().IsInMovementState<RunState>()); // already while getting up, or the air would go on falling
    EXPECT_TRUE(Me().GameplayCollider().IsEnabled());
    EXPECT_NEAR(Place().y, 0, 0.001f);
    EXPECT_FALSE(UISystem::Get<UIScreenspaceWarningPanel>().GetObject().IsActiveSelf());
}

// Reviving on the spot, for a video

struct TestVideos final : Owner, IRewardedVideoService {
    Task<> InitAsync(CancellationToken) override { co_return; }

    bool IsVideoAvailable() const override { return true; }

    // Keeps the callback instead of calling it, so that the test decides when the video ends and
    // how.
    void Show(std::string, std::string uniqueId, AdShowCallback<RewardedVideoShowError> callback) override {
        EXPECT_EQ(uniqueId, "revive");
        Shown = std::move(callback);
    }

    AdShowCallback<RewardedVideoShowError> Shown;
};

class ReviveOfferTest : public LifeTest {
protected:
    void SetUp() override {
        auto videos = Make<TestVideos>();
        // The service takes over ownership in the next step, so the fixture keeps only a plain
        // pointer to it.
        Videos = videos.get();
        Services::Register<IRewardedVideoService>(std::move(videos), ServiceLifetime::App); // before the game has its own
        LifeTest::SetUp();
        Presenter = Make<RevivePopupPresenter>(Popup());
    }

    static UIRevivePopup& Popup() { return UISystem::Get<UIRevivePopup>(); }

    static void Click(std::string_view button) { Popup().GetObject().FindChild(button)->Get<UIButton>().Click(); }

    // Clears the old answer first, since RunUntilAnswered would otherwise return at once with the
    // result of an earlier offer.
    void Offer(bool isKilledByBandit) {
        Answer.reset();
        Me().StartRoutine([this, isKilledByBandit]() -> Routine { Answer = co_await Presenter->RunRoutine(isKilledByBandit); });
    }

    bool RunUntilAnswered() {
        return RunUntil([this] { return Answer.has_value(); }, 15);
    }

    TestVideos* Videos = nullptr;
    Own<RevivePopupPresenter> Presenter;
    // Empty while the offer is open, which keeps "no answer yet" apart from a denial, which is
    // false.
    std::optional<bool> Answer;
};

TEST_F(ReviveOfferTest, OnlyADeathByABanditBringsTheOffer) {
    Offer(false);
    // No frame has run, so the presenter must answer without waiting.
    EXPECT_EQ(Answer, false);
    EXPECT_FALSE(Popup().IsActiveSelf());
}

TEST_F(ReviveOfferTest, TakenWithAVideoThatWasSeen) {
    Services::Get<GameTimeService>().SetTimeScaleMode(TimeScaleMode::DeathSlow); // the offer still lasts ten real seconds
    Offer(true);
    Run(6);
    Click("panel/reviveButton");
    Run(20); // the countdown is paused
    ASSERT_TRUE(Videos->Shown);
    // The callback is moved out before it is called, so Shown is empty and the next click has to
    // fill it again.
    std::exchange(Videos->Shown, nullptr)({.Error = RewardedVideoShowError::Canceled});
    // 6 s before the video and 2 s after it make 8 of the 10 s, so the offer is still open. Had
    // the 20 s counted too, it would have run out.
    Run(2);
    EXPECT_FALSE(Answer);
    Click("panel/reviveButton");
    Run(0.1f);
    Videos->Shown({});
    ASSERT_TRUE(RunUntilAnswered());
    EXPECT_TRUE(*Answer);
    EXPECT_FALSE(Popup().IsActiveSelf());
}

TEST_F(ReviveOfferTest, DeniedByClosingOrByWaiting) {
    Offer(true);
    Run(1);
    Click("panel/closeButton");
    Run(1);
    EXPECT_EQ(Answer, false);

    Offer(true);
    // After 9 of the 10 s there must be no answer yet; the wait that follows covers the rest.
    Run(9);
    EXPECT_FALSE(Answer);
    ASSERT_TRUE(RunUntilAnswered());
    EXPECT_FALSE(*Answer);
    EXPECT_FALSE(Videos->Shown);
}

} // namespace
