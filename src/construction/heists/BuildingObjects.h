#pragma once

#include "core/Core.h"
#include "core/utility/Reward.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <array>

namespace Vantor {

class SecurityCameraView;

enum class BuildingObjectLayerType { Default, Tutorial, TutorialWithCamera };

// One kind of object that can be stolen.
struct BuildingObjectSpawnConfig {
    std::string Id;
    const Object* Prefab = nullptr;
    float CollectRadius = 1; // m; not used in this city
    float CollectDuration = 2; // seconds
    std::vector<Reward> CollectReward;
    float RewardYOffset = 1; // m above the spawn point
    float PointerOffset = 2; // m
    float AngleForAnimation = 5; // degrees that it wobbles while it is picked up
};

// Where an object that can be stolen may stand.
class BuildingObjectSpawnPoint final : public Component {
public:
    const BuildingObjectSpawnConfig& Config() const { return *_config; }

    static void Describe(Describer<BuildingObjectSpawnPoint>& type) { type.Fields<&BuildingObjectSpawnPoint::_config>(); }

private:
    const BuildingObjectSpawnConfig* _config = nullptr;
};

// The alternative layouts of a building's loot. BuildingObjectsService picks one.
class BuildingObjects final : public Component {
public:
    struct ObjectsLayer {
        Ref<Object> Root; // its spawn points are those below it
        std::vector<Ref<SecurityCameraView>> Cameras{};
    };

    void UpdateRandomLayer(); // chooses one layout of each type
    void ActivateLayer(BuildingObjectLayerType type);
    void DeactivateAllLayers();
    std::vector<Ref<BuildingObjectSpawnPoint>> GetCurrentSpawnPoints(BuildingObjectLayerType type) const;

    const std::vector<Ref<SecurityCameraView>>& GetCurrentSecurityCameras(BuildingObjectLayerType type) const {
        return Selected(type).Cameras;
    }

    friend void Check(const BuildingObjects& objects, Problems& problems);

    static void Describe(Describer<BuildingObjects>& type) {
        type.Fields<&BuildingObjects::_objectLayers, &BuildingObjects::_tutorialLayers, &BuildingObjects::_tutorialCameraLayers>();
    }

private:
    std::array<const std::vector<ObjectsLayer>*, 3> LayersByType() const {
        return {&_objectLayers, &_tutorialLayers, &_tutorialCameraLayers};
    }

    const ObjectsLayer& Selected(BuildingObjectLayerType type) const;

    std::vector<ObjectsLayer> _objectLayers, _tutorialLayers, _tutorialCameraLayers;
    std::array<size_t, 3> _selectedLayerIndices{};
};

} // namespace Vantor
