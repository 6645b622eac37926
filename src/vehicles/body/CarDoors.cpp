/*
 * Swings a car's door leaves with tweens and plays their sounds. The animated calls skip a leaf
 * that is missing or torn off, while the immediate close also resets a detached one. Both ways of
 * closing first kill the tweens on the leaf, so that an opening swing cannot work against them.
 */
#include "vehicles/body/CarDoors.h"

#include "platform/tweens/Tween.h"
#include "world/sound/SoundService.h"

#include <cmath>
#include <utility>

namespace Vantor {

void CarDoor::OpenDoorAnimation(float openTime, const Curve& curve) const {
    if (!Exists()) return;
    Services::Get<SoundService>().PlayOpenCarDoor(Door->Position());
    TurnLocalTo(*Door, {0, Reversed ? -OpenAngle : OpenAngle, 0}, openTime).With(curve);
}

void CarDoor::CloseDoorAnimation(float closeTime, const Curve& curve) const {
    if (!Exists()) return;
    constexpr float shutAngle = 0.5f; // degrees
    Object& leaf = *Door;
    KillTweens(leaf);
    // Called on each tween update, but hasSlammed lets the sound through once, when the leaf first
    // comes within 0.5 degrees of shut. A curve that bounces there stays silent afterwards.
    auto slamOnce = [&leaf, hasSlammed = false]() mutable {
        bool isShut = std::abs(ShorterTurn(0, ToEuler(leaf.LocalRotation()).y)) < shutAngle;
        if (isShut && !std::exchange(hasSlammed, true)) Services::Get<SoundService>().PlayCloseCarDoor(leaf.Position());
    };
    TurnLocalTo(leaf, {}, closeTime).With(curve).OnUpdate(leaf, slamOnce).OnComplete(leaf, [&leaf] { leaf.SetLocalRotation({}); });
}

void CarDoor::CloseDoorAnimation(float closeTime) const {
    static const Curve linear{{{0, 0, 1, 1}, {1, 1, 1, 1}}};
    CloseDoorAnimation(closeTime, linear);
}

void CarDoor::CloseImmediately() const {
    if (!Door) return;
    KillTweens(*Door);
    Door->SetLocalRotation({});
}

CarDoor* CarDoors::FindDoorByEnterPoint(const Object& enterPoint) {
    return FindBy(_doors, &enterPoint, [](const CarDoor& door) { return door.EnterPoint.Get(); });
}

void CarDoors::CloseAllImmediately() {
    for (const CarDoor& door : _doors) door.CloseImmediately();
}

} // namespace Vantor
