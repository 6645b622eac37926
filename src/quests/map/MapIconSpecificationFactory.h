/*
 * Declares the source of the map's icon descriptions. It reads the level data and the business,
 * local quest and quest line services, and converts positions through a map camera controller that
 * its creator supplies. Its methods are const and hand back descriptions only; showing them is up
 * to the caller.
 */
#pragma once

#include "core/services/Services.h"
#include "quests/map/MapIconSpecification.h"
#include "world/streaming/BusinessId.h"

#include <optional>
#include <vector>

namespace Vantor {

class BusinessSpotService;
class LevelPreprocessConfig;
class LocalQuestService;
class MapCameraController;
class QuestLineService;

// Builds the description of every icon that the world map shows.
class MapIconSpecificationFactory {
public:
    using Buffer = std::vector<MapIconSpecification>;

    explicit MapIconSpecificationFactory(const MapCameraController& mapCameraController) : _mapCameraController(mapCameraController) {}

    MapIconSpecification CreatePlayerSpecification() const;
    Buffer CreateLockedBusinessSpecifications() const;
    // Appends without clearing, so that the icons of several businesses can be gathered in one
    // buffer, as the locked ones are.
    void AddBusinessSpotIconSpecifications(const BusinessId& businessId, std::optional<int> combatPower, Buffer& buffer) const;
    MapIconSpecification CreateBusinessIconSpecification(
        const BusinessId& businessId, Vector3 worldPoint, std::optional<int> combatPower) const;
    MapIconSpecification CreateIconSpecificationFromWorldPoint(Vector3 position) const;

    // These clear the buffer, then add one description for each target of the quest.
    void CreateBusinessSpecifications(const BusinessId& businessId, std::optional<int> combatPower, Buffer& buffer) const;
    void CreateQuestLineNavigationTargetSpecifications(Buffer& buffer) const;

private:
    // Held by reference: the controller has to outlive this factory.
    const MapCameraController& _mapCameraController;
    Uses<LevelPreprocessConfig> _level;
    Uses<BusinessSpotService> _businessSpotService;
    Uses<LocalQuestService> _localQuestService;
    Uses<QuestLineService> _questLineService;
};

} // namespace Vantor
