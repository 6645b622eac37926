/*
 * Keeps one overhead over the nearest spawn point that has an offer, and turns a tap on it into a
 * reward after a video. A request for a known point reaches Spawn at once, while one for an
 * unknown point waits in _cachedIds until AddPoint registers it. Updates choose the nearest offer
 * and store it in _nearestId, and the click, the free gift and the tracking work from that id.
 */
#include "economy/world_items/WorldOfferService.h"

#include "online/ads/RewardedVideo.h"
#include "player/combat/PlayerCombatController.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"

namespace Vantor {

void WorldOfferService::OnPlayStarted() {
    SpawnPassed();
    _enabled = true;
}

void WorldOfferService::AddPoint(const std::string& id, Component& point) {
    _points.Add(id, point);
    // Remove tells whether the id was waiting, so a point that nobody asked for yet spawns nothing
    // here.
    if (_cachedIds.Remove(id)) Spawn(id);
}

void WorldOfferService::TrySpawn(const std::string& spawnPointId) {
    if (!_points.Contains(spawnPointId))
        _cachedIds.Add(spawnPointId);
    else if (!IsOffered(spawnPointId))
        Spawn(spawnPointId);
}

void WorldOfferService::OnUpdate() {
    if (!_enabled) return;
    // The choice stands still during a claim or a timed reward, but Update below runs regardless.
    if (!IsClaiming() && !IsActive()) ActivatePopupIfNecessary();
    Update();
    if (!_nearestId.empty() && IsOfferSeen()) _interactionTracker.TrackIfNeeded(_nearestId, _placement, _nearestId);
}

// The overhead

float WorldOfferService::DistanceTo(const Component& point) const {
    return Distance(point.GetObject().Position(), Services::Get<Player>().Position());
}

void WorldOfferService::ActivatePopupIfNecessary() {
    bool isPlayerDead = Services::Get<CharacterUnitService>().IsDead(Services::Get<Player>());
    if (isPlayerDead || Services::Get<PlayerCombatController>().InsideBattleArea || IsPlayerInCar()) return WithdrawOffer();
    const std::string* nearest = nullptr;
    float least = INFINITY;
    for (const auto& [id, point] : _points) {
        // An equal distance passes this test, so of points at 8, 5 and 5 metres the third wins.
        if (!IsOffered(id) || DistanceTo(*point) > least) continue;
        least = DistanceTo(*point);
        nearest = &id;
    }
    if (!nearest) return WithdrawOffer();
    // ShowOffer runs when the nearest offer changes, not on each frame. WithdrawOffer clears the
    // id, so the same point can be shown again after a withdrawal.
    if (*nearest == _nearestId) return;
    _nearestId = *nearest;
    ShowOffer(*_points.Get(_nearestId));
}

void WorldOfferService::ShowOverhead(const Component& point, float height, float maxDistance, bool isFree) {
    _container->SetShiftedPivot(point.GetObject(), WorldUp * height);
    _container->DontCheckInternet(isFree);
    _container->ShowWithAutoHide(maxDistance);
}

void WorldOfferService::WithdrawOffer() {
    _nearestId.clear();
    _container->Hide();
}

// The claim

void WorldOfferService::OnClick() {
    if (_nearestId.empty() || IsClaiming() || !Services::Get<IRewardedVideoService>().IsVideoAvailable()) return;
    // The routine gets its own copy of the id, so the player may walk to another offer during the
    // video and still receive this one.
    _claim = StartRoutine(ClaimRoutine(_nearestId));
}

Routine WorldOfferService::ClaimRoutine(std::string id) {
    if (!co_await WatchRewardedVideo(_placement, id)) co_return;
    _interactionTracker.RemoveTracking(id);
    co_await Give(id);
}

void WorldOfferService::GiveForFree() {
    if (!IsClaiming()) _claim = StartRoutine(Give(_nearestId));
}

} // namespace Vantor
