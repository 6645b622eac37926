/*
 * Waits for the cooldown, a loaded ad and a spell without activity, then runs a countdown, shows
 * the ad and pays the reward. OnUpdate is the gate: while an ad is possible it runs down
 * _activityDelay, which NeededPause sets again when the player is busy. ShowRoutine does the rest
 * and holds _isShowing, so that OnUpdate cannot start a second one. A rewarded video pushes the
 * next interstitial back and can cancel the countdown, but not an ad already requested.
 */
#include "online/ads/ThrottledInterstitialService.h"

#include "app/cinematics/TimelineCinematicService.h"
#include "construction/constructs/ConstructService.h"
#include "core/persistence/ResourceService.h"
#include "hud/transport/TransportButtons.h"
#include "hud/tutorials/LoopedTutorials.h"
#include "inventory/screen/UIInventoryButton.h"
#include "online/ads/IRewardedVideoService.h"
#include "online/ads/UIInterstitialView.h"
#include "platform/base/Random.h"
#include "player/combat/PlayerCombatController.h"
#include "player/farming/PlayerFarmerTool.h"
#include "player/farming/PlayerHauler.h"
#include "player/hub/PlayerService.h"
#include "player/interactions/LockWork.h"
#include "quests/world/QuestNpcService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"

namespace Vantor {

void ThrottledInterstitialService::OnStart() {
    _isEnabled = Services::Get<QuestLineStateService>().IsAnyDone<EnableInterstitialsConfig>();
    _nextShowTime = Clock::Time() + _config.InterstitialCooldownInSeconds;
    Services::Get<IRewardedVideoService>().VideoStarted.Subscribe(*this, &ThrottledInterstitialService::OnRewardedVideoStarted);
    // Starts at a random entry, so the first reward can differ between runs; an empty list is
    // never drawn from.
    if (int count = int(_config.DollarsInterstitialReward.size())) _rewardIndex = size_t(GameRandom().Below(count));
}

// Rewarded videos move _lastShownTime too. With the default cooldowns of 90 and 150 seconds this
// is already true when OnUpdate gets past its time check, unless ResetCooldown was called.
bool ThrottledInterstitialService::PassedTime() const { return Clock::Time() > _lastShownTime + 60; }

void ThrottledInterstitialService::OnUpdate() {
    if (!_isEnabled || _isShowing || Clock::Time() < _nextShowTime) return;
    if (!_interstitialService->IsInterstitialAvailable() || !Services::Get<PlayerService>().HasPlayer()) return;
    _activityDelay -= Clock::Delta();
    if (Clock::Frame() % 5 != 0) return;
    // Set anew, not added up. A combat pause of 3 seconds becomes 1.5 once PassedTime holds.
    if (float pause = NeededPause(); pause > 0) _activityDelay = PassedTime() ? pause / 2 : pause;
    if (IsGameplayAllowed()) _countdown = StartRoutine(ShowRoutine());
}

// Of several activities, the last one listed decides.
float ThrottledInterstitialService::NeededPause() const {
    // By the default delays, hauling (3) with a window open (1) gives 1, not 3, so reordering the
    // calls changes the pauses.
    float pause = 0;
    auto delayIf = [&pause](bool isBusy, float delay) {
        if (isBusy) pause = delay;
    };
    const auto& player = Services::Get<PlayerService>();
    delayIf(player.Farmer().IsHitting() || player.Hauler().IsHauling() || IsWorkingOnLock(), _config.InterstitialDelayForFarm);
    delayIf(UISystem::Get<UIInventoryButton>().ShowingTutorial() || UISystem::Get<UITransportSpawnButton>().ShowingTutorial() ||
                UISystem::Get<UICarMovementTutorial>().ShowingTutorial(),
        _config.InterstitialDelayForTutorial);
    delayIf(Services::Get<PlayerCombatController>().InsideBattleArea, _config.InterstitialDelayForCombat);
    delayIf(Services::Get<TimelineCinematicService>().IsPlayingCinematic(), _config.InterstitialDelayForCinematic);
    delayIf(Services::Get<QuestNpcService>().IsPresentationPlaying(), _config.InterstitialDelayForCinematic);
    delayIf(Services::Get<ConstructService>().IsAnyInteracted(), _config.InterstitialDelayForWorkbench);
    delayIf(UISystem::Instance().IsAnyWindowOpened(), _config.InterstitialDelayForUI);
    delayIf(IsPlayerInCar(), _config.InterstitialDelayForTransport);
    return pause;
}

Routine ThrottledInterstitialService::ShowRoutine() {
    _isShowing = true;
    // Also clears the flag when StopCountdown ends the routine early; otherwise OnUpdate would
    // stay blocked.
    Undo ended([this] { _isShowing = false; });
    const auto& rewards = _config.DollarsInterstitialReward;
    auto reward = rewards.empty() ? std::nullopt : std::optional(rewards[_rewardIndex]);
    co_await UISystem::Get<UIInterstitialView>().Show(reward);
    co_await Until([] { return !IsWorkingOnLock(); }); // an ad would cost the player the lock
    // From here on a rewarded video no longer stops the routine; stopping it now would lose the
    // ad's result, and with it the reward and the new cooldown.
    _countdown = {};

    CompletionSource<bool> answer; // the ad may outlast the level
    std::string placement(InterstitialPlacements::Default);
    _interstitialService->Show(
        placement, placement, [answer](const InterstitialShowResult& result) mutable { answer.TrySetResult(result.IsSuccess()); });
    bool wasShown = co_await answer.Result();
    if (wasShown) {
        _lastShownTime = Clock::Time();
        _nextShowTime = _lastShownTime + _config.InterstitialCooldownInSeconds;
        if (reward) Services::Get<ResourceService>().Add(reward->Type, reward->Amount); // before the wait, in which the player may quit
    }
    co_await Seconds(1);
    if (reward) _rewardIndex = (_rewardIndex + 1) % rewards.size();
}

void ThrottledInterstitialService::OnRewardedVideoStarted() {
    _lastShownTime = Clock::Time();
    // The later time wins. With an interstitial cooldown of 200, an ad at 100 blocks until 300; a
    // video at 110 asks only for 260, so 300 stays.
    _nextShowTime = std::max(_nextShowTime, _lastShownTime + _config.InterstitialCooldownAfterRewardedInSeconds);
    StopCountdown();
}

void ThrottledInterstitialService::StopCountdown() {
    if (!_countdown.IsRunning()) return;
    std::exchange(_countdown, {}).Stop();
    // The stopped routine does not reach the view's own Hide.
    UISystem::Get<UIInterstitialView>().Hide();
}

} // namespace Vantor
