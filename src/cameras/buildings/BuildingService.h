#pragma once

#include "cameras/buildings/Building.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

// Registers the buildings of all parts.
class BuildingService final : public Owner, public IService, public ISceneReceiver {
public:
    void AddScene(Scene scene) override; // throws ArgumentError for a duplicate id

    const std::vector<Ref<Building>>& Buildings() const { return _buildings; }

    Building& GetBuildingById(std::string_view id) const { return *_buildingsById.Get(id); }

    Building* FindBuildingAround(Vector3 worldPoint) const; // null if the point is outdoors

    bool IsPointInsideBuilding(Vector3 worldPoint) const; // also tests the height: a point on a roof is outside

private:
    std::vector<Ref<Building>> _buildings;
    OrderedMap<std::string, Ref<Building>> _buildingsById;
};

} // namespace Vantor
