#pragma once

#include "core/services/Services.h"
#include "navigation/map/MapIconSpecification.h"
#include "platform/base/Tables.h"
#include "quests/business/BusinessId.h"

#include <optional>
#include <string>
#include <vector>

namespace Vantor {

class BusinessSpotService;
class LevelPreprocessConfig;
class LocalQuestService;
class MapCameraController;
class QuestLineService;

// How the world map shows its places.
struct MapPlacesConfig {
    struct Place {
        std::shared_ptr<const Sprite> Icon;
        std::string Title, Description;
    };

    Place Home, Shop, Missions, Heist, Dungeon, Job, Task;
    Place GearMachine; // a cash machine that pays in gears
    OrderedMap<std::string, Place> Constructs; // by id; from the step on that adds the construct
    std::string Business, FollowedBusiness, LockedBusiness, IdleBusiness; // what a tap on such an icon says
    std::string FollowedPlaceFormat, LeftPlace; // the title once the arrow leads to {0}, and what the tap says that ends it
};

// Builds the description of every icon that the world map shows.
class MapIconSpecificationFactory {
public:
    using Buffer = std::vector<MapIconSpecification>;

    explicit MapIconSpecificationFactory(const MapCameraController& mapCameraController) : _mapCameraController(mapCameraController) {}

    MapIconSpecification CreatePlayerSpecification() const;
    Buffer CreateLockedBusinessSpecifications() const;
    Buffer CreatePlaceSpecifications() const; // the ones that the player knows by now, and where the chosen day work is
    void AddBusinessSpotIconSpecifications(const BusinessId& businessId, std::optional<int> combatPower, Buffer& buffer) const;
    MapIconSpecification CreateBusinessIconSpecification(
        const BusinessId& businessId, Vector3 worldPoint, std::optional<int> combatPower) const;
    MapIconSpecification CreateIconSpecificationFromWorldPoint(Vector3 position) const;

    // These clear the buffer, then add one description for each target of the quest.
    void CreateBusinessSpecifications(const BusinessId& businessId, std::optional<int> combatPower, Buffer& buffer) const;
    void CreateQuestLineNavigationTargetSpecifications(Buffer& buffer) const;

private:
    void AddIdleBusinesses(Buffer& icons) const;

    const MapCameraController& _mapCameraController;
    Uses<LevelPreprocessConfig> _level;
    Uses<BusinessSpotService> _businessSpotService;
    Uses<LocalQuestService> _localQuestService;
    Uses<QuestLineService> _questLineService;
};

} // namespace Vantor
