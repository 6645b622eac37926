/*
 * Switches a wheel between full and simplified physics and measures the ground under it. Init
 * records the authored state of both objects; restoring and suspension travel refer to it, so it
 * must run first.
 */
#include "vehicles/drive/Wheel.h"

#include "core/utility/LayerMasks.h"

namespace Vantor {

void Wheel::Init() {
    _physicsBackup = TransformBackup::Create(*_physicsTransform);
    _visualBackup = TransformBackup::Create(*_visualTransform);
    EnablePhysics();
}

void Wheel::EnablePhysics() {
    RestoreDefaultState();
    _physicsTransform->SetActive(true);
}

void Wheel::DisablePhysics(Object& visualParent) {
    // Comes before the visible wheel is detached, which would otherwise keep the current
    // suspension travel in its world pose.
    _physicsBackup.RestoreTo(*_physicsTransform);
    _visualTransform->SetParent(&visualParent, Keep::World);
    _physicsTransform->SetActive(false);
}

void Wheel::RestoreDefaultState() {
    _physicsBackup.RestoreTo(*_physicsTransform);
    _visualBackup.RestoreTo(*_visualTransform);
}

std::optional<Hit> Wheel::RaycastGround(Vector3 direction, float wheelRadius) const {
    // Starts one radius above the centre. Straight down with radius 0.4, the ray is 1.1 long, and
    // a hit at 0.8 means that the tyre just touches.
    return Physics::CastRay(
        {GetCenterPosition() + WorldUp * wheelRadius, direction}, 2 * wheelRadius + RaycastCheckDistance, LayerMasks::Ground);
}

float Wheel::SuspensionTravel() const { return _physicsTransform->LocalPosition().y - _physicsBackup.LocalPosition.y; }

void Wheel::SetSuspensionTravel(float travel) {
    if (_physicsTransform->IsActiveSelf()) _physicsTransform->SetLocalPosition(_physicsBackup.LocalPosition + WorldUp * travel);
}

} // namespace Vantor
