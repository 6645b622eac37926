/*
 * Collects what must be known about the level's parts while their objects are inactive, such as
 * ids, positions and areas. The constructor walks the open scenes once and copies the data out of
 * their components, inactive ones included. The methods then read only these tables and never
 * touch the scenes. The parts must therefore be open at construction, and an object that moves
 * later keeps its old position here.
 */
#include "world/streaming/LevelPreprocessConfig.h"

#include "activities/deliveries/DeliveryPoints.h"
#include "activities/races/CompetitiveRaceTrack.h"
#include "activities/street_robbery/RobberyItem.h"
#include "activities/taxi/TaxiPoints.h"
#include "bandits/battle_areas/BattleAreaActivity.h"
#include "construction/farming/FarmItemConfig.h"
#include "construction/home/HomeView.h"
#include "core/geometry/VectorExtensions.h"
#include "inventory/shop/ClothShopView.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Scenes.h"
#include "player/respawn/PlayerRespawnPoint.h"
#include "quests/world/QuestNpcSpawnPoint.h"
#include "quests/world/QuestTransportSpawnPoint.h"
#include "vehicles/body/Car.h"
#include "world/districts/DistrictView.h"
#include "world/levels/AppScenes.h"

#include <algorithm>

namespace Vantor {

// The smallest rectangle around both. A Rect is a corner and a size, so the far corners are worked
// out first. On one axis, 0 with size 4 and 3 with size 6 end at 4 and 9, which gives 0 with size
// 9.
static Rect Around(const Rect& a, const Rect& b) {
    Vector2 least(std::min(a.Min.x, b.Min.x), std::min(a.Min.y, b.Min.y));
    Vector2 farA = a.Min + a.Size, farB = b.Min + b.Size;
    return {least, Vector2(std::max(farA.x, farB.x), std::max(farA.y, farB.y)) - least};
}

// The ground area of a part, seen from above, from the positions of its roots and the bounds of
// its colliders.
static Rect FindArea(const Scene& part) {
    std::optional<Rect> area;
    // The optional is empty until the first rectangle arrives, so the area is not stretched to
    // include some starting value.
    auto add = [&](const Rect& more) { area = area ? Around(*area, more) : more; };
    // A root counts as a rectangle without size, which gives even a part without colliders a
    // location.
    for (const Object* root : part.Roots()) add({ToXZ(root->Position()), {}});
    for (const Collider* collider : part.Components<Collider>(Inactive::Include)) add(ToXZ(collider->WorldBounds()));
    return area.value_or(Rect());
}

LevelPreprocessConfig::LevelPreprocessConfig() {
    for (const Scene& scene : Scenes::Open()) {
        int part = AppScenes::FindPartIndex(scene.Name());
        // A negative index marks a scene that is not a part of the level. It adds nothing to the
        // tables.
        if (part < 0) continue;
        PartBindings.push_back({part, FindArea(scene)});
        for (const BattleAreaActivity* activity : scene.Components<BattleAreaActivity>(Inactive::Include))
            BattleAreaActivityPreprocessConfigs.push_back(activity->CreatePreprocessConfig());
        for (const CompetitiveRaceTrack* track : scene.Components<CompetitiveRaceTrack>(Inactive::Include))
            CompetitiveRacePreprocessConfigs.push_back({track->Id(), track->PlayerTransport().Position()});
        // Keeps the address of the point's config instead of a copy, so that config must live as
        // long as this entry is used.
        for (const FarmSpawnPoint* point : scene.Components<FarmSpawnPoint>(Inactive::Include))
            FarmItemPreprocessConfigs.push_back({point->Id(), point->GetObject().Position(), &point->Config(), point->ManualSpawn()});
        // Points without an id are left out, so this list may be shorter than the number of points
        // in the scenes.
        for (const RobberySpawnPoint* point : scene.Components<RobberySpawnPoint>(Inactive::Include))
            if (!point->Id().empty()) RobberyItemPreprocessConfigs.push_back({point->Id(), point->StandPosition()});
        // The offset comes from the car's prefab, so it is known before the car has been spawned.
        for (const QuestTransportSpawnPoint* point : scene.Components<QuestTransportSpawnPoint>(Inactive::Include))
            QuestTransportSpawnPointPreprocessConfigs.push_back({point->Id(), point->Position(), point->CarPrefab().QuestPointYOffset()});
        for (const QuestNpcSpawnPoint* point : scene.Components<QuestNpcSpawnPoint>(Inactive::Include))
            QuestNpcSpawnPointPreprocessConfigs.push_back({point->Id(), point->GetObject().Position()});
        // The first spot of a business creates its list. Further spots are appended, also those
        // from other parts.
        for (const BusinessSpotView* spot : scene.Components<BusinessSpotView>(Inactive::Include))
            BusinessSpots[spot->BusinessId().Value].push_back(spot->GetObject().Position());
        for (const auto* spot : scene.Components<TransportDeliveryBusinessSpot>(Inactive::Include))
            TransportDeliveryBusinessSpots[spot->BusinessId().Value].push_back(spot->GetDeliveryTargetPlacement());
        for (const auto* point : scene.Components<TransportDeliverySpawnPoint>(Inactive::Include))
            TransportDeliverySpawnPointIds.push_back(point->QuestTransportSpawnPointId());
        for (const auto* point : scene.Components<CargoDeliverySourcePoint>(Inactive::Include))
            CargoDeliverySourcePointConfigs.push_back(
                {point->GetObject().Position(), ToEuler(point->GetObject().Rotation()), point->PilePosition(), point->PileRotation()});
        for (const TaxiPassengerPoint* point : scene.Components<TaxiPassengerPoint>(Inactive::Include))
            TaxiPassengerPointSpecifications.push_back({point->Position(), ToEuler(point->Rotation())});
        // Each point gives two placements, one for the vehicle and one for the passenger.
        for (const TaxiTargetPoint* point : scene.Components<TaxiTargetPoint>(Inactive::Include))
            TaxiTargetPointSpecifications.push_back({point->TransportTargetPosition(), ToEuler(point->TransportTargetRotation()),
                point->PassengerFinalPosition(), ToEuler(point->PassengerFinalRotation())});
        for (const HomeView* home : scene.Components<HomeView>(Inactive::Include)) HomesData.Add(home->Id(), home->GetObject().Position());
        for (const ClothShopSpawnPoint* point : scene.Components<ClothShopSpawnPoint>(Inactive::Include))
            ClothShopSpawnPointPreprocessConfigs.push_back({point->Id(), point->GetObject().Position()});
        // A district may consist of several areas, each flattened to a rectangle. Views are not
        // merged: two with the same district id give two entries.
        for (const DistrictView* view : scene.Components<DistrictView>(Inactive::Include)) {
            DistrictSpecification& district = DistrictSpecifications.emplace_back(view->DistrictId());
            for (const AreaChecker* area : view->Areas()) district.XzRects.push_back(ToXZ(area->GetBounds()));
        }
        for (const PlayerRespawnPoint* point : scene.Components<PlayerRespawnPoint>(Inactive::Include))
            PlayerRespawnPointSpecifications.push_back(point->CreateSpecification());
    }
    // Orders the parts by index, whatever order the scenes were visited in. The other lists keep
    // the order of the visit.
    std::ranges::sort(PartBindings, {}, &PartBinding::PartIndex);
}

// The span looks into the stored list, so it must not outlive this object. An unknown business
// gives an empty span, not an exception.
std::span<const Vector3> LevelPreprocessConfig::GetBusinessSpotWorldPoints(const BusinessId& id) const {
    const std::vector<Vector3>* points = BusinessSpots.Find(id.Value);
    return points ? std::span(*points) : std::span<const Vector3>();
}

// Names the businesses that have at least one BusinessSpotView. One that has only a
// TransportDeliveryBusinessSpot is not included.
std::vector<BusinessId> LevelPreprocessConfig::GetLevelBusinessIds() const {
    std::vector<BusinessId> ids;
    for (const auto& [id, points] : BusinessSpots) ids.push_back({id});
    return ids;
}

// Serves the getters below, for entry types with an Id. It throws for an unknown id, so a misspelt
// one shows up at once and is not taken for a position.
template <class T> static const T& FindPlaceById(const std::vector<T>& places, std::string_view id) {
    if (const T* found = FindBy(places, id, &T::Id)) return *found;
    throw InvalidOperation("The level has no place " + std::string(id));
}

Vector3 LevelPreprocessConfig::GetCompetitiveRacePlayerTransportPosition(std::string_view trackId) const {
    return FindPlaceById(CompetitiveRacePreprocessConfigs, trackId).PlayerTransportPosition;
}

Vector3 LevelPreprocessConfig::GetQuestTransportSpawnPosition(std::string_view id) const {
    return FindPlaceById(QuestTransportSpawnPointPreprocessConfigs, id).Position;
}

// Reads the same entry as GetQuestTransportSpawnPosition, so an id that is valid for one is valid
// for both.
float LevelPreprocessConfig::GetQuestTransportPointerYOffset(std::string_view id) const {
    return FindPlaceById(QuestTransportSpawnPointPreprocessConfigs, id).PointerYOffset;
}

// Also answers while the point's part is inactive, because the position was copied at
// construction.
Vector3 LevelPreprocessConfig::GetQuestNpcSpawnPosition(std::string_view id) const {
    return FindPlaceById(QuestNpcSpawnPointPreprocessConfigs, id).Position;
}

} // namespace Vantor
