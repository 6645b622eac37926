#pragma once

#include "core/services/Services.h"
#include "player/hub/PlayerSkillBlocker.h"
#include "world/buildings/DoorEntrance.h"

#include <vector>

namespace Vantor {

class BuildingLockService;
class Player;
class UIOverheadSkillBlocker;

// Finds the nearest door in reach that the player may hack.
class PlayerBuildingEnterLookUp {
public:
    DoorEntrance* TryGetNearestEntrance(Vector3 player);

private:
    Uses<BuildingLockService> _buildingLockService;
    std::vector<DoorEntrance*> _entrances;
};

// Hacks the door of a heist building while the player stands still before it. PlayerService updates it every frame.
class PlayerEnterInBuilding final : public Owner, public IBlockableSkillListener {
public:
    explicit PlayerEnterInBuilding(Player& player) : _player(player) {}

    void Update();
    void OpenDoor(DoorEntrance& entrance);

    PlayerSkillType SkillType() const override { return PlayerSkillType::Graffiti; }

    void Block() override;
    void Unblock() override;

private:
    void ShowBlocker(DoorEntrance* entrance);
    void UpdateEntranceArea(DoorEntrance* entrance);
    Routine OpenDoorRoutine(Ref<DoorEntrance> entrance);

    Player& _player;
    Uses<BuildingLockService> _buildingLockService;
    PlayerBuildingEnterLookUp _enterLookUp;
    Ref<UIOverheadSkillBlocker> _blockerOverhead; // while the skill is locked
    Ref<DoorEntrance> _prevEntrance;
    RoutineHandle _opening;
};

} // namespace Vantor
