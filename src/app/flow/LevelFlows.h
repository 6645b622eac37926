#pragma once

#include "app/flow/GameplayFlowSceneSetup.h"
#include "app/scenes/CityLoadService.h"

namespace Vantor {

// What differs between cities and dungeons in a session. How a level is entered:
class IEnterFlow : public IService {
public:
    virtual void Init() = 0;
    virtual Routine RunRoutine() = 0;
};

// What comes when its quest line is done:
class IExitFlow : public IService {
public:
    virtual void Init() = 0;
    virtual Routine RunRoutine() = 0;
};

// And what else happens when the player dies and does not get up on the spot:
class IReviveLogicProvider : public IService {
public:
    virtual void Provide() = 0;
};

// Plays the city's intro when the player has just come there, and gives the HUD back if he knows it already.
class CityEnterFlow final : public Owner, public IEnterFlow {
public:
    void Init() override;
    Routine RunRoutine() override;

private:
    Uses<CityLoadService> _cityLoadService;
    Uses<GameplayFlowSceneSetup> _gameplayFlowSceneSetup;
    bool _autoSaveEnabled = false; // he has passed the quest step that does so
};

class DungeonEnterFlow final : public Owner, public IEnterFlow {
public:
    void Init() override;
    Routine RunRoutine() override;
};

// Moves on to the next city. Islands are left by their mission, and nobody comes to one by accident.
class CityExitFlow final : public Owner, public IExitFlow {
public:
    void Init() override {}

    Routine RunRoutine() override;

private:
    Uses<CityLoadService> _cityLoadService;
    Uses<GameStateService> _gameStateService;
};

class CityReviveLogicProvider final : public Owner, public IReviveLogicProvider {
public:
    void Provide() override {}
};

class DungeonReviveLogicProvider final : public Owner, public IReviveLogicProvider {
public:
    void Provide() override;

private:
    Uses<CityLoadService> _cityLoadService;
};

} // namespace Vantor
