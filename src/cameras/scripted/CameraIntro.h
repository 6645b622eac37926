#pragma once

#include "cameras/rig/CameraConfig.h"
#include "platform/scene/Object.h"
#include "platform/time/Ease.h"
#include "platform/time/Routine.h"

#include <functional>

namespace Vantor {

struct DamageContext;

// Flies the camera away from its follower and back. Looks may be chained; one return ends them all. Routines do nothing until their caller
// starts or awaits them.
class CameraIntro final : public Owner {
public:
    CameraIntro(Object& camera, const CameraIntroConfig& config);

    bool Finished() const { return _finished; } // no look holds the camera

    Routine LookGranularRoutine(Pose pose, float duration, Ease ease);
    Routine LookGranularRoutine(Pose pose); // takes the config's TimeIn
    Routine LookGranularRoutine(const Object& target); // to the target's pose at the time of the call
    Routine LookGranularRoutine(const Object& target, float timeIn);
    Routine LookGranularWithJumpRoutine(Pose pose, float height, float time); // in an arc; not used in this city
    void LookGranularInstant(const Pose& pose);
    // Not used in this city.
    void LookGranular(const Object& target, Function<void()> onFlyIn, Function<void()> onEnd, float timeInReducement);

    Routine ReturnFromGranularRoutine(); // to where it was before the first look
    Routine ReturnFromGranularRoutine(float duration, Ease ease);
    Routine ReturnFromGranularRoutine(Pose pose, float duration, Ease ease);

    void ReturnFromGranularInstant() { Finish(); }

    Routine RotateAbout(Vector3 pivotPosition, float angleToRotate, float time, Ease ease); // the shorter way
    void StartRotation(Vector3 pivot, float anglePerSec); // until StopRotation; not used in this city

    void StopRotation() { _rotation.Stop(); }

    Routine SmoothLookAtTargetRoutine(Ref<Object> target, float time); // turns to where the target is now; not used in this city
    Routine StartFollowTargetRoutine(Ref<Object> target); // stays in place and keeps turning towards the target; not used in this city

    void StopFollowTarget() { _finished = true; }

private:
    void Begin();
    void Finish();
    void FlyTo(const Pose& pose, float duration, Ease ease);
    Routine TimedLookRoutine(Pose pose, Function<void()> onFlyIn, Function<void()> onEnd, float timeInReducement);
    void Orbit(Vector3 pivot, float distance, float yaw);

    const CameraIntroConfig& _config;
    Ref<Object> _camera; // the moved root; at rest it has no offset from its parent
    Pose _initialPose;
    RoutineHandle _rotation;
    int _flight = 0; // counts looks and returns, so that an older one cannot end a newer one
    bool _finished = true;
};

} // namespace Vantor
