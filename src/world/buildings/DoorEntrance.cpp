/*
 * Moves all leaves of an entrance between their closed and open poses, at once or with tweens.
 * Both ways of opening end in SetOpened, which hands each leaf to Move and then plays the sound,
 * for animated changes only.
 */
#include "world/buildings/DoorEntrance.h"

#include "platform/content/Content.h"
#include "platform/physics/Collider.h"
#include "platform/tweens/Tween.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void DoorEntrance::SetOpened(bool isOpened, bool isAnimated) {
    // While blocked, the state stays as it was; a repeated state stops here too, so it restarts no
    // tween or sound.
    if (_isBlocked || std::exchange(_isOpened, isOpened) == isOpened) return;
    for (Door& door : _doors) Move(door, isAnimated);
    const SoundData& sound = _isOpened ? _openSound : _closeSound;
    if (isAnimated && sound.Clip) Services::Get<SoundService>().PlayAudioClip(GetObject().Position(), sound);
}

void DoorEntrance::Move(Door& door, bool isAnimated) {
    Object& leaf = *door.DoorObject;
    if (!door.Closed) {
        // The leaf must still stand closed at its first move, because its pose at that moment is
        // the one it returns to.
        door.Closed = leaf.GetPose();
        door.Opened = door.OpenPoint->GetPose();
    }
    leaf.GetDown<Collider>(Inactive::Include).SetEnabled(!_isOpened);
    // A tween still running from the last change would pull against the new pose.
    KillTweens(leaf);
    const Pose& there = _isOpened ? *door.Opened : *door.Closed;
    if (!isAnimated) return leaf.SetPose(there);
    Ease ease = _isOpened ? Ease::Default : Ease::OutBounce;
    MoveTo(leaf, there.Position, _animationTime).With(ease);
    TurnTo(leaf, there.Rotation, _animationTime).With(ease);
}

void Check(const DoorEntrance& entrance, Problems& problems) {
    for (const DoorEntrance::Door& door : entrance._doors)
        if (!door.DoorObject || !door.OpenPoint || !door.DoorObject->FindDown<Collider>(Inactive::Include))
            problems.Add("doors", "each leaf needs an OpenPoint, and a collider");
}

} // namespace Vantor
