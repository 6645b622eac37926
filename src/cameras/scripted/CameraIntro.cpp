/*
 * Moves the camera root away from its parent, by tweens or frame by frame, and puts it back to
 * rest. Begin opens a look and Finish closes it, stopping the tweens and clearing the offset. Both
 * share _finished, which also decides whether hits still hurt the player. Each look and each
 * flight back raises _flight, so that code waiting on an older number can tell that it has been
 * overtaken.
 */
#include "cameras/scripted/CameraIntro.h"

#include "core/utility/TransformExtensions.h"
#include "platform/time/Clock.h"
#include "platform/tweens/Tween.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"

namespace Vantor {

CameraIntro::CameraIntro(Object& camera, const CameraIntroConfig& config) : _config(config), _camera(camera) {
    Services::Get<CharacterUnitService>().HitIsComing.Subscribe(*this, [this](DamageContext& hit) {
        // The player is off screen and cannot react.
        if (!_finished && hit.Receiver && hit.Receiver.Get() == Services::TryGet<Player>()) hit.Damage = 0;
    });
}

// The pose is remembered only if no look is running. After a look at A and then one at B, both
// begun from S, the return therefore flies to S and not to A.
void CameraIntro::Begin() {
    ++_flight;
    if (_finished) _initialPose = _camera->GetPose();
    _finished = false;
}

void CameraIntro::Finish() {
    // The tweens have to stop first, or they would move the camera away again after the reset.
    KillTweens(*_camera);
    ResetPosition(*_camera);
    ResetRotation(*_camera);
    _finished = true;
}

void CameraIntro::FlyTo(const Pose& pose, float duration, Ease ease) {
    KillTweens(*_camera); // an earlier flight would pull it back
    MoveTo(*_camera, pose.Position, duration).With(ease);
    TurnTo(*_camera, pose.Rotation, duration).With(ease);
}

// Looks

Routine CameraIntro::LookGranularRoutine(Pose pose, float duration, Ease ease) {
    Begin();
    FlyTo(pose, duration, ease);
    // The tweens run by themselves; this wait only holds the caller for as long as they take.
    co_await Seconds(duration);
}

Routine CameraIntro::LookGranularRoutine(Pose pose) { return LookGranularRoutine(pose, _config.TimeIn, Ease::InOutQuad); }

Routine CameraIntro::LookGranularRoutine(const Object& target) { return LookGranularRoutine(target.GetPose()); }

Routine CameraIntro::LookGranularRoutine(const Object& target, float timeIn) {
    return LookGranularRoutine(target.GetPose(), timeIn, Ease::InOutQuad);
}

Routine CameraIntro::LookGranularWithJumpRoutine(Pose pose, float height, float time) {
    Begin();
    KillTweens(*_camera);
    // The middle of the arc lies the given height above the mean of both ends: from height 2 to
    // height 6 with 10 added, it is at 14.
    Vector3 start = _camera->Position(), top = (start + pose.Position) / 2 + WorldUp * height;
    MoveAlong(*_camera, std::array{start, top, pose.Position}, time).With(Ease::InOutQuad);
    TurnTo(*_camera, pose.Rotation, time).With(Ease::InOutQuad);
    co_await Seconds(time);
}

void CameraIntro::LookGranularInstant(const Pose& pose) {
    Begin();
    KillTweens(*_camera);
    _camera->SetPose(pose);
}

void CameraIntro::LookGranular(const Object& target, Function<void()> onFlyIn, Function<void()> onEnd, float timeInReducement) {
    StartRoutine(TimedLookRoutine(target.GetPose(), std::move(onFlyIn), std::move(onEnd), timeInReducement));
}

Routine CameraIntro::TimedLookRoutine(Pose pose, Function<void()> onFlyIn, Function<void()> onEnd, float timeInReducement) {
    Begin();
    // The number that Begin has just given to this look. If it is outdated after the waits, the
    // return is left to whatever came later, but onEnd is still called.
    int flight = _flight;
    FlyTo(pose, _config.TimeIn, Ease::InOutExpo);
    // Calls onFlyIn before the arrival: with TimeIn 2 and a reducement of 0.5 it comes after 1.5
    // seconds. The next wait adds the 0.5 again, so the time of the return does not shift.
    co_await Seconds(_config.TimeIn - timeInReducement);
    if (onFlyIn) onFlyIn();
    co_await Seconds(timeInReducement + _config.TimeHold + _config.TimeOut);
    if (flight == _flight) co_await ReturnFromGranularRoutine();
    if (onEnd) onEnd();
}

// Returns

Routine CameraIntro::ReturnFromGranularRoutine() { return ReturnFromGranularRoutine(_config.TimeFly, Ease::InOutExpo); }

Routine CameraIntro::ReturnFromGranularRoutine(float duration, Ease ease) {
    co_await ReturnFromGranularRoutine(_initialPose, duration, ease);
}

// The return ends by itself, also when the caller is stopped meanwhile. Or the player could no longer be hurt.
Routine CameraIntro::ReturnFromGranularRoutine(Pose pose, float duration, Ease ease) {
    FlyTo(pose, duration, ease);
    // The capture raises _flight as the return starts, so a timed look that is still waiting finds
    // its number outdated and does not start a second return.
    co_await StartRoutine([this, duration, flight = ++_flight]() -> Routine {
        co_await Seconds(duration);
        if (flight == _flight) Finish(); // else a later look or return has taken over
    });
}

// Orbiting

Routine CameraIntro::RotateAbout(Vector3 pivotPosition, float angleToRotate, float time, Ease ease) {
    // Distance and yaw are measured once and each frame is computed from them, so rounding errors
    // do not add up over the turn.
    float distance = Distance(_camera->Position(), pivotPosition), start = ToEuler(_camera->Rotation()).y;
    // An angle of 270 becomes a turn of -90.
    float turn = ShorterTurn(0, angleToRotate);
    for (float passed = 0; passed < time; co_await NextFrame()) {
        passed += Clock::Delta();
        Orbit(pivotPosition, distance, start + turn * Eased(ease, Clamp01(passed / time)));
    }
}

void CameraIntro::StartRotation(Vector3 pivot, float anglePerSec) {
    // Two rotations at once would both write the pose.
    StopRotation();
    _rotation = StartRoutine([this, pivot, anglePerSec]() -> Routine {
        for (float distance = Distance(_camera->Position(), pivot);; co_await NextFrame())
            Orbit(pivot, distance, ToEuler(_camera->Rotation()).y + Clock::Delta() * anglePerSec);
    });
}

// Keeps pitch and roll and steps back from the pivot along the new view axis, so the pivot is
// always in the middle of the picture. A camera that did not face it before jumps there on the
// first step.
void CameraIntro::Orbit(Vector3 pivot, float distance, float yaw) {
    Vector3 angles = ToEuler(_camera->Rotation());
    Quaternion rotation = FromEuler({angles.x, yaw, angles.z});
    _camera->SetPose({pivot - rotation * Vector3(0, 0, distance), rotation});
}

Routine CameraIntro::SmoothLookAtTargetRoutine(Ref<Object> target, float time) {
    Begin();
    Quaternion there = LookRotation(target->Position() - _camera->Position());
    for (float remaining = time; remaining > 0; remaining -= Clock::Delta()) {
        // Halves the remaining angle each frame: 80 degrees become 40, 20, then 10. The speed thus
        // depends on the frame rate, while the time only limits how long this goes on.
        _camera->SetRotation(Blend(_camera->Rotation(), there, 0.5f));
        co_await NextFrame();
    }
    // Puts the camera back to rest at once, without a flight.
    Finish();
}

Routine CameraIntro::StartFollowTargetRoutine(Ref<Object> target) {
    constexpr float share = 0.1f; // each frame
    Begin();
    // StopFollowTarget only sets the flag. The loop notices it at its next check, and the Finish
    // below then resets the camera.
    for (; !_finished && target; co_await NextFrame()) {
        Quaternion there = LookRotation(target->Position() - _camera->Position());
        _camera->SetRotation(Blend(_camera->Rotation(), there, share));
    }
    Finish();
}

} // namespace Vantor
