/*
 * Turns the player, the businesses and the story's targets into icon descriptions for the map.
 * Positions come from the services as world points and pass through the map camera's viewport
 * conversion. Business icons also take their sprite and title from the business content, while
 * story targets carry a position alone. Nothing is kept between calls, so a caller that wants
 * current icons has to ask again.
 */
#include "quests/map/MapIconSpecificationFactory.h"

#include "platform/content/Content.h"
#include "quests/business/BusinessAssets.h"
#include "quests/business/BusinessSpotService.h"
#include "quests/business/LocalQuestService.h"
#include "quests/line/QuestLineService.h"
#include "quests/map/MapCameraController.h"
#include "units/character/Player.h"
#include "world/streaming/LevelPreprocessConfig.h"

#include <cmath>

namespace Vantor {

MapIconSpecification MapIconSpecificationFactory::CreatePlayerSpecification() const {
    const Object& player = Services::Get<Player>().GetObject();
    MapIconSpecification icon = CreateIconSpecificationFromWorldPoint(player.Position());
    // The heading is measured on the map itself: a point one unit ahead of the player is converted
    // too, and the difference gives the direction.
    Vector2 ahead = _mapCameraController.WorldToViewportPoint(player.PointToWorld({0, 0, 1})) - icon.MapCameraViewportPoint;
    // Negating x makes the angle counter-clockwise from the map's top: a direction of (0, 1) gives
    // 0 degrees, and (1, 0), towards the right edge, gives -90.
    icon.RotationAngle = std::atan2(-ahead.x, ahead.y) * ToDegrees;
    return icon;
}

MapIconSpecificationFactory::Buffer MapIconSpecificationFactory::CreateLockedBusinessSpecifications() const {
    Buffer icons;
    if (!_businessSpotService->BusinessEnabled()) return icons;
    std::vector<BusinessId> unlocked;
    _businessSpotService->GetUnlockedBusinessIds(unlocked);
    for (const BusinessId& id : _level->GetLevelBusinessIds())
        if (!Contains(unlocked, id)) AddBusinessSpotIconSpecifications(id, std::nullopt, icons);
    return icons;
}

// Uses the fixed spots from the level data, so it also works for a locked business.
// CreateBusinessSpecifications instead asks for the current quest targets.
void MapIconSpecificationFactory::AddBusinessSpotIconSpecifications(
    const BusinessId& businessId, std::optional<int> combatPower, Buffer& buffer) const {
    for (Vector3 point : _level->GetBusinessSpotWorldPoints(businessId))
        buffer.push_back(CreateBusinessIconSpecification(businessId, point, combatPower));
}

void MapIconSpecificationFactory::CreateBusinessSpecifications(
    const BusinessId& businessId, std::optional<int> combatPower, Buffer& buffer) const {
    // Cleared first, so a business without targets leaves the buffer empty rather than with the
    // icons of the previous call.
    buffer.clear();
    std::vector<Vector3> points;
    _localQuestService->GetBusinessNavigationTargetPoints(businessId, points);
    for (Vector3 point : points) buffer.push_back(CreateBusinessIconSpecification(businessId, point, combatPower));
}

MapIconSpecification MapIconSpecificationFactory::CreateBusinessIconSpecification(
    const BusinessId& businessId, Vector3 worldPoint, std::optional<int> combatPower) const {
    const BusinessAssets::IdBinding& business = Content::Only<BusinessAssets>().IdBindings.Get(businessId.Value);
    return {.MapCameraViewportPoint = _mapCameraController.WorldToViewportPoint(worldPoint),
        .PrimaryIconSprite = business.MapIconDetailSprite,
        .Title = business.Title,
        .CombatPower = combatPower};
}

void MapIconSpecificationFactory::CreateQuestLineNavigationTargetSpecifications(Buffer& buffer) const {
    buffer.clear();
    std::vector<Vector3> points;
    _questLineService->GetNavigationTargetPoints(points);
    for (Vector3 point : points) buffer.push_back(CreateIconSpecificationFromWorldPoint(point));
}

MapIconSpecification MapIconSpecificationFactory::CreateIconSpecificationFromWorldPoint(Vector3 position) const {
    return {_mapCameraController.WorldToViewportPoint(position)};
}

} // namespace Vantor
