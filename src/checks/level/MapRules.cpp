/*
 * Checks that the places of a level can be used: that they have room, can be walked to, have the
 * right shape and layer, and match the ids that configs and saves name. CheckMap runs the rules
 * one after another; each asks the CheckedLevel for components of a type and reports through its
 * Need. The rules on districts, roads and configured places run for a story city only. No rule
 * changes the level or hands a result to the next, but those on walking, pavements and roads share
 * its navigation mesh.
 */
#include "checks/level/MapRules.h"

#include "activities/robbery_missions/RobberyMissionsConfig.h"
#include "activities/street_robbery/RobberyItem.h"
#include "activities/taxi/TaxiPoints.h"
#include "app/cinematics/TimelineCinematicSequence.h"
#include "bandits/battle_areas/BattleAreaActivity.h"
#include "bandits/spawning/BanditSpawnPoint.h"
#include "cameras/buildings/Building.h"
#include "checks/level/CheckedLevel.h"
#include "checks/level/SavedIdsConfig.h"
#include "city_life/population/CitizenSpawnPoint.h"
#include "construction/constructs/ConstructConfigs.h"
#include "construction/constructs/ConstructSpawnPoint.h"
#include "construction/farming/FarmItemConfig.h"
#include "construction/home/HomeView.h"
#include "core/utility/Layers.h"
#include "core/utility/TransformExtensions.h"
#include "economy/loot_chests/SingleUnlockLootChestPresenter.h"
#include "navigation/routes/RoadNavigationElement.h"
#include "platform/base/Text.h"
#include "platform/navigation/NavSurface.h"
#include "platform/navigation/Navigation.h"
#include "platform/physics/Collider.h"
#include "platform/view/Renderers.h"
#include "player/movement/ParkourObject.h"
#include "player/progress/PlayerLevelUnlockService.h"
#include "player/respawn/PlayerRespawnPoint.h"
#include "quests/map/MapIconSpecificationFactory.h"
#include "quests/world/QuestNpcSpawnPoint.h"
#include "quests/world/QuestTransportSpawnPoint.h"
#include "transport/spawning/TrafficTransportSpawnPoint.h"
#include "units/widgets/AreaWithOverhead.h"
#include "vehicles/drive/WheelFxVisualiser.h"
#include "world/buildings/AreaChecker.h"
#include "world/buildings/DoorEntrance.h"
#include "world/districts/DistrictView.h"
#include "world/streaming/WalkPointService.h"

#include <algorithm>
#include <utility>

