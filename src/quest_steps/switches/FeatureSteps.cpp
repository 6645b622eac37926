/*
 * Provides small story steps that mostly make one service call each and are done. The spawning
 * ones go through a list of ids from their config. Two work differently: the daily quest step
 * holds the story until the player has reached a goal, and the rank step does nothing but compare
 * a rank when asked for its status. None of them switches its feature off again when the story
 * moves on.
 */
#include "activities/daily_quests/DailyQuestService.h"
#include "core/services/CoroutineHost.h"
#include "economy/progression/RespectService.h"
#include "economy/talents/TalentsService.h"
#include "economy/world_items/GoldBatService.h"
#include "economy/world_items/RewardOfferServices.h"
#include "online/ads/BannerPresenter.h"
#include "online/ads/ThrottledInterstitialService.h"
#include "online/cloud/AutoSaveService.h"
#include "player/combat/PlayerCombatController.h"
#include "player/progress/PlayerLevelService.h"
#include "player/respawn/PlayerRespawnPointsService.h"
#include "quest_steps/switches/SwitchSteps.h"
#include "quest_steps/talents/TalentsTutorial.h"
#include "quests/steps/SegmentFactory.h"
#include "quests/steps/StepRoutines.h"
#include "quests/world/MotorbikeRewardedService.h"
#include "story/LastingSteps.h"
#include "story/SwitchConfigs.h"
#include "world/day_night/DayNightCycleProvider.h"
#include "world/levels/LoadingViewService.h"

// Steps that switch a feature on or set a condition of the world.
namespace Vantor {

namespace {

struct EnableBanner final : InstantSegment<EnableBannerConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<BannerPresenter>().Enable(); }
};

struct EnableInterstitials final : InstantSegment<EnableInterstitialsConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<ThrottledInterstitialService>().Enable(); }
};

// Turns saving on for good as far as this step goes: it has no Stop of its own that would turn it
// off.
struct EnableGameStateAutoSave final : InstantSegment<EnableGameStateAutoSaveConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<AutoSaveService>().SetEnabled(true); }
};

struct EnableGoldBats final : InstantSegment<EnableGoldBatsConfig> {
    using InstantSegment::InstantSegment;

    // An empty list spawns nothing. The results of the tries are not looked at, so an id that
    // yields no bat does not hold up the others or the story.
    void Act() override {
        for (const std::string& id : _config.GoldenBatSpawnPointIds) Services::Get<GoldBatService>().TrySpawnBat(id);
    }
};

struct EnableMotorbikesRewarded final : InstantSegment<EnableMotorbikesRewardedConfig> {
    using InstantSegment::InstantSegment;

    // Works like the gold bats: one try for each id, in the config's order, with no retry.
    void Act() override {
        for (const std::string& id : _config.MotorbikeSpawnPointIds) Services::Get<MotorbikeRewardedService>().TrySpawnBike(id);
    }
};

struct EnableResourceRewardedCollectables final : InstantSegment<EnableResourceRewardedCollectablesConfig> {
    using InstantSegment::InstantSegment;

    // Here too an id is tried once, and the step does not wait for the player to collect anything.
    void Act() override {
        for (const std::string& id : _config.ResourceCollectableSpawnPointIds)
            Services::Get<ResourceRewardedCollectablesService>().TrySpawn(id);
    }
};

struct EnableWeaponCollectables final : InstantSegment<EnableWeaponCollectablesConfig> {
    using InstantSegment::InstantSegment;

    void Act() override {
        for (const std::string& id : _config.WeaponCollectableSpawnPointIds) Services::Get<WeaponCollectablesService>().TrySpawn(id);
    }
};

// Blocks the story until the player has finished the first daily quest and spent its tokens.
struct EnableDailyQuestsWithTutor final : RoutineSegment<EnableDailyQuestsWithTutorConfig> {
    using RoutineSegment::RoutineSegment;

