#pragma once

#include "core/services/Services.h"
#include "player/hub/PlayerSkillBlocker.h"
#include "player/vehicles/PlayerCarEntererComponent.h"
#include "player/vehicles/PlayerEnterTransportLookup.h"

#include <vector>

namespace Vantor {

class CarPlayerController;
class CharacterTransportService;
class Player;
class PlayerCombatController;
class PlayerService;
struct TransportEnterEventArgs;
struct TransportExitEventArgs;
class TransportService;
class UITransportEnterButton;

// The player's side of taking and leaving cars: outlines the car in reach, works the enter button, runs the player to the door and puts the
// player's controls on the car. `PlayerService` updates it every frame, after the movement.
class PlayerCarEnterer final : public Owner, public IBlockableSkillListener {
public:
    PlayerCarEnterer(Player& player, CarPlayerController& carPlayerController, PlayerCombatController& combatController,
        PlayerCarEntererComponent& component);

    Holds EnteringForbidden, ExitingForbidden;

    void Init();
    void Update();
    void Disable();

    void OnEnterPress() { RunToCar(_target); }

    void OnExitPress();
    void ForceEnterCar(Car& car); // for features that hand the player a car

    void ForceRunAndSitInCar() { RunToCar(_target); } // not used in this city

    Car* TargetCar() const { return _target.Car.Get(); } // the outlined one

    Car* AutoRunTargetCar() const { return _run.Car.Get(); }

    void AddIgnoredCar(Car& car) { _enterTransportLookup.AddIgnored(car); }

    void RemoveIgnoredCar(Car& car) { _enterTransportLookup.RemoveIgnored(car); }

    void AddAvailableToInteractCar(Car& car); // while there are any, only these offer entry

    void ResetAvailableToInteractCars() { _availableCars.clear(); }

    // While the skill is locked, cars with a driver offer no entry.
    PlayerSkillType SkillType() const override { return PlayerSkillType::ThiefCar; }

    void Block() override { _blocked = true; }

    void Unblock() override { _blocked = false; }

private:
    void StepOutOfSolidCar();
    bool MustBeOnFoot() const;
    void UpdateOnFoot();
    void SetTarget(const PlayTransportEnterContext& target);

    void RunToCar(PlayTransportEnterContext door);
    bool IsRunLost() const;
    Function<void()> WhileThisRun(void (PlayerCarEnterer::*step)());
    void OnArrived();
    void OnCarStopped();
    void OnBrokenIn();
    void EnterCar();
    void DropEntry();

    bool IsOwn(const Car& car, const Character& character) const;
    void OnCarEntered(const TransportEnterEventArgs& args);
    void OnCarEnteringCanceled(const TransportEnterEventArgs& args);
    void OnCarExiting(const TransportExitEventArgs& args);
    void BackOnFoot();
    void SetJoystickBig(bool isBig);

    Player& _player;
    CarPlayerController& _carPlayerController;
    PlayerCombatController& _combatController;
    PlayerCarEntererComponent& _component;
    UITransportEnterButton& _button;
    PlayerEnterTransportLookup _enterTransportLookup;
    Uses<PlayerService> _playerService;
    Uses<TransportService> _transportService;
    Uses<CharacterTransportService> _characterTransportService;

    PlayTransportEnterContext _target; // the outlined car, which the button means
    PlayTransportEnterContext _run; // from the press until the entry begins
    int _runNumber = 0; // callbacks of an earlier run are ignored
    std::vector<Ref<Car>> _availableCars;
    RoutineHandle _cancelledTimer;
    float _swallowedTime = 0; // s that the player has stood inside a car's hull
    bool _blocked = false;
    Undo _seatedPlayer; // has no control on foot
};

} // namespace Vantor
