#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

// Opens a house up for whoever is in it: its roof is gone, one sees through the walls in front, and its furniture is there.
class BuildingVisibility final : public Component {
public:
    void Init();
    void SetTransparent(bool isTransparent); // all of it, for somebody behind it
    float RoofHeight() const; // in the world: the middle of the roof
    void SetUncovered(bool isUncovered); // for somebody inside: no roof, but furniture
    void UpdateWallGroupsVisibilityByAngle(float watchAngleY); // those that look about the same way as the camera turn to glass

    static void Describe(Describer<BuildingVisibility>& type) {
        type.Fields<&BuildingVisibility::_base, &BuildingVisibility::_roof, &BuildingVisibility::_walls,
            &BuildingVisibility::_wallGroupMinVisibilityAngle>();
        type.Optional<&BuildingVisibility::_insideObjects, &BuildingVisibility::_shadows>();
    }

private:
    struct WallGroup {
        Ref<Object> MainTransform; // its forward axis leads into the house
        bool IsTransparent = false;
    };

    void SetInsideActive(bool isActive);
    void SetWallsTransparent(bool isTransparent);
    static void SetTransparent(WallGroup& group, bool isTransparent);

    Ref<Object> _base, _roof, _walls; // each child of the last is a wall group
    Ref<Object> _insideObjects, _shadows; // on only while the player is inside
    float _wallGroupMinVisibilityAngle = 90; // degrees
    std::vector<WallGroup> _wallGroups;
};

} // namespace Vantor
