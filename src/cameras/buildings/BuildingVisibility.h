#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

// Opens a building to view while the player is inside: hides the roof, fades the front walls and shows the furniture.
class BuildingVisibility final : public Component {
public:
    void Init();
    void SetTransparent(bool isTransparent); // the whole building, when the player is behind it
    float RoofHeight() const; // the world height of the roof's center
    void SetUncovered(bool isUncovered); // hides the roof and shows the furniture
    void UpdateWallGroupsVisibilityByAngle(float watchAngleY); // fades the walls between the camera and the inside

    static void Describe(Describer<BuildingVisibility>& type) {
        type.Fields<&BuildingVisibility::_roof, &BuildingVisibility::_walls, &BuildingVisibility::_wallGroupMinVisibilityAngle>();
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

    Ref<Object> _roof, _walls; // each child of _walls is a wall group
    Ref<Object> _insideObjects, _shadows; // on only while the player is inside
    float _wallGroupMinVisibilityAngle = 90; // degrees
    std::vector<WallGroup> _wallGroups;
};

} // namespace Vantor
