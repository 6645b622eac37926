/*
 * Turns things in the world into icon descriptions for the map. Positions are projected through
 * the map camera at the moment of the call, so an icon reflects the camera as it stood then.
 * Businesses come in three kinds: locked ones and idle ones are drawn at their spots, ones with
 * work at the targets of that work. Only idle businesses and the places other than the job also
 * carry their world position in Place.
 */
#include "navigation/map/MapIconSpecificationFactory.h"

#include "activities/robbery_missions/RobberyMissionsConfig.h"
#include "activities/street_robbery/RobberyItem.h"
#include "app/dungeon/DungeonEntrances.h"
#include "cameras/buildings/Building.h"
#include "construction/constructs/ConstructService.h"
#include "construction/constructs/ConstructSpawnPoint.h"
#include "construction/home/HomeService.h"
#include "hud/minimap/MinimapPresenter.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "navigation/guidance/NavigationService.h"
#include "navigation/map/MapCameraController.h"
#include "platform/data/Content.h"
#include "player/hub/Player.h"
#include "quests/business/BusinessAssets.h"
#include "quests/business/BusinessSpotService.h"
#include "quests/business/LocalQuestService.h"
#include "quests/line/QuestLineService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "world/districts/DistrictService.h"
#include "world/streaming/LevelPreprocessConfig.h"
#include "world/streaming/SceneRootsProvider.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

// The heading is measured on the map, not in the world: a point one unit ahead of the player is
// projected too, and the angle is taken between the two projections. This keeps it right however
// the map camera is turned. Up on the map gives 0 degrees, right gives -90 and left gives 90.
MapIconSpecification MapIconSpecificationFactory::CreatePlayerSpecification() const {
    const Object& player = Services::Get<Player>().GetObject();
    MapIconSpecification icon = CreateIconSpecificationFromWorldPoint(player.Position());
    Vector2 ahead = _mapCameraController.WorldToViewportPoint(player.PointToWorld({0, 0, 1})) - icon.MapCameraViewportPoint;
    icon.RotationAngle = std::atan2(-ahead.x, ahead.y) * ToDegrees;
    return icon;
}

MapIconSpecificationFactory::Buffer MapIconSpecificationFactory::CreateLockedBusinessSpecifications() const {
    Buffer icons;
    // While businesses are not enabled, the map does not show even the locked ones.
    if (!_businessSpotService->BusinessEnabled()) return icons;
    std::vector<BusinessId> unlocked;
    _businessSpotService->GetUnlockedBusinessIds(unlocked);
    for (const BusinessId& id : _level->GetLevelBusinessIds())
        if (!Contains(unlocked, id)) AddBusinessSpotIconSpecifications(id, std::nullopt, icons);
    // This replaces the general business text that CreateBusinessIconSpecification has set. It may
    // run over the whole buffer because only locked businesses were added to it.
    for (MapIconSpecification& icon : icons) icon.Description = Content::Only<MapPlacesConfig>().LockedBusiness;
    return icons;
}

// Gathers the places that the story has opened so far, together with those that depend on the
// state of the world. The whole list is built anew on each call, so a finished story step shows up
// in the next one.
MapIconSpecificationFactory::Buffer MapIconSpecificationFactory::CreatePlaceSpecifications() const {
    const auto& config = Content::Only<MapPlacesConfig>();
    const auto& story = Services::Get<QuestLineStateService>();
    Buffer icons;
    // The job is recognised by its address, so callers must pass the entry of the config itself. A
    // copy of config.Job would get a world position like the other places.
    auto add = [&](const MapPlacesConfig::Place& place, Vector3 position) {
        icons.push_back({.MapCameraViewportPoint = _mapCameraController.WorldToViewportPoint(position),
            .PrimaryIconSprite = place.Icon,
            .Title = place.Title,
            .Description = place.Description,
            .Place = &place == &config.Job ? std::nullopt : std::optional(position)}); // to the job the arrow leads already
    };
    // Each finished step names one home, so several unlocked homes give several icons. The steps
    // below only open a kind of place, and then all placed objects of that kind are shown.
    for (const UnlockHomeConfig* step : story.FindDone<UnlockHomeConfig>())
        add(config.Home, Services::Get<HomeService>().GetHomeNavigationPosition(step->HomeId));
    if (story.IsAnyDone<ChangeClothesConfig>())
        for (const ShopMinimapAnchor* shop : FindAllPlaced<ShopMinimapAnchor>()) add(config.Shop, shop->GetObject().Position());
    if (story.IsAnyDone<UnlockRobberyMissionsConfig>())
        for (const RobberyMissionPoint* board : FindAllPlaced<RobberyMissionPoint>()) add(config.Missions, board->GetObject().Position());
    if (story.IsAnyDone<UnlockDungeonConfig>())
        for (const DungeonEntranceSpawnPoint* gate : FindAllPlaced<DungeonEntranceSpawnPoint>())
            add(config.Dungeon, gate->GetObject().Position());
    const auto& constructs = Services::Get<ConstructService>();
    // No story step is asked for here. A construct without a spawn point is left out.
    for (const auto& [id, place] : config.Constructs)
        if (const ConstructSpawnPoint* site = constructs.TryGetSpawnPoint(id)) add(place, site->GetObject().Position());
    if (story.IsAnyDone<UnlockStreetRobberyConfig>())
        for (const RobberySpawnPoint* machine : FindAllPlaced<RobberySpawnPoint>())
            if (machine->Config().GearDropping) add(config.GearMachine, machine->GetObject().Position());
    AddIdleBusinesses(icons);
    // There is no layer while no daily job is followed. A job with several targets gets an icon at
    // each.
    if (const NavigationLayer* job = Services::Get<NavigationLayerSwitcher>().FollowedDailyLayer()) {
        std::vector<Vector3> points;
        Services::Get<NavigationService>().GetNavigationTargetPoints(*job, points);
        for (Vector3 point : points) add(config.Job, point);
    }
    const auto& districts = Services::Get<DistrictService>();
    for (const Building* building : FindAllPlaced<Building>()) {
        // The icon sits at the centre of the first entrance's door. A building without entrances,
        // or whose first entrance has no door centre, is shown at its own position. The same point
        // is tested against the walled-off districts, so moving the icon can also change whether
        // it appears.
        const Object* door = building->Entrances().empty() ? nullptr : building->Entrances().front()->DoorCenter();
        Vector3 position = (door ? *door : building->GetObject()).Position();
        if (building->State() == BuildingState::AvailableForHeist && !districts.IsPointWalledOff(position)) add(config.Heist, position);
    }
    return icons;
}

