/*
 * Plays a delivery as a chain of tweens and timed waits: the van drives in, the doors open and
 * crates fly out one by one. The departure is a routine of its own, so BringResources ends while
 * the van is still there, and the next call may have to cut that departure short.
 */
#include "construction/orders/StashView.h"

#include "platform/tweens/Tween.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void StashView::Init() {
    _van->SetActive(false);
    _cube->SetActive(false);
}

Routine StashView::BringResources(int amount) {
    // A departure still under way would otherwise hide the van in the middle of the new delivery,
    // and its tween would pull against the new drive.
    _leaving.Stop();
    KillTweens(*_van);
    _van->SetActive(true);
    _van->SetPose(_vanAppearPivot->GetPose());
    _vanLeftDoor->SetLocalRotation(AngleAxis(_vanLeftDoorInitialAngle, WorldUp));
    _vanRightDoor->SetLocalRotation(AngleAxis(_vanRightDoorInitialAngle, WorldUp));
    MoveTo(*_van, _vanFinishPivot->Position(), 0.95f).With(Ease::InQuad);
    // Shorter than the drive of 0.95 s, so the doors begin to open just before the van stops.
    co_await Seconds(0.8f);
    TurnDoors(_vanLeftDoorEndAngle, _vanRightDoorEndAngle);
    Services::Get<SoundService>().PlayOpenCarDoor(_van->Position());
    co_await Seconds(0.7f);
    for (int i = 0; i < amount; ++i) {
        ThrowCrate();
        co_await Seconds(0.1f);
    }
    // Together with the last 0.1 s of the loop, this ends about 0.5 s after the last throw,
    // shortly before that crate's flight of 0.6 s is over.
    co_await Seconds(0.4f);
    _leaving = StartRoutine(LeaveRoutine());
}

void StashView::TurnDoors(float left, float right) {
    TurnLocalTo(*_vanLeftDoor, WorldUp * left, 0.5f).With(Ease::OutBounce);
    TurnLocalTo(*_vanRightDoor, WorldUp * right, 0.5f).With(Ease::OutBounce);
}

void StashView::ThrowCrate() {
    Object& crate = Clone(*_cube, _flightStart->GetPose(), &GetObject());
    crate.SetActive(true);
    Vector3 end = _flightEnd->Position();
    MoveTo(crate, end, 0.6f, Axes(AxisX | AxisZ)).With(Ease::OutQuad).OnComplete(crate, [&crate, end] {
        Services::Get<SoundService>().PlayItemPutAlternative(end);
        crate.Destroy(0.01f);
    });
    // The height has its own two tweens, 0.3 s up to one unit above the end and 0.3 s down, which
    // together last as long as the level flight and make an arc.
    MoveTo(crate, end + WorldUp, 0.3f, AxisY);
    MoveTo(crate, end, 0.3f, AxisY).Delayed(0.3f);
}

Routine StashView::LeaveRoutine() {
    co_await Seconds(1);
    TurnDoors(_vanLeftDoorInitialAngle, _vanRightDoorInitialAngle);
    Services::Get<SoundService>().PlayCloseCarDoor(_van->Position());
    co_await Seconds(0.1f);
    MoveTo(*_van, _vanAppearPivot->Position(), 0.9f).With(Ease::OutQuad);
    // The van is hidden before its drive of 0.9 s ends, while it is still moving.
    co_await Seconds(0.7f);
    _van->SetActive(false);
}

} // namespace Vantor
