/*
 * Clones the pointer prefab that a guidance type's look names for each kind of destination, and
 * runs the pointers' entry and exit routines. Most of the creating methods go through Show, which
 * starts the entry at once. A pointer for an object can also follow it through a position
 * constraint, which is taken off again before the pointer is hidden for good.
 */
#include "navigation/guidance/NavigationPointersService.h"

#include "navigation/guidance/NavigationAssets.h"
#include "platform/content/Content.h"
#include "platform/scene/PositionConstraint.h"

namespace Vantor {

// Throws when the type has no look, so the callers use the result without a test.
static const NavigationVisualData& PointerLook(NavigationType type) { return Content::Only<NavigationAssets>().GetVisualData(type); }

// The service hosts the routine, so a pointer made in a hidden layer is there when the layer shows.
NavigationPointerView& NavigationPointersService::Show(const NavigationPointerView& prefab, const Pose& pose, Object& parent) {
    NavigationPointerView& view = Clone(prefab, pose, &parent);
    StartRoutine(view.ShowRoutine());
    return view;
}

NavigationPointerView& NavigationPointersService::InstantiateWalkAreaPointer(NavigationType type, Vector3 position, Object& parent) {
    return Clone(*PointerLook(type).WalkAreaPointerViewPrefab, Pose{position}, &parent);
}

NavigationPointerView& NavigationPointersService::InstantiateBigAreaPointer(NavigationType type, Vector3 position, Object& parent) {
    return Show(*PointerLook(type).BigAreaPointerViewPrefab, {position}, parent);
}

NavigationPointerView& NavigationPointersService::InstantiateTransportAreaPointer(
    NavigationType type, Vector3 position, Quaternion rotation, Object& parent) {
    return Show(*PointerLook(type).TransportAreaPointerViewPrefab, {position, rotation}, parent);
}

NavigationPointerView& NavigationPointersService::InstantiateTransportRacePointer(
    NavigationType type, Vector3 position, Quaternion rotation, Object& parent) {
    return Show(*PointerLook(type).TransportRacePointerViewPrefab, {position, rotation}, parent);
}

NavigationPointerView& NavigationPointersService::InstantiateCargoAreaPointer(
    NavigationType type, Vector3 position, Quaternion rotation, Object& parent) {
    return Show(*PointerLook(type).CargoAreaPointerViewPrefab, {position, rotation}, parent);
}

NavigationPointerView& NavigationPointersService::InstantiateObjectPointer(NavigationType type, Vector3 position, Object& parent) {
    return Show(*PointerLook(type).ObjectPointerViewPrefab, {position}, parent);
}

NavigationPointerView& NavigationPointersService::InstantiateObjectPointer(
    NavigationType type, Object& constrainingParent, Object& parent, float yOffset) {
    // The clone starts at the target's own position; the constraint added next ties it to the
    // target and supplies the height.
    NavigationPointerView& view = InstantiateObjectPointer(type, constrainingParent.Position(), parent);
    auto& constraint = view.GetObject().Add<PositionConstraint>();
    constraint.Source = constrainingParent;
    constraint.Offset = WorldUp * yOffset;
    return view;
}

void NavigationPointersService::SetAndShowObjectPointer(NavigationPointerView& view, const Object& pointerTarget, Object& parent) {
    view.GetObject().SetPosition(pointerTarget.Position());
    // The position is set first and kept in world space, so the new parent does not move the
    // pointer off its target.
    view.GetObject().SetParent(&parent, Keep::World);
    StartRoutine(view.ShowRoutine());
}

void NavigationPointersService::HideAndDestroyPointer(NavigationPointerView& view) {
    // Without its constraint the pointer no longer follows the target while the exit effect plays.
    if (auto* constraint = view.GetObject().Find<PositionConstraint>()) constraint->Remove();
    // The view may be destroyed during the wait, for example along with its parent. The Ref shows
    // that afterwards, where a plain reference could not.
    StartRoutine([view = Ref(view)]() -> Routine {
        co_await view->HideRoutine();
        if (view) view->GetObject().Destroy();
    });
}

void NavigationPointersService::HidePointer(NavigationPointerView& view) { StartRoutine(view.HideRoutine()); }

} // namespace Vantor
