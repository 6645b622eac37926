#pragma once

#include "world/levels/CityLoadService.h"
#include "world/levels/GameplayFlowSceneSetup.h"

namespace Vantor {

// Runs the start of a level. Cities and dungeons implement these three interfaces differently.
class IEnterFlow : public IService {
public:
    virtual void Init() = 0;
    virtual Routine RunRoutine() = 0;
};

// Runs when the level's quest line is complete.
class IExitFlow : public IService {
public:
    virtual void Init() = 0;
    virtual Routine RunRoutine() = 0;
};

// Called when the player dies and is not revived on the spot.
class IReviveLogicProvider : public IService {
public:
    virtual void Provide() = 0;
};

// Plays the city's intro if the player has just arrived, and shows the HUD if the story has already introduced it.
class CityEnterFlow final : public Owner, public IEnterFlow {
public:
    void Init() override;
    Routine RunRoutine() override;

private:
    Uses<CityLoadService> _cityLoadService;
    Uses<GameplayFlowSceneSetup> _gameplayFlowSceneSetup;
    bool _autoSaveEnabled = false; // the quest step that enables autosave is done
};

class DungeonEnterFlow final : public Owner, public IEnterFlow {
public:
    void Init() override;
    Routine RunRoutine() override;
};

// Moves on to the next city. Islands are skipped: only a robbery mission enters or leaves them.
class CityExitFlow final : public Owner, public IExitFlow {
public:
    void Init() override {}

    Routine RunRoutine() override;

private:
    Uses<CityLoadService> _cityLoadService;
    Uses<GameStateService> _gameStateService;
};

// Rewards the player and leads back to the city.
class DungeonExitFlow final : public Owner, public IExitFlow {
public:
    void Init() override {}

    Routine RunRoutine() override;
};

class CityReviveLogicProvider final : public Owner, public IReviveLogicProvider {
public:
    void Provide() override {}
};

// A death ends the dungeon run: it starts the cooldown and returns to the city.
class DungeonReviveLogicProvider final : public Owner, public IReviveLogicProvider {
public:
    void Provide() override;

private:
    Uses<CityLoadService> _cityLoadService;
};

} // namespace Vantor
