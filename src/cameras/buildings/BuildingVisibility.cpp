/*
 * Controls how a building's roof, wall groups and inside objects are seen. Init must come first,
 * because it gathers the wall groups that the other methods go through. Each group remembers
 * whether it is glass, so callers may repeat a request every frame at little cost.
 */
#include "cameras/buildings/BuildingVisibility.h"

#include "cameras/buildings/CameraHiddenObject.h"
#include "core/utility/NumberExt.h"
#include "platform/view/Renderers.h"

namespace Vantor {

void BuildingVisibility::Init() {
    for (Object* group : _walls->Children()) _wallGroups.push_back({*group});
    SetInsideActive(false);
}

void BuildingVisibility::SetTransparent(bool isTransparent) {
    SetSeen(*_roof, isTransparent ? Seen::AsGlass : Seen::Fully); // the floor stays: it hides nobody, and tells that here is a house
    SetWallsTransparent(isTransparent);
}

// This is the middle of the bounds, not the ridge: a roof that spans 6 to 8 m gives 7.
float BuildingVisibility::RoofHeight() const { return _roof->GetDown<Renderer>(Inactive::Include).WorldBounds().Center.y; }

void BuildingVisibility::SetUncovered(bool isUncovered) {
    // Resets roof and walls first. In the other order, this call would bring the hidden roof back.
    SetTransparent(false);
    if (isUncovered) SetSeen(*_roof, Seen::Not);
    SetInsideActive(isUncovered);
}

void BuildingVisibility::SetInsideActive(bool isActive) {
    for (const Ref<Object>& inside : {_insideObjects, _shadows})
        if (inside) inside->SetActive(isActive);
}

void BuildingVisibility::UpdateWallGroupsVisibilityByAngle(float watchAngleY) {
    for (WallGroup& group : _wallGroups) {
        // A wall whose forward axis is close to the view direction stands on the camera's side.
        // With a limit of 90 and a view at 0 degrees, a wall at 30 turns to glass and one at 180
        // stays solid.
        float angle = AngleDistance(ToEuler(group.MainTransform->Rotation()).y, watchAngleY);
        SetTransparent(group, angle <= _wallGroupMinVisibilityAngle);
    }
}

void BuildingVisibility::SetWallsTransparent(bool isTransparent) {
    for (WallGroup& group : _wallGroups) SetTransparent(group, isTransparent);
}

void BuildingVisibility::SetTransparent(WallGroup& group, bool isTransparent) {
    // Stores the new state and leaves early if it equals the old one, which spares a walk through
    // the group's renderers.
    if (std::exchange(group.IsTransparent, isTransparent) == isTransparent) return;
    SetSeen(*group.MainTransform, isTransparent ? Seen::AsGlass : Seen::Fully);
}

} // namespace Vantor
