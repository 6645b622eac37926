/*
 * Chooses where the player appears, from the level's full list of points and a smaller list of
 * those available now. OnAwake fills the available list and then applies the last respawn change
 * found among the finished quest steps. Returning from a dungeon and lookups by id search the full
 * list, while ordinary revivals take the nearest available point. The default point is the last
 * resort.
 */
#include "player/respawn/PlayerRespawnPointsService.h"

#include "core/persistence/StateServices.h"
#include "player/hub/PlayerStateProvider.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "world/districts/DistrictService.h"

namespace Vantor {

void PlayerRespawnPointsService::OnAwake() {
    // The result is not needed here. The call makes sure early that the full list holds at least
    // one point, which the later searches rely on.
    DefaultPoint(); // throws if the level has none
    for (const Point& point : _level->PlayerRespawnPointSpecifications) _points.push_back(&point);
    auto changes = Services::Get<QuestLineStateService>().FindDone<ChangeRespawnPointConfig>();
    if (!changes.empty()) SetAvailableSpawnPoints(changes.back()->AvailableSpawnPointIds);
}

void PlayerRespawnPointsService::SetAvailableSpawnPoints(std::span<const std::string> availableSpawnPointIds) {
    _points.clear();
    for (const std::string& id : availableSpawnPointIds) {
        // An id without a point in this level is skipped, so the list can end up empty. The order
        // of the ids is kept, and the first one serves as a fallback in GetPointPlacementById.
        if (const Point* point = FindBy(_level->PlayerRespawnPointSpecifications, id, &Point::Id)) _points.push_back(point);
    }
}

// After a dungeon the player appears where it was entered. That point need not be one for revivals.
Pose PlayerRespawnPointsService::GetRespawnPlacement() const {
    const GameState& game = SavedGame();
    const PlayerState& player = Services::Get<IPlayerStateProvider>().Provide();
    const Vector3Light* latest = player.LatestCityPositions.Find(game.CityLoadState.ActiveCityIndex);
    // The flag alone is not enough: without a saved position for the active city there is nothing
    // to measure from, and the choice below applies.
    if (player.SpawnInDungeonSpawnPoint && latest) {
        auto distance = [&](const Point& point) { return Distance(point.Placement.Position, latest->ToVector3()); };
        return std::ranges::min_element(_level->PlayerRespawnPointSpecifications, {}, distance)->Placement;
    }
    // With no saved position, distance says nothing about several points. A single available point
    // is taken whatever its distance, even if it is not the default.
    if (!latest && _points.size() > 1) return DefaultPoint().Placement;
    return GetRespawnPlacement(latest ? latest->ToVector3() : Vector3());
}

Pose PlayerRespawnPointsService::GetRespawnPlacement(Vector3 currentPlayerPosition) const {
    return FindNearest(currentPlayerPosition).Placement;
}

Pose PlayerRespawnPointsService::GetPointPlacementById(std::string_view configPointId) const {
    const Point* point = FindBy(_level->PlayerRespawnPointSpecifications, configPointId, &Point::Id);
    // An unknown id leads to the first available point, and to the default one if none is
    // available.
    return (point ? *point : _points.empty() ? DefaultPoint() : *_points.front()).Placement;
}

// Until this is called, GetRespawnPlacement keeps choosing from all points, including those not
// available for revivals.
void PlayerRespawnPointsService::ForgetDungeon() { Services::Get<IPlayerStateProvider>().Provide().SpawnInDungeonSpawnPoint = false; }

// Prefers points inside a district, but falls back to any point.
auto PlayerRespawnPointsService::FindNearest(Vector3 position) const -> const Point& {
    auto rank = [&](const Point* point) {
        Vector3 place = point->Placement.Position;
        // Pairs compare their first part first, and false sorts before true. A point 50 m away in
        // an unlocked district therefore beats one 10 m away outside; distance decides only
        // between equals.
        return std::pair(!Services::Get<DistrictService>().IsPointInUnlockedDistrict(place), Distance(place, position));
    };
    auto nearest = std::ranges::min_element(_points, {}, rank);
    return nearest == _points.end() ? DefaultPoint() : **nearest;
}

auto PlayerRespawnPointsService::DefaultPoint() const -> const Point& {
    // Searches the full list, so the default point is found even when a respawn change has left it
    // out of the available ones.
    const Point* point = FindBy(_level->PlayerRespawnPointSpecifications, true, &Point::IsDefault);
    if (!point) throw InvalidOperation("This level has no default PlayerRespawnPoint");
    return *point;
}

} // namespace Vantor
