/*
 * Places one navigation marker at a fixed position and measures arrival there. Each Start method
 * has the navigation service create its own sort of pointer and hands it to Mark, which takes down
 * the old one and adds the new one as a target. The reach tests use only the stored position and
 * rotation, so they work with or without a marker.
 */
#include "activities/travel/GoToPointCore.h"

#include "core/geometry/IPoint.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/NavigationService.h"
#include "vehicles/body/Car.h"
#include "world/sound/SoundService.h"

namespace Vantor {

GoToPointCore::GoToPointCore(NavigationLayer layer, NavigationType type, const IPoint& point)
    : GoToPointCore(std::move(layer), type, point.Position(), point.Rotation()) {}

void GoToPointCore::StartAreaWalk() {
    Mark(_navigationService->InstantiateWalkAreaPointer(_navigationLayer, _navigationType, _worldPosition), true);
}

void GoToPointCore::StartObjectWalk() {
    Mark(_navigationService->InstantiateObjectPointer(_navigationLayer, _navigationType, _worldPosition), true);
}

void GoToPointCore::StartDrive() {
    Mark(_navigationService->InstantiateTransportAreaPointer(_navigationLayer, _navigationType, _worldPosition, _worldRotation), true);
}

void GoToPointCore::StartRace() {
    Mark(_navigationService->InstantiateTransportRacePointer(_navigationLayer, _navigationType, _worldPosition, _worldRotation), false);
}

void GoToPointCore::Mark(NavigationPointerView& pointer, bool showArrow) {
    Stop();
    _pointerView = pointer;
    _navigationService->AddTarget(
        _navigationLayer, pointer.GetObject(), _navigationType, NavigationPointConfig::CreateVisible(true), false, showArrow);
}

// Needs a marker: _pointerView is null before the first Start call and after Stop.
Routine GoToPointCore::SetPointerActive(bool value) { return value ? _pointerView->ShowRoutine() : _pointerView->HideRoutine(); }

bool GoToPointCore::IsPointReached(const Object& transform) const {
    constexpr float reachDistance = 2; // m
    return Distance(transform.Position(), _worldPosition) <= reachDistance;
}

bool GoToPointCore::IsPointReached(const Car& car) const { return IsGatePassed(car.GetPosition(), car.GetPosition()); }

bool GoToPointCore::IsGatePassed(Vector3 from, Vector3 to) const {
    constexpr Vector3 halfSize{7, 7, 0.5f}; // m
    // Only the yaw is undone, so the gate stands upright even if the rotation has pitch or roll.
    Quaternion toGate = FromEuler({0, -ToEuler(_worldRotation).y, 0});
    Vector3 before = toGate * (from - _worldPosition), local = toGate * (to - _worldPosition);
    // A long move can jump over the 1 m deep gate, so a change of sign in z tests the crossing
    // point instead: from z 3 to z -1 that is 3/4 of the way.
    if (before.z * local.z < 0) local = Lerp(before, local, before.z / (before.z - local.z)); // where the move crosses the gate's plane
    return std::abs(local.x) <= halfSize.x && std::abs(local.y) <= halfSize.y && std::abs(local.z) <= halfSize.z;
}

void GoToPointCore::Stop() {
    // The member is cleared first, so a second Stop does nothing. The target is removed while the
    // pointer still exists, because it is found by the pointer's object.
    Ref<NavigationPointerView> pointer = std::exchange(_pointerView, nullptr);
    if (!pointer) return;
    _navigationService->RemoveTarget(_navigationLayer, pointer->GetObject());
    _navigationService->HideAndDestroyPointer(*pointer);
}

void GoToPointCore::Complete() {
    Stop();
    Services::Get<SoundService>().PlayPointReach();
}

} // namespace Vantor
