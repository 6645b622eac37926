/*
 * Moves an item towards a target by blending from its starting pose to a goal that is worked out
 * anew each frame, so a moving target is followed. Both overloads hand a Fly routine to Start,
 * which detaches the item first; the landing makes it a child of the target.
 */
#include "player/farming/ItemFlyToTargetAnimation.h"

#include "platform/time/Clock.h"

namespace Vantor {

void ItemFlyToTargetAnimation::AnimateFlyToTarget(Object& item, Object& target, float time, Vector3 posOffset) {
    Start(item, target, Fly(item, target, time, {posOffset}, std::nullopt));
}

void ItemFlyToTargetAnimation::AnimateFlyToTarget(Object& item, Object& target, float time, const TransformVectors& offsetTransform) {
    Start(item, target, Fly(item, target, time, {offsetTransform.Position, FromEuler(offsetTransform.Rotation)}, offsetTransform.Scale));
}

void ItemFlyToTargetAnimation::Start(Object& item, Object& target, Routine flight) {
    _isCompleted = false;
    _target = target;
    item.SetParent(nullptr, Keep::World);
    _flight = StartRoutine(std::move(flight));
}

// The item stays where it is, without a parent.
void ItemFlyToTargetAnimation::StopAnimation() {
    if (_flight) _flight->Stop();
    _flight.reset();
    _target = nullptr;
    _isCompleted = false;
}

// A flight that changes the scale eases its rotation and scale in, by the square of its progress.
Routine ItemFlyToTargetAnimation::Fly(Ref<Object> item, Ref<Object> target, float time, Pose offset, std::optional<Vector3> scale) {
    Pose start = item->GetPose();
    Vector3 startScale = item->LocalScale();
    for (float remaining = time; remaining > 0; remaining -= Clock::Delta()) {
        // Halfway through, progress is 0.5, while late is 0.25 if a scale is given.
        float progress = Clamp01((time - remaining) / time), late = scale ? progress * progress : progress;
        item->SetPose({Lerp(start.Position, target->PointToWorld(offset.Position), progress),
            Slerp(start.Rotation, target->Rotation() * offset.Rotation, late)});
        if (scale) item->SetLocalScale(Lerp(startScale, *scale, late));
        co_await NextFrame();
        // Either object may be destroyed during the wait, so both are checked before they are used
        // again.
        if (!item || !target) co_return;
    }
    // The loop ends before drawing a progress of 1, so the exact pose is set here, before
    // attaching with the world pose kept.
    item->SetPose({target->PointToWorld(offset.Position), target->Rotation() * offset.Rotation});
    if (scale) item->SetLocalScale(*scale);
    item->SetParent(target.Get(), Keep::World);
    _isCompleted = true;
}

} // namespace Vantor
