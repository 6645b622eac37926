/*
 * Goes through the doors of all registered buildings and then the added ones, and asks each to be
 * open or shut according to the character's distance.
 */
#include "cameras/buildings/DoorEntranceOpener.h"

#include "cameras/buildings/BuildingService.h"
#include "transport/seats/CharacterTransportService.h"

namespace Vantor {

void DoorEntranceOpener::Update() {
    for (const Ref<Building>& building : Services::Get<BuildingService>().Buildings())
        for (const Ref<DoorEntrance>& entrance : building->Entrances()) Update(*entrance);
    for (const Ref<DoorEntrance>& entrance : _entrances) Update(*entrance);
}

void DoorEntranceOpener::Update(DoorEntrance& entrance) const {
    // An entrance without a door center has no point to measure from.
    if (!entrance.DoorCenter() || _controlDisabledEntrances.Contains(entrance)) return;
    Vector3 way = entrance.DoorCenter()->Position() - _character.Position();
    // Not for a vehicle, which would get stuck in the doorway and shut the player in.
    bool isOnFoot = !IsPlayerInCar();
    // Both sides are squared, which saves a root: a reach of 3 m is compared as 9. In a car the
    // request is always to close.
    entrance.SetOpenedAnimatedIfUnblocked(isOnFoot && Dot(way, way) <= entrance.SqrActivationDistance());
}

// Only the list changes here; the door keeps its state until the next update after it is enabled
// again.
void DoorEntranceOpener::SetEntranceControlEnabled(DoorEntrance& entrance, bool isEnabled) {
    if (isEnabled)
        _controlDisabledEntrances.Remove(entrance);
    else
        _controlDisabledEntrances.Add(entrance);
}

} // namespace Vantor
