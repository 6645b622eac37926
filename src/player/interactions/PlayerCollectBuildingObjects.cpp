/*
 * Looks for objects near the player in the entered building and starts a routine that wobbles
 * them, runs a hack and then picks them up or lets them settle. Update and the routine share
 * _currentPickupObjects; Update refills it only while no routine is running, so the routine can
 * keep a reference to it across frames.
 */
#include "player/interactions/PlayerCollectBuildingObjects.h"

#include "cameras/buildings/CharacterEnteredBuildingTracker.h"
#include "construction/heists/BuildingObjectsService.h"
#include "platform/base/Random.h"
#include "platform/tweens/Tween.h"

namespace Vantor {

void PlayerCollectBuildingObjects::Update() {
    const Building* building = _enteredBuildingTracker.EnteredBuilding();
    if (!building || _pickUpRoutine.IsRunning() || !_hackingPresenter->IsRunRelevant()) return;
    _buildingObjectsService->GetNearObjects(*building, _player, _currentPickupObjects);
    if (!_currentPickupObjects.empty()) _pickUpRoutine = StartRoutine(PickUpRoutine());
}

// Objects rest unturned on their spawn points.
void PlayerCollectBuildingObjects::Wobble(Object& object) const {
    Vector3 angles(0, 0, _buildingObjectsService->GetRotateAngle(object) * (GameRandom().Below(2) == 0 ? 1.f : -1.f));
    KillTweens(object);
    // A quick turn to one side comes first, then an endless swing between that angle and its
    // opposite. The random sign and delay keep the objects out of step.
    TurnLocalTo(object, angles, 0.07f).Delayed(GameRandom().Between(0, 0.1f)).With(Ease::OutSine).OnComplete(object, [&object, angles] {
        TurnLocalTo(object, -angles, 0.15f).With(Ease::InOutSine).Looped(-1, Loop::BackAndForth);
    });
}

Routine PlayerCollectBuildingObjects::PickUpRoutine() {
    const auto& objects = _currentPickupObjects;
    auto isCleared = [&objects] { return Contains(objects, nullptr); }; // the house takes all its objects away when it closes
    if (isCleared()) co_return;
    for (const Ref<Object>& object : objects) Wobble(*object);
    _buildingObjectsService->HideObjectsHands(objects);
    Ref<Object> nearest =
        std::ranges::min(objects, {}, [&](const Ref<Object>& object) { return Distance(object->Position(), _player.Position()); });
    _hackingPresenter->Run(_buildingObjectsService->GetPickupDuration(objects), nearest->Position(), Make<DefaultHackingHandler>());
    while (_hackingPresenter->IsRunning()) co_await NextFrame();
    // The house may have closed during the wait, so this check has to come before the objects are
    // used again.
    if (isCleared()) co_return;

    if (_hackingPresenter->Status() == PlayerHackingStatus::Completed) {
        _buildingObjectsService->PickupObjects(objects);
        // The routine still counts as running during this pause, which holds back the next pickup.
        co_await Seconds(0.2f);
        co_return;
    }
    // The hack failed or was stopped. The swing loops forever, so it must be killed before the
    // object can turn back to rest.
    for (const Ref<Object>& object : objects) {
        KillTweens(*object);
        TurnLocalTo(*object, {}, 0.3f);
    }
    _buildingObjectsService->ShowObjectHands(objects);
}

} // namespace Vantor
