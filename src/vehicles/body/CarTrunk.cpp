/*
 * Swings the cargo doors together, with one sound for each change of state. Init sets the shut
 * pose directly and in silence.
 */
#include "vehicles/body/CarTrunk.h"

#include "platform/tweens/Tween.h"
#include "world/sound/SoundService.h"

#include <utility>

namespace Vantor {

void CarTrunk::Init() {
    _isOpened = false;
    for (const Door& door : _doors) {
        if (!door.Transform) continue;
        // A swing still running would turn the door away again after the pose is set.
        KillTweens(*door.Transform);
        door.Transform->SetLocalRotation(FromEuler({0, door.CloseAngle, 0}));
    }
}

void CarTrunk::SetOpened(bool isOpened) {
    constexpr float swingTime = 0.6f;
    // Stores the new state while comparing the old one, so a repeated call does nothing.
    if (std::exchange(_isOpened, isOpened) == isOpened) return;
    for (const Door& door : _doors) {
        if (door.Transform)
            TurnLocalTo(*door.Transform, {0, isOpened ? door.OpenAngle : door.CloseAngle, 0}, swingTime).With(Ease::OutBounce);
    }
    auto& sounds = Services::Get<SoundService>();
    Vector3 place = GetObject().Position();
    isOpened ? sounds.PlayOpenCarDoor(place) : sounds.PlayCloseCarDoor(place);
}

} // namespace Vantor
