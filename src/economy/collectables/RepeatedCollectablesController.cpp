/*
 * Runs a repeating offer at each active spawn point: lay the items, wait for a press and a watched
 * video, credit, fly the items in, count down the cooldown. Each cycle is a coroutine that finds
 * its offer by the point's id. One overhead serves all offers, and _activeOverheadId names the one
 * it shows, so a cycle changes the overhead only while that id is its own. OverheadUpdate picks
 * the nearest offer, and OnClick sets a flag on it that the waiting cycle polls.
 */
#include "economy/collectables/RepeatedCollectablesController.h"

#include "core/persistence/StateServices.h"
#include "core/services/CoroutineHost.h"
#include "economy/collectables/CollectableAssets.h"
#include "economy/collectables/CollectableOverheads.h"
#include "economy/collectables/CollectablesService.h"
#include "hud/buttons/PressFeedback.h"
#include "hud/feedback/ResourceAssets.h"
#include "online/ads/IRewardedVideoService.h"
#include "online/ads/RewardedVideo.h"
#include "platform/base/Text.h"
#include "platform/time/Clock.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"

#include <algorithm>
#include <limits>

namespace Vantor {

static const std::string CollectRewardedVideoPlacement(RewardedVideoPlacements::CollectableCollect);

RepeatedCollectablesController::RepeatedCollectablesController(Player& player)
    : _player(player),
      _collectablesState(SavedGame().CollectablesState),
      _overhead(UISystem::Get<UIOverheadSystem>().Add<UIRepeatedCollectableOverhead>()) {
    _overhead->Clicked.Subscribe(*this, &RepeatedCollectablesController::OnClick);
}

bool RepeatedCollectablesController::Offer::IsLaid() const {
    // True while at least one item is left; an empty list counts as not laid.
    return std::ranges::any_of(RewardItems, [](const CollectableRewardItem& item) { return bool(item.Item); });
}

bool RepeatedCollectablesController::CanSpawn(const CollectableSpawnPoint& point) const {
    // A point with CollectionCount 3 passes with 0, 1 or 2 collections and is used up at 3.
    return _collectablesState.GetPointCollectionCount(point.Id()) < point.CollectionCount();
}

void RepeatedCollectablesController::AddSpawnPoint(CollectableSpawnPoint& point) {
    // Does nothing for a point that already has an offer, so a running cycle is not started twice.
    if (_offers.Contains(point.Id()) || !CanSpawn(point)) return;
    Offer& offer = _offers.Add(point.Id());
    // Set before the cycle starts, because RepeatedRoutine reads the point from the offer.
    offer.SpawnPoint = point;
    offer.Cycle = Services::Get<CoroutineHost>().StartRoutine(RepeatedRoutine(point.Id()));
}

void RepeatedCollectablesController::RemoveSpawnPoint(const CollectableSpawnPoint& point) {
    Offer offer = _offers.Take(point.Id());
    // Stopped before the clean-up, so that the cycle cannot lay items or touch the offer
    // afterwards. The ghost exists only if the cycle was in its cooldown.
    offer.Cycle.Stop();
    _collectablesService->RemoveItems(offer.RewardItems);
    if (offer.Ghost) offer.Ghost->Destroy();
    if (_activeOverheadId == point.Id()) _activeOverheadId.clear();
}

void RepeatedCollectablesController::TrySetReward(CollectableSpawnPoint& point, const Reward& reward) {
    // Reset first, or AddSpawnPoint would refuse a point that is used up. If an offer exists
    // already, its cycle runs on and only the reward changes; if the cycle has just laid the
    // point's own reward, LayReward replaces it.
    _collectablesState.ResetCollectionCount(point.Id());
    AddSpawnPoint(point);
    if (Offer* offer = _offers.Find(point.Id())) LayReward(*offer, reward);
}

void RepeatedCollectablesController::LayReward(Offer& offer, const Reward& reward) {
    const CollectableSpawnPoint& point = *offer.SpawnPoint;
    // The old items go without credit, or both rewards would lie at the point.
    _collectablesService->RemoveItems(offer.RewardItems);
    offer.Reward = reward;
    offer.RewardItems = _collectablesService->CreateManualFlightReward(
        {.Reward = reward, .Position = point.Position(), .Tier = point.Tier(), .ItemSpreadSpeed = 0});
    if (_activeOverheadId == point.Id()) ShowModel(offer);
}

Routine RepeatedCollectablesController::RepeatedRoutine(std::string id) {
    Offer& offer = _offers.Get(id);
    while (CanSpawn(*offer.SpawnPoint)) {
        if (!offer.IsLaid()) LayReward(offer, offer.SpawnPoint->Reward()); // a quest may have laid another reward meanwhile
        co_await WaitUntilAdWatched(id);

        // Credited before the flight. Each item's Credit is changed before the list is copied, so
        // that Collect later sees from the copy what is still owed.
        for (CollectableRewardItem& item : offer.RewardItems)
            if (item.Item) item.Credit = CollectablesService::TryCredit(item.Reward);
        // Counted before the flight and the cooldown: a point with CollectionCount 1 fails the
        // CanSpawn check below and ends without a timer.
        _collectablesState.IncrementCollectionCount(id);
        if (_activeOverheadId == id) _overhead->HideTimerAndMain();
        std::vector<CollectableRewardItem> taken = offer.RewardItems; // a quest may lay the next reward before these have arrived
        // The items fly in one after another. A weapon that finds no room holds up the cycle until
        // a slot is free.
        for (const CollectableRewardItem& item : taken) co_await _collectablesService->ManualFlightCollectRoutine(item, 0, false);

        if (CanSpawn(*offer.SpawnPoint)) co_await TimerRoutine(id);
        _interactionTracker.RemoveTracking(id);
    }
    // Must stay the last step, since it takes away the offer that the reference above points to.
    RemoveSpawnPoint(*offer.SpawnPoint);
}

// If no video is available, or it is cancelled, the player must press again.
Routine RepeatedCollectablesController::WaitUntilAdWatched(std::string id) {
    Offer& offer = _offers.Get(id);
    auto& videos = Services::Get<IRewardedVideoService>();
    while (true) {
        // Cleared at each turn, because OnClick also sets the flag during the flight and the
        // cooldown, and such a press must not start a video.
        offer.AdButtonClicked = false;
        co_await Until([&] { return offer.AdButtonClicked; });
        if (!videos.IsVideoAvailable()) continue;

        if (co_await WatchRewardedVideo(CollectRewardedVideoPlacement, id)) co_return;
    }
}

Routine RepeatedCollectablesController::TimerRoutine(std::string id) {
    constexpr float Swell = 0.2f; // seconds, each way
    co_await Seconds(1);
    Offer& offer = _offers.Get(id);
    const CollectableSpawnPoint& point = *offer.SpawnPoint;
    TimeSpan total = point.RespawnCooldown();
    auto showRemaining = [&](TimeSpan remaining) {
        // Asked on each call, since the overhead can move to another offer during the countdown.
        if (_activeOverheadId != id) return;
        _overhead->ShowTimer();
        // With 15 of 60 seconds left, the timer shows a fraction of 0.25.
        _overhead->UpdateTimer(remaining, Clamp01(static_cast<float>(remaining / total)));
    };

    // Shows the point's own reward, not a quest's, because that is what the next cycle lays by
    // itself.
    const auto* ghost = Content::Only<CollectableAssets>().FindTransparentResourcePrefab(point.Reward().ResourceType, point.Tier());
    offer.Ghost = Clone(*ghost, Pose{point.Position()}).GetObject();
    showRemaining(total);
    if (_activeOverheadId == id) _overhead->ScaleAppearTimerTween(Swell, Swell);
    co_await SwellAndSettle(*offer.Ghost, Swell, Swell);

    // Counts frame time in memory only, so a cycle that is stopped and started anew does not
    // resume it. A cooldown of zero skips the loop.
    for (TimeSpan remaining = total; remaining.count() > 0;) {
        showRemaining(remaining);
        remaining -= TimeSpan(Clock::Delta());
        co_await NextFrame();
    }
    offer.Ghost->Destroy();
    if (_activeOverheadId == id) _overhead->HideTimer();
}

void RepeatedCollectablesController::OnClick() {
    // A cleared id finds no offer, and the press is ignored.
    Offer* offer = _offers.Find(_activeOverheadId);
    if (!offer) return;
    offer->AdButtonClicked = true;
    PlayPressFeedback();
}

void RepeatedCollectablesController::ShowModel(const Offer& offer) {
    // Uses the reward that is laid, which a quest may have changed, rather than the point's own.
    _overhead->SetModel(
        {Content::Only<ResourceAssets>().TypeBindings.Get(offer.Reward.ResourceType).OverheadSprite, ToText(offer.Reward.Amount)});
}

void RepeatedCollectablesController::InteractionUpdate() {
    if (!_activeOverheadId.empty() && _overhead->ShouldBeShown())
        _interactionTracker.TrackIfNeeded(_activeOverheadId, CollectRewardedVideoPlacement, CollectRewardedVideoPlacement);
}

void RepeatedCollectablesController::OverheadUpdate() {
    constexpr float Yoffset = 1, HideDistance = 10; // m
    const Offer* nearest = nullptr;
    float least = std::numeric_limits<float>::max();
    for (const auto& [id, offer] : _offers) {
        float distance = Distance(offer.SpawnPoint->Position(), _player->Position());
        // At equal distance the later offer wins. The search has no limit; HideDistance only
        // decides when the overhead hides.
        if (distance > least) continue;
        least = distance;
        nearest = &offer;
    }
    // Leaves the overhead alone while the nearest offer stays the same, so its timer is not hidden
    // in each update.
    if (nearest && nearest->SpawnPoint->Id() == _activeOverheadId) return;

    auto& overheads = UISystem::Get<UIOverheadSystem>();
    if (!nearest) {
        _activeOverheadId.clear();
        return overheads.Hide(*_overhead);
    }
    _activeOverheadId = nearest->SpawnPoint->Id();
    overheads.SetShiftedPivot(*_overhead, nearest->SpawnPoint->GetObject(), WorldUp * Yoffset);
    overheads.ShowWithAutoHide(*_overhead, HideDistance);
    ShowModel(*nearest);
    // Hides what the previous offer may have left. If the new one is cooling down, its
    // TimerRoutine shows the timer again on its next frame.
    _overhead->HideTimer();
}

} // namespace Vantor