// A business without work has no icon of its own.
void MapIconSpecificationFactory::AddIdleBusinesses(Buffer& icons) const {
    std::vector<BusinessId> unlocked;
    _businessSpotService->GetUnlockedBusinessIds(unlocked);
    for (const BusinessId& id : unlocked) {
        std::vector<Vector3> work;
        _localQuestService->GetBusinessNavigationTargetPoints(id, work);
        // Work points mean that CreateBusinessSpecifications can draw this business, so an idle
        // icon would show it twice.
        if (!work.empty()) continue;
        for (Vector3 spot : _level->GetBusinessSpotWorldPoints(id)) {
            MapIconSpecification& icon = icons.emplace_back(CreateBusinessIconSpecification(id, spot, std::nullopt));
            icon.Description = Content::Only<MapPlacesConfig>().IdleBusiness;
            icon.Place = spot;
        }
    }
}

// Appends to the buffer, unlike CreateBusinessSpecifications, so that
// CreateLockedBusinessSpecifications can collect several businesses in one. A business with two
// spots adds two icons.
void MapIconSpecificationFactory::AddBusinessSpotIconSpecifications(
    const BusinessId& businessId, std::optional<int> combatPower, Buffer& buffer) const {
    for (Vector3 point : _level->GetBusinessSpotWorldPoints(businessId))
        buffer.push_back(CreateBusinessIconSpecification(businessId, point, combatPower));
}

// Uses the targets of the business's current work, not its fixed spots. The buffer is cleared
// first, so a business without work leaves it empty.
void MapIconSpecificationFactory::CreateBusinessSpecifications(
    const BusinessId& businessId, std::optional<int> combatPower, Buffer& buffer) const {
    buffer.clear();
    std::vector<Vector3> points;
    _localQuestService->GetBusinessNavigationTargetPoints(businessId, points);
    for (Vector3 point : points) buffer.push_back(CreateBusinessIconSpecification(businessId, point, combatPower));
}

// Place is left empty here; AddIdleBusinesses fills it in afterwards for its own icons.
MapIconSpecification MapIconSpecificationFactory::CreateBusinessIconSpecification(
    const BusinessId& businessId, Vector3 worldPoint, std::optional<int> combatPower) const {
    const BusinessAssets::IdBinding& business = Content::Only<BusinessAssets>().IdBindings.Get(businessId.Value);
    return {.MapCameraViewportPoint = _mapCameraController.WorldToViewportPoint(worldPoint),
        .PrimaryIconSprite = business.MapIconDetailSprite,
        .Title = business.Title,
        .Description = Content::Only<MapPlacesConfig>().Business,
        .CombatPower = combatPower};
}

// Replaces what the buffer held. The icons get no sprite here, only a position and the texts
// shared by all targets of the quest line.
void MapIconSpecificationFactory::CreateQuestLineNavigationTargetSpecifications(Buffer& buffer) const {
    buffer.clear();
    std::vector<Vector3> points;
    _questLineService->GetNavigationTargetPoints(points);
    const MapPlacesConfig::Place& task = Content::Only<MapPlacesConfig>().Task;
    for (Vector3 point : points) {
        MapIconSpecification& icon = buffer.emplace_back(CreateIconSpecificationFromWorldPoint(point));
        icon.Title = task.Title;
        icon.Description = task.Description;
    }
}

MapIconSpecification MapIconSpecificationFactory::CreateIconSpecificationFromWorldPoint(Vector3 position) const {
    return {_mapCameraController.WorldToViewportPoint(position)};
}

} // namespace Vantor
