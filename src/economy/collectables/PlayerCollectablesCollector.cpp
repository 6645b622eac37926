/*
 * Moves items toward or away from the player in coroutines that advance by frame or physics step
 * and test the lease again after waiting. The free and static waits end by putting the item into
 * _attractionEligibleItems; whoever runs the flight has to take it out with
 * RemoveAttractionEligibleMark before the item is released.
 */
#include "economy/collectables/PlayerCollectablesCollector.h"

#include "economy/collectables/CollectableItem.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Player.h"

namespace Vantor {

Vector3 PlayerCollectablesCollector::GetAttractionPosition() const { return _playerService->Player().Position(); }

bool PlayerCollectablesCollector::CloseToCollect(const CollectableItem& item) const {
    // Height counts here: an item 1 m above this position is not close, though it can be within
    // its attraction range.
    return Distance(item.Position(), GetAttractionPosition()) < CollectionDistance;
}

bool PlayerCollectablesCollector::CloseToCollectByItemDistance(const CollectableItem& item) const {
    return Flat(item.Position() - GetAttractionPosition()).Length() < item.AttractionRange();
}

bool PlayerCollectablesCollector::CanSeePlayer(const CollectableItem& item) const {
    // Never true in a car, so there an item's wait can end only by distance or time.
    return item.CanStartAttractionFrom(GetAttractionPosition()) && !IsPlayerInCar();
}

void PlayerCollectablesCollector::SetAttractionEligible(CollectableItem& item) { _attractionEligibleItems.Add(item); }

bool PlayerCollectablesCollector::RemoveAttractionEligibleMark(const CollectableItem& item) {
    return _attractionEligibleItems.Remove(item);
}

Routine PlayerCollectablesCollector::StaticFlightRoutine(Lease<CollectableItem> item) {
    // Waits a frame before the first test, so even an item next to the player is not taken at
    // once.
    do {
        co_await NextFrame();
        if (!item) co_return;
    } while (!CloseToCollectByItemDistance(*item) && !CanSeePlayer(*item));
    SetAttractionEligible(*item);
}

Routine PlayerCollectablesCollector::FreeFlightRoutine(Lease<CollectableItem> item, float maxDuration) {
    // With maxDuration 1 the loop runs for 1 second and then on until CanSuckResources is true;
    // only the breaks end it sooner.
    for (float time = 0; time < maxDuration || !_playerService->CanSuckResources();) {
        co_await NextFrame();
        if (!item) co_return;
        // An item thrown out right at the player first flies for half its delay: with a delay of
        // 0.4, closeness counts after 0.2 seconds.
        if (time > item->AttractionDelay() * 0.5f && CloseToCollect(*item)) break;
        time += Clock::Delta();
        if (time > MotionStopDelay) item->StopPhysicsMotion();
        if (CanSeePlayer(*item)) break;
    }
    SetAttractionEligible(*item);
}

Routine PlayerCollectablesCollector::SimpleFreeFlight(Lease<CollectableItem> item, float maxDuration) {
    for (float time = 0; time < maxDuration || !_playerService->CanSuckResources(); time += Clock::Delta()) {
        co_await NextFrame();
        if (!item) co_return;
        if (CloseToCollectByItemDistance(*item) || CanSeePlayer(*item)) break;
    }
    SetAttractionEligible(*item);
}

Routine PlayerCollectablesCollector::AttractRoutine(Lease<CollectableItem> item, float delay) {
    if (item) item->PrepareAttraction();
    if (delay > 0) co_await Seconds(delay);
    // Tested again, as the item may have been released during the delay.
    if (item) item->DisableGravity();
    while (true) {
        // Moves in physics steps to match FixedStep below. The target is read anew in each step,
        // so the item follows a moving player, and there is no time limit.
        co_await PhysicsStep();
        if (!item || CloseToCollect(*item)) co_return;
        item->UpdateAttraction(GetAttractionPosition(), Clock::FixedStep());
    }
}

Routine PlayerCollectablesCollector::DropRoutine(Vector3 flyInDirection, Lease<CollectableItem> item) {
    item->GetObject().SetPosition(GetAttractionPosition());
    // The item must be alive on entry. It leaves with 1.8 upward and 3 away from where it is
    // heading, without gravity for the first half second, because AttractRoutine switched that
    // off.
    item->SetStartPhysics((WorldUp * 0.6f - flyInDirection) * 3, WorldUp * 3);
    co_await Seconds(0.5f);
    if (item) item->EnableGravity();
    co_await Seconds(3);
}

} // namespace Vantor
