/*
 * Finds garages and delivery targets, and works the doors of the garages that are switched on.
 * Switching on notes the id and starts a routine that waits for a scene to bring the garage, then
 * follows the player's distance from the door. The set holds the ids asked for, while
 * _activeDestinationView holds only garages whose routine has found its view; the walk out of a
 * garage needs the latter.
 */
#include "activities/deliveries/TransportDeliveryService.h"

#include "activities/deliveries/DeliveryPoints.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "player/movement/AutoRunState.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Player.h"
#include "world/sound/SoundService.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

void TransportDeliveryService::AddScene(Scene scene) {
    for (auto* view : scene.Components<TransportDeliveryDestinationView>(Inactive::Include))
        if (!view->Id().empty()) _pointsById.Add(view->Id(), view);
}

std::vector<std::string> TransportDeliveryService::GetQuestTransportSpawnPointIds() const {
    return Services::Get<LevelPreprocessConfig>().TransportDeliverySpawnPointIds;
}

Pose TransportDeliveryService::GetDeliveryTargetPlacement(const std::string& businessId) const {
    const auto* targets = Services::Get<LevelPreprocessConfig>().TransportDeliveryBusinessSpots.Find(businessId);
    if (!targets) throw InvalidOperation("Nothing is delivered to " + businessId);
    return targets->front();
}

Object& TransportDeliveryService::GetDeliveryTransform(const std::string& viewId) const { return _pointsById.Get(viewId)->TargetPoint(); }

void TransportDeliveryService::SetActiveDestinationView(const std::string& destinationViewId, bool isActive, float doorOpenDistance) {
    if (isActive) {
        // A repeated request starts no second routine, and a new distance takes effect only after
        // the garage has been switched off and on.
        if (_activatingDestinationViews.Add(destinationViewId)) StartRoutine(DriveDoorRoutine(destinationViewId, doorOpenDistance));
        return;
    }
    // Leaves before StopRoutines, so switching off a garage that was not on does not halt the
    // doors of the others.
    if (!_activatingDestinationViews.Remove(destinationViewId)) return;
    StopRoutines();
    Ref<TransportDeliveryDestinationView> view = _activeDestinationView.ValueOr(destinationViewId);
    // The garage was switched off before its scene arrived, so no door was touched.
    if (!view) return;
    _activeDestinationView.Remove(destinationViewId);
    // Closing has to come before blocking, because this call works only on an unblocked door.
    view->Entrance().SetOpenedAnimatedIfUnblocked(false);
    view->Entrance().SetBlocked(true);
    view->NavMeshObstacle().SetEnabled(true);
}

// Takes the id by value, since the routine outlives the call that passed it.
Routine TransportDeliveryService::DriveDoorRoutine(std::string id, float doorOpenDistance) {
    while (!_pointsById.Contains(id)) co_await NextFrame();
    Ref<TransportDeliveryDestinationView> view = _activeDestinationView[id] = _pointsById.Get(id);
    DoorEntrance& door = view->Entrance();
    door.SetBlocked(false);
    for (bool isOpened = false;; co_await NextFrame()) {
        Vector3 lock = door.LockPoint().Position();
        // Acts only when the player crosses the limit. With a distance of 8 m, a closed door opens
        // at 7.9 m, and at 7 m in the next frame both sides are true and nothing happens. Height
        // is ignored.
        if (isOpened == (Flat(lock - Services::Get<PlayerService>().Player().Position()).Length() < doorOpenDistance)) continue;
        isOpened = !isOpened;
        auto& sounds = Services::Get<SoundService>();
        isOpened ? sounds.PlayDoorOpen(lock) : sounds.PlayDoorClose(lock);
        view->NavMeshObstacle().SetEnabled(!isOpened);
        door.SetOpenedAnimatedIfUnblocked(isOpened);
    }
}

Routine TransportDeliveryService::PlayerGarageExitingRoutine(std::string destinationViewId) {
    constexpr float meshReach = 10, arrived = 0.5f, farthest = 20, longest = 5; // m, m, m, seconds
    auto& service = Services::Get<PlayerService>();
    Player& player = service.Player();
    while (Services::Get<CharacterTransportService>().IsTransitioning(player)) co_await NextFrame();
    Vector3 start = Navigation::Nearest(player.Position(), meshReach).value_or(player.Position());
    service.Teleport(start, player.GetObject().Rotation());

    Ref<TransportDeliveryDestinationView> view = _activeDestinationView.Get(destinationViewId);
    Vector3 outward = view->Entrance().LockPoint().Forward();
    // Keeps only the part of the way that runs along the door's direction, so the player walks
    // straight out. From (0, 0, 0) with outward (0, 0, 1) and an exit at (3, 0, 8), the end is (0,
    // 0, 8).
    Vector3 end = start + Flat(outward * Dot(view->PlayerExitPosition() - start, outward));
    service.ToAutoRunToTarget({nullptr, end, arrived, farthest, {}, {}}, false, longest);
    for (float left = longest; Distance(player.Position(), end) > arrived && left > 0; left -= Clock::Delta()) co_await NextFrame();
    // Also completes the walk for a player who was held up until the time ran out.
    service.Teleport(end, view->PlayerExitRotation());
}

void TransportDeliveryService::MovePlayerOutsideClosedGarage(const std::string& destinationViewId) {
    auto& service = Services::Get<PlayerService>();
    // Searches all known garages, so unlike PlayerGarageExitingRoutine it works on one that is not
    // active.
    Ref<TransportDeliveryDestinationView> view = _pointsById.ValueOr(destinationViewId);
    if (!view || view->Entrance().IsOpened() || !view->IsInsideArea(service.Player().Position())) return;
    const Object& lock = view->Entrance().LockPoint();
    service.Teleport(lock.Position() + lock.Forward(), lock.Rotation());
}

} // namespace Vantor
