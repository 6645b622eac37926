/*
 * Sorts the buildings of each added scene into quest-locked, heist, shut and open ones, then runs
 * the heist cycle. A heist building moves between two collections, the unlocked set and the
 * respawn map; in neither, it is locked and can be hacked. OnUpdate notices the player entering
 * and leaving and ends countdowns that have run out. The visual exists only after OnPlayerCreated,
 * and entering, leaving and closing need it.
 */
#include "construction/heists/BuildingLockService.h"

#include "construction/heists/BuildingObjectsService.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "units/character/Player.h"

namespace Vantor {

void BuildingLockService::AddScene(Scene scene) {
    OrderedSet<std::string> questIds;
    for (const auto& step : Services::Get<QuestLineStateService>().FindOrderedSegments<UnlockBuildingConfig>()) {
        questIds.Add(step.Config.Id);
        if (step.IsDone) _unlockedIds.Add(step.Config.Id);
    }
    for (Building* building : FindAllPlaced<Building>(scene)) {
        if (questIds.Contains(building->Id())) {
            // The set also holds ids passed to Unlock before this scene came. An unlocked quest
            // building is left as it stands and does not join the heists.
            if (!_unlockedIds.Contains(building->Id())) Lock(*building);
        } else if (building->State() == BuildingState::AvailableForHeist) {
            AddBuildingToHeist(*building);
        } else if (building->State() != BuildingState::AlwaysOpen) {
            SetEntranceBlocked(*building, true);
        }
    }
}

void BuildingLockService::OnPlayerCreated(Player& player) {
    _visual.emplace(player.GetObject(), _config.DistanceToShowEnter, _config.DistanceToHideEnter);
    // Catches up on heist buildings that were added before the player existed; later ones are
    // passed on by AddBuildingToHeist.
    for (const Ref<Building>& building : _activeBuildings) _visual->AddBuilding(*building);
}

void BuildingLockService::OnUpdate() {
    if (!_visual) return;
    FollowPlayer();
    UpdateTimers(float(Clock::Time()));
    // A countdown that ends while the player is indoors turns area flags back on through
    // RemoveTimer. Skipping the update keeps those areas out of sight until the player leaves.
    if (!IsInsideBuilding()) _visual->UpdateAreas();
}

// Buildings that a quest opens

void BuildingLockService::Lock(Building& building) {
    SetEntranceBlocked(building, true);
    _lockedBuildings.Add(building);
}

void BuildingLockService::Unlock(const std::string& id) {
    // Recorded before the search, so an id whose building is not here yet still counts in
    // AddScene.
    _unlockedIds.Add(id);
    auto found = std::ranges::find(_lockedBuildings, id, [](const Ref<Building>& building) { return building->Id(); });
    if (found == _lockedBuildings.end()) return;
    // Taken before the removal, after which the iterator must not be used.
    Building& building = **found;
    _lockedBuildings.Remove(building);
    SetEntranceBlocked(building, false);
}

void BuildingLockService::SetEntranceBlocked(const Building& building, bool isBlocked) {
    for (const Ref<DoorEntrance>& entrance : building.Entrances()) {
        // Closing comes before blocking, as this call is meant for a door that is not blocked.
        if (isBlocked) entrance->SetOpenedAnimatedIfUnblocked(false);
        entrance->SetBlocked(isBlocked);
    }
}

// Hacking

void BuildingLockService::GetAvailableToUnlockEntrances(std::vector<DoorEntrance*>& buffer) const {
    buffer.clear();
    for (const auto& [entrance, building] : _entrancesOfBuilding)
        if (!_unlockedBuildings.Contains(building) && !_buildingsOnRespawn.Contains(building)) buffer.push_back(entrance.Get());
}

bool BuildingLockService::IsPointInsideEnterArea(const DoorEntrance& entrance, Vector3 point) const {
    // Before the player exists there are no areas, so the answer is false.
    return _visual && _visual->IsPointInside(BuildingOf(entrance), point);
}

void BuildingLockService::UnlockBuildingByEntrance(const DoorEntrance& entrance) {
    _unlockedBuildings.Add(BuildingOf(entrance));
    SetEntranceBlocked(BuildingOf(entrance), false);
    HideEntranceArea(entrance);
}

// Heists

void BuildingLockService::AddBuildingToHeist(Building& building) {
    _activeBuildings.Add(building);
    for (const Ref<DoorEntrance>& entrance : building.Entrances()) {
        _entrancesOfBuilding[entrance] = building;
        entrance->SetBlocked(true);
    }
    if (_visual) _visual->AddBuilding(building);
}

// The player has left only when clear of the doors, which would otherwise close on the threshold.
void BuildingLockService::FollowPlayer() {
    constexpr float clearOfDoor = 2; // m
    Building* around = _playerService->BuildingWithPlayer();
    // Stepping straight from one heist building into another takes two updates: the first exits,
    // the next enters.
    if (around == BuildingWithPlayer()) return;
    if (_buildingWithPlayer) {
        Vector3 player = _playerService->Player().Position();
        // At 1.5 m from a door the player still counts as inside; at 2 m from the nearest one the
        // exit goes through.
        auto isNear = [&](const Ref<DoorEntrance>& door) { return Distance(door->GetObject().Position(), player) < clearOfDoor; };
        if (std::ranges::none_of(_buildingWithPlayer->Entrances(), isNear)) ExitFromBuilding(BuildingWithPlayer());
    } else if (_activeBuildings.Contains(*around)) {
        // The building is not null here: it differs from the stored one, which is null in this
        // branch.
        EnterInBuilding(*around);
    }
}

void BuildingLockService::EnterInBuilding(Building& building) {
    _buildingWithPlayer = building;
    // Entering during a countdown cancels it, so the loot reset that was due at its end does not
    // happen.
    _buildingsOnRespawn.Remove(building);
    // Must precede HideAreas, because removing a countdown shows areas again.
    _visual->RemoveTimer(building);
    _unlockedBuildings.Add(building); // however the player got in, the way out is open
    SetEntranceBlocked(building, false);
    for (const Ref<DoorEntrance>& entrance : building.Entrances()) entrance->SetInviting(false);
    _visual->HideAreas();
    _visual->HideTimers();
    _visual->RemoveUnlockedBuilding(building);
    _buildingObjectsService->ShowBuildingHandOverheads(building);
}

void BuildingLockService::ExitFromBuilding(Building* building) {
    _buildingWithPlayer = nullptr;
    if (building && _activeBuildings.Contains(*building)) Close(*building);
    // Comes after Close, whose new countdown makes Show pass over this building. The other way
    // round, its areas would return beside the countdown.
    _visual->Show();
    _visual->ShowTimers();
}

void BuildingLockService::CloseAllBuildings() {
    // A copy, since Close removes the element from this very set.
    for (Ref<Building> building : _unlockedBuildings) {
        Close(*building);
        _visual->HideAreas();
    }
}

void BuildingLockService::Close(Building& building) {
    _unlockedBuildings.Remove(building);
    // Closed at 100 s with a lock time of 60 s, the building respawns at 160 s.
    _buildingsOnRespawn[building] = float(Clock::Time()) + _config.LockTimeSec;
    SetEntranceBlocked(building, true);
    _visual->RemoveUnlockedBuilding(building);
    _visual->AddTimer(building);
    _buildingObjectsService->HideBuildingHandOverheads(building);
}

void BuildingLockService::UpdateTimers(float now) {
    for (const auto& [key, end] : _buildingsOnRespawn) {
        Building& building = *key;
        float left = std::max(end - now, 0.f);
        // Progress falls from 1 to 0: 30 s left of 60 gives 0.5. A lock time of zero would divide
        // zero by zero, so it reports 1 and ends in the same pass.
        _visual->UpdateBuildingTimers(building, left, _config.LockTimeSec == 0 ? 1 : left / _config.LockTimeSec);
        if (left > 0) continue;
        _buildingObjectsService->TryResetSpawnObjects(building);
        _buildingObjectsService->SpawnObjects(building);
        _visual->RemoveTimer(building);
        // The doors stay blocked. Leaving the map is what makes the building hackable again.
        _buildingsOnRespawn.Remove(building);
    }
}

void BuildingLockService::GetAllUnlockedBuildings(std::vector<Building*>& buffer) const {
    buffer.clear();
    // Includes the building the player is in, since entering adds it to the set.
    for (const Ref<Building>& building : _unlockedBuildings) buffer.push_back(building.Get());
}

void BuildingLockService::GetAllBuildingsOnRespawn(std::vector<Building*>& buffer) const {
    buffer.clear();
    for (const auto& [building, end] : _buildingsOnRespawn) buffer.push_back(building.Get());
}

} // namespace Vantor