namespace Vantor {

namespace {

// Begins a report with the kind and the x and z of the thing, so that it can be found on the map;
// height is left out.
std::string KindAndPlace(const Component& thing) {
    Vector3 place = thing.GetObject().Position();
    return Format("the {0} at {1:0.#}, {2:0.#}", TypeOf(thing).KindName(), place.x, place.z);
}

// The corners of a box's footprint, moved inward by `inset` metres.
std::vector<Vector3> FootprintOf(const Object& object, const Box& local, float inset) {
    Vector3 scale = object.LossyScale();
    // The half sizes are local, so the inset in metres is divided by the scale. With half size
    // 0.5, scale 4 and inset 0.1 the corner moves to 0.475, which is 1.9 m from the middle instead
    // of 2. A box thinner than twice the inset shrinks to its middle line; without the limit of 0
    // its corners would change sides.
    float x = std::max(local.HalfSize.x - inset / scale.x, 0.f), z = std::max(local.HalfSize.z - inset / scale.z, 0.f);
    std::vector<Vector3> corners;
    for (Vector3 corner : {Vector3(x, 0, z), Vector3(-x, 0, z), Vector3(x, 0, -z), Vector3(-x, 0, -z)})
        corners.push_back(object.PointToWorld(local.Center + corner));
    return corners;
}

void CheckPlacesInDistricts(const CheckedLevel& level) {
    // Whatever has a content id counts as a place, except the DistrictView, which describes the
    // district itself.
    for (const Component* place : level.All<Component>())
        if (!ContentIdOf(*place).empty() && !dynamic_cast<const DistrictView*>(place))
            level.Need(
                level.CountDistrictsAt(place->GetObject().Position()) == 1, *place, KindAndPlace(*place) + " must stand in one district");

    for (const Collider* solid : level.Solids()) {
        if (level.IsInMainPart(*solid)) continue; // the border walls are there
        // Drawn in by 10 cm, so a house may stand right at a border without counting for both
        // sides.
        std::vector<Vector3> corners = FootprintOf(solid->GetObject(), *solid->LocalBox(), 0.1f);
        auto holdsACorner = [&](const Rect& district) {
            return std::ranges::any_of(corners, [&](Vector3 corner) { return district.Contains({corner.x, corner.z}); });
        };
        // Counts the districts that hold at least one corner. None is fine too: this rule is only
        // about standing in two at once.
        level.Need(std::ranges::count_if(level.Districts(), holdsACorner) <= 1, *solid, KindAndPlace(*solid) + " stands on a border");
    }
}

// A chest needs free space all around it. A taxi target needs a free strip on the side where the
// passenger gets out, and no traffic car may be spawned close to it.
void CheckRoom(const CheckedLevel& level) {
    constexpr float aroundChests = 2; // metres
    for (const auto* chest : level.All<SingleUnlockLootChestSpawnPoint>())
        level.Need(!level.FindSolidNear(chest->GetObject().Position(), aroundChests), *chest, KindAndPlace(*chest) + " needs 2 m of room");
    constexpr float carsApart = 4; // metres
    std::vector<TrafficTransportSpawnPoint*> cars = level.All<TrafficTransportSpawnPoint>();
    for (const TaxiTargetPoint* target : level.All<TaxiTargetPoint>()) {
        Pose place = target->GetObject().GetPose();
        level.Need(level.HasRoomToGetOut(place), *target, KindAndPlace(*target) + " needs 7 m free to its right");
        // Measured between the middles of the cars, so 4 m is about one car length and not the gap
        // between them.
        auto isTaken = [&](const auto* car) { return Distance(car->GetObject().Position(), place.Position) < carsApart; };
        level.Need(std::ranges::none_of(cars, isTaken), *target, KindAndPlace(*target) + " is where another car stands");
    }
}

// Runs the same test for each type in the list, one after the other. A place passes if there is a
// way to its own position from the default respawn point.
template <class... T> void CheckWalkable(const CheckedLevel& level) {
    auto check = [&](const auto& places) {
        for (const Component* place : places)
            level.Need(level.CanWalkTo(place->GetObject().Position()), *place, KindAndPlace(*place) + " cannot be reached on foot");
    };
    (check(level.All<T>()), ...);
}

// A house hides what stands in it, and the arrow seems to lead into its wall.
void CheckOutdoors(const CheckedLevel& level) {
    for (const Building* building : level.All<Building>()) {
        std::vector<AreaChecker*> rooms;
        // Areas that are switched off count as rooms too.
        building->Inside().FindAllDown(rooms, Inactive::Include);
        for (const FarmSpawnPoint* node : level.All<FarmSpawnPoint>())
            for (const AreaChecker* room : rooms)
                level.Need(!room->Covers(node->GetObject().Position()), *node, KindAndPlace(*node) + " stands inside " + building->Id());
    }
}

// Citizens keep to the pavement, so a leg between two of its points must not leave it but to cross a street.
void CheckPavements(const CheckedLevel& level) {
    // Roads count as paved here, which is what lets a leg cross a street.
    auto isPaved = [&](Vector3 place) { return level.IsOn(NavMeshArea::Sidewalks, place) || level.IsOn(NavMeshArea::Roads, place); };
    const WalkPoint* previous = nullptr;
    for (const WalkPoint* point : level.All<WalkPoint>()) {
        // Moves on to this point before any of the exits below, so that a skipped leg does not
        // stop the next one from being checked.
        const WalkPoint* from = std::exchange(previous, point);
        // Only neighbours in the list with the same parent form a leg; the first point of each
        // group has none before it.
        if (!from || from->GetObject().Parent() != point->GetObject().Parent()) continue;
        Vector3 start = from->GetObject().Position(), end = point->GetObject().Position();
        // Both ends must be on the pavement itself, not on a road; other legs are not judged.
        if (!level.IsOn(NavMeshArea::Sidewalks, start) || !level.IsOn(NavMeshArea::Sidewalks, end)) continue;
        // Tests a point every half metre: 0, 0.5 and 1 on a leg of 1.2 m. The last step lands
        // exactly on the end, which stops the loop and was tested above.
        for (Vector3 at = start; at != end; at = MoveTowards(at, end, 0.5f))
            if (!isPaved(at)) {
                level.Need(false, *point, "the pavement has a gap before " + KindAndPlace(*point));
                // One report for each leg is enough, however wide the gap.
                break;
            }
    }
}

// A route by car follows the road area, and is drawn along the tiles that it crosses.
void CheckRoads(const CheckedLevel& level) {
    std::vector<RoadNavigationElement*> tiles = level.All<RoadNavigationElement>();
    for (const RoadNavigationElement* tile : tiles)
        level.Need(level.IsOn(NavMeshArea::Roads, tile->GetObject().Position()), *tile, KindAndPlace(*tile) + " lies on no road");
    // A path that starts and ends at the same place crosses just the tiles that lie under it.
    auto isOnATile = [&](Vector3 place) {
        std::vector<RoadNavigationElementIntersection> found;
        for (const RoadNavigationElement* tile : tiles) tile->FindPathIntersections(std::array{place, place}, found);
        return !found.empty();
    };
    // The corners are drawn in by 10 cm, so that they fall on a tile and not on its very edge. All
    // four must be covered.
    for (const MeshRenderer* road : level.Roads())
        level.Need(std::ranges::all_of(FootprintOf(road->GetObject(), road->LocalBounds(), 0.1f), isOnATile), *road,
            KindAndPlace(*road) + " is a road without road tiles");
}

void CheckShapes(const CheckedLevel& level) {
    for (const ParkourObject* climbed : level.All<ParkourObject>()) {
        const auto* collider = climbed->GetObject().Find<Collider>();
        // Ladders may have any height.
        if (dynamic_cast<const Ladder*>(climbed)) continue;
        // The top is measured from the object's own position: a box with its centre at 2.5 and
        // half height 0.5, on an object at height 2, gives 1 m. Without a collider it is 0, which
        // fails the range below and is reported.
        float top =
            collider ? collider->WorldBounds().Center.y + collider->WorldBounds().HalfSize.y - climbed->GetObject().Position().y : 0;
        level.Need(top >= 0.99f && top < 2.1f, *climbed, KindAndPlace(*climbed) + " needs a top between 0.99 and 2.1 m");
    }
    for (const CarWheelEffect* surface : level.All<CarWheelEffect>())
        level.Need(surface->GetObject().Layer() == std::to_underlying(Layer::TagLayer), *surface,
            KindAndPlace(*surface) + " must be on the layer TagLayer, where wheels look for it");
    for (const AreaChecker* area : level.All<AreaChecker>()) {
        Vector3 scale = area->GetObject().LossyScale();
        // The product is 0 as soon as one axis is, and such an area has no volume to stand in.
        level.Need(scale.x * scale.y * scale.z != 0, *area, KindAndPlace(*area) + " has a scale of 0");
    }
}

// The player hacks a door from the zone in front of it.
void CheckHeistDoors(const CheckedLevel& level) {
    // Between the positions of zone and door, height included.
    constexpr float reach = 3; // metres from the door
    for (const Building* building : level.All<Building>()) {
        if (building->State() != BuildingState::AvailableForHeist) continue;
        // Doors are looked for below the building only, so one that merely stands beside it in the
        // scene does not count.
        std::vector<DoorEntrance*> doors = AllBelow<DoorEntrance>(*building);
        level.Need(!doors.empty(), *building, building->Id() + " needs a door for heists");
        for (const DoorEntrance* door : doors) {
            auto isAtDoor = [&](const AreaWithOverhead* zone) {
                return Distance(zone->GetObject().Position(), door->GetObject().Position()) < reach;
            };
            // Any zone of the same building will do, and two doors close together may share one.
            level.Need(std::ranges::any_of(AllBelow<AreaWithOverhead>(*building), isAtDoor), *door,
                Format("{0} of {1} needs an AreaWithOverhead in front of it", KindAndPlace(*door), building->Id()));
        }
    }
}

// The ids that configs name and the city must have.
void CheckConfiguredPlaces(const CheckedLevel& level) {
    // The search covers all parts of the city. What is missing has no component of its own, so
    // these reports go to the main part.
    std::vector<ConstructSpawnPoint*> places = level.All<ConstructSpawnPoint>();
    std::vector<RoomView*> rooms = level.All<RoomView>();
    std::vector<PlayerLevelUnlockObject*> fences = level.All<PlayerLevelUnlockObject>();
    for (const ConstructConfigs* configs : Content::All<ConstructConfigs>()) {
        for (const std::string& id : configs->GetIds())
            level.Need(Contains(places, id, &ConstructSpawnPoint::Id), Format("the construct {0} has no place", id));
        for (const RoomWorkbenchConfig& room : configs->RoomWorkbenchConfigs)
            level.Need(Contains(rooms, room.Id, &RoomView::RoomId), Format("the construct {0} is no room of a home", room.Id));
    }
    std::vector<TimelineCinematicSequence*> films = level.All<TimelineCinematicSequence>();
    // An empty id means that the missions have no intro, which is allowed.
    for (const RobberyMissionsConfig* missions : Content::All<RobberyMissionsConfig>())
        level.Need(missions->IntroCinematicId.empty() || Contains(films, missions->IntroCinematicId, &TimelineCinematicSequence::Id),
            Format("the IntroCinematicId {0} is no film of this city", missions->IntroCinematicId));
    for (const PlayerLevelUnlockConfig* unlocks : Content::All<PlayerLevelUnlockConfig>())
        for (const auto& [id, playerLevel] : unlocks->SceneObjectToUnlocks)
            level.Need(Contains(fences, id, &PlayerLevelUnlockObject::Id),
                Format("SceneObjectToUnlocks names {0}, which this city does not have", id));
}

// Each place of the type must have its id in the given list; field is only the name of that list
// for the report.
template <class T> void CheckSaved(const CheckedLevel& level, const std::vector<IdOf<T>>& listed, std::string_view field) {
    for (const T* place : level.All<T>()) {
        // Only farm nodes know ManualSpawn, so the test is compiled for them alone. Those that are
        // spawned by hand need no entry.
        if constexpr (std::same_as<T, FarmSpawnPoint>)
            if (place->ManualSpawn()) continue;
        std::string id = ContentIdOf(*place);
        level.Need(Contains(listed, id, &IdOf<T>::Text), *place, Format("{0} is new: list it in the {1} of SavedIds", id, field));
    }
}

// Saves name the places that were used up. A listed one that is gone is reported when the list is read.
void CheckSavedPlaces(const CheckedLevel& level) {
    // If there are several of these configs, each must list every place.
    for (const SavedIdsConfig* saved : Content::All<SavedIdsConfig>()) {
        CheckSaved(level, saved->Nodes, "Nodes");
        CheckSaved(level, saved->Chests, "Chests");
        CheckSaved(level, saved->Collectables, "Collectables");
        CheckSaved(level, saved->GoldenBats, "GoldenBats");
        CheckSaved(level, saved->Offers, "Offers");
    }
}

} // namespace

void CheckMap(const CheckedLevel& level) {
    CheckRoom(level);
    CheckShapes(level);
    CheckHeistDoors(level);
    // These are judged by their own position, unlike the robbery walls below, where the spot to
    // stand on counts.
    CheckWalkable<PlayerRespawnPoint, BanditSpawnPoint, CitizenSpawnPoint, WalkPoint, QuestNpcSpawnPoint, TaxiPassengerPoint,
        FarmSpawnPoint, QuestTransportSpawnPoint>(level);
    for (const RobberySpawnPoint* wall : level.All<RobberySpawnPoint>())
        level.Need(level.CanWalkTo(wall->StandPosition()), *wall, KindAndPlace(*wall) + " cannot be reached on foot");
    CheckOutdoors(level);
    CheckPavements(level);
    CheckSavedPlaces(level);
    // The rules above hold for every level; those below need districts, roads and the ids of a
    // whole city.
    if (!level.IsStoryCity()) return;
    CheckPlacesInDistricts(level);
    CheckRoads(level);
    CheckConfiguredPlaces(level);
}

} // namespace Vantor