    // The routine is static and gets only the config, because a detached routine may outlast this
    // step and must not touch its members. The config itself has to live on.
    Routine Run() override { return RunDetached(TutorRoutine(&_config)); }

    static Routine TutorRoutine(const Config* config) {
        auto& daily = Services::Get<DailyQuestService>();
        auto& talents = Services::Get<TalentsService>();
        // Read before Run and the unlocking, so that a quest finished during the five seconds
        // below does not count as done before.
        bool wasDoneBefore = daily.IsOneTimeCompleted(config->WaitForId);
        daily.Run();
        daily.UnlockIds(config->UnlockQuestsIds);
        co_await Seconds(5);
        // The tutorial's flag is not saved, and the daily quest that starts the tutorial never comes again.
        if (wasDoneBefore && !talents.IsTutorialCompleted()) {
            // A player with at least one purchased talent needs no tutorial, so the flag is simply
            // set. With none, the tutorial is started.
            if (talents.CountPurchased() > 0)
                talents.SetTutorialCompleted();
            else
                Services::Get<CoroutineHost>().StartRoutine(RunTalentsTutorial());
        }
        // The hint is for an open quest only. If the quest was already done, just the tutorial's
        // flag is waited for.
        if (!daily.IsOneTimeCompleted(config->WaitForId)) daily.StartAutoSwitchingTapHint();
        while (!daily.IsOneTimeCompleted(config->WaitForId) || !talents.IsTutorialCompleted()) co_await NextFrame();
        // Also reached when the hint was never started, so both calls must accept that.
        daily.DisableAutoSwitching();
        co_await Seconds(0.5f);
        daily.StopAutoSwitchingTapHint();
    }
};

struct IncreaseRank final : Segment<IncreaseRankConfig> {
    using Segment::Segment;

    // Nothing to start: the rank grows elsewhere, and GetStatus compares it anew at each call.
    void Start() override {}

    QuestStatus GetStatus() const override {
        // A rank equal to the target is enough. With Respect at 3, a highest rank of 2 gives
        // Standby and 3 gives Completed, at once if it was reached before the step began.
        return Services::Get<RespectService>().GetMaxRank() >= _config.Respect ? QuestStatus::Completed : QuestStatus::Standby;
    }
};

struct NewLevel final : InstantSegment<NewLevelConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<PlayerLevelService>().SetLevelUpAsNextAnimation(); }
};

struct WeaponPanelActivator final : InstantSegment<WeaponPanelActivatorConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<PlayerCombatController>().ActivateWeaponPanel(); }
};

struct DisableBlackScreenOnStart final : InstantSegment<DisableBlackScreenOnStartConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<LoadingViewService>().SetBlackScreenActiveAnimated(false); }
};

// Hands over the whole list of ids in one call, instead of one call for each id as the spawning
// steps do.
struct ChangeRespawnPoint final : InstantSegment<ChangeRespawnPointConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<PlayerRespawnPointsService>().SetAvailableSpawnPoints(_config.AvailableSpawnPointIds); }
};

// Only schedules the change. The step does not wait for the time of day to arrive, so later steps
// may run during the transition.
struct DayNightTimeSchedule final : InstantSegment<DayNightTimeScheduleConfig> {
    using InstantSegment::InstantSegment;

    void Act() override {
        Services::Get<IDayNightCycleProvider>().ScheduleTimeOfDay(_config.TimeOfDay, _config.TransitionDurationLimit, true);
    }
};

} // namespace

// A new step in this group has to be added to this list too, or the factory is not told of it.
// Only the segments are registered here, not their config kinds.
void AddFeatureSteps() {
    AddSegments<ChangeRespawnPoint, DayNightTimeSchedule, DisableBlackScreenOnStart, EnableBanner, EnableDailyQuestsWithTutor,
        EnableGameStateAutoSave, EnableGoldBats, EnableInterstitials, EnableMotorbikesRewarded, EnableResourceRewardedCollectables,
        EnableWeaponCollectables, IncreaseRank, NewLevel, WeaponPanelActivator>();
}

} // namespace Vantor
