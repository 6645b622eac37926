#pragma once

#include "app/dungeon/DungeonEntrances.h"
#include "core/persistence/StateServices.h"
#include "core/services/Hooks.h"
#include "platform/content/Content.h"

namespace Vantor {

// Sends a player who comes into an entrance to the dungeon, keeps the cooldown after a run, and ends a run that was won.
class DungeonService final : public Owner, public IService, public IStart, public IUpdate {
public:
    explicit DungeonService(bool isInside) : _isInside(isInside) {}

    bool IsInside() const { return _isInside; } // the level is the dungeon

    void EnableEntrance() { _enabled = true; } // for this level; otherwise a city's entrances need the story's step, or a completed dungeon

    Vector3 GetEntrancePosition() const { return _entranceSpawner.GetEntrancePosition(); }

    void DebugTeleport(); // not used in this city

    void SetCooldown();

    void ResetTimer() { State().CooldownStartDate = 0; } // not used in this city

    bool IsCooldownRunning() const;

    const std::vector<Reward>& GetRewards() const { return _config.Rewards; }

    Routine CompleteRoutine(); // counts the run, pays and announces the rewards, and returns to the city

    void OnStart() override;
    void OnUpdate() override;

private:
    DungeonState& State() const { return _gameStateService->GetGameState().DungeonState; }

    bool UpdateIsOpened(); // the way out of a dungeon asks for neither the story nor the cooldown, or it could lock the player in
    const DungeonEntranceSpawnPoint* FindEnteredEntrance() const; // null unless the player is in one
    Routine PresentTimerRoutine();

    const DungeonConfig& _config = Content::Only<DungeonConfig>();
    Uses<GameStateService> _gameStateService;
    DungeonEntranceSpawner _entranceSpawner;
    const bool _isInside;
    bool _enabled = false, _isLoading = false;
    bool _isWon = false; // the way out is shut: the reward is still to come, and it leads back by itself
};

} // namespace Vantor
