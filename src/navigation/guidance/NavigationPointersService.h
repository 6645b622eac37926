/*
 * Clones pointers under a parent that the caller supplies and hosts the routines that play their
 * entry and exit. The caller gets a reference to the new pointer and hands it back to hide it,
 * either for good or to be shown again later.
 */
#pragma once

#include "core/services/Services.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "units/feedback/NavigationType.h"

namespace Vantor {

// Makes world pointers in the look of their guidance type, and shows and hides them.
class NavigationPointersService final : public Owner, public IService {
public:
    NavigationPointerView& InstantiateWalkAreaPointer(NavigationType type, Vector3 position, Object& parent); // the caller shows it
    NavigationPointerView& InstantiateBigAreaPointer(NavigationType type, Vector3 position, Object& parent);
    NavigationPointerView& InstantiateTransportAreaPointer(NavigationType type, Vector3 position, Quaternion rotation, Object& parent);
    NavigationPointerView& InstantiateTransportRacePointer(NavigationType type, Vector3 position, Quaternion rotation, Object& parent);
    NavigationPointerView& InstantiateCargoAreaPointer(NavigationType type, Vector3 position, Quaternion rotation, Object& parent);
    NavigationPointerView& InstantiateObjectPointer(NavigationType type, Vector3 position, Object& parent);
    // The pointer follows constrainingParent at yOffset along the world's up axis; parent only
    // gives it a place in the tree.
    NavigationPointerView& InstantiateObjectPointer(NavigationType type, Object& constrainingParent, Object& parent, float yOffset);

    void SetAndShowObjectPointer(NavigationPointerView& view, const Object& pointerTarget, Object& parent);
    // The object outlives the call, since it is destroyed only after the exit routine has
    // finished.
    void HideAndDestroyPointer(NavigationPointerView& view);
    // Does not destroy the object, so SetAndShowObjectPointer can use it again.
    void HidePointer(NavigationPointerView& view);

private:
    NavigationPointerView& Show(const NavigationPointerView& prefab, const Pose& pose, Object& parent);
};

} // namespace Vantor
