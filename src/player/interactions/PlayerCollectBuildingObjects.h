#pragma once

#include "platform/scene/Object.h"
#include "player/interactions/PlayerHackingPresenter.h"

#include <vector>

namespace Vantor {

class BuildingObjectsService;
class CharacterEnteredBuildingTracker;

// Picks up the objects in reach while the player stands still in a heist building. PlayerService updates it every frame.
class PlayerCollectBuildingObjects final : public Owner {
public:
    PlayerCollectBuildingObjects(const CharacterEnteredBuildingTracker& tracker, const Object& player)
        : _enteredBuildingTracker(tracker), _player(player) {}

    void Update();

    void StopCollect() { _hackingPresenter->Stop(); } // moving, dying or getting into a car stop it too; not used in this city

private:
    Routine PickUpRoutine();
    void Wobble(Object& object) const;

    const CharacterEnteredBuildingTracker& _enteredBuildingTracker;
    const Object& _player;
    Uses<BuildingObjectsService> _buildingObjectsService;
    Own<PlayerHackingPresenter> _hackingPresenter = Make<PlayerHackingPresenter>(false);
    std::vector<Ref<Object>> _currentPickupObjects;
    RoutineHandle _pickUpRoutine;
};

} // namespace Vantor
