#pragma once

#include "player/attacker/AttackerTargeting.h"
#include "player/attacker/PlayerAttackerConfig.h"

namespace Vantor {

// Turns the player towards the target at a limited speed, and tells the animator when to aim.
class MovementAndRotationHandler final : public Owner {
public:
    MovementAndRotationHandler(Character& character, const PlayerAttackerConfig& config, const AttackerTargeting& targeting)
        : _character(character), _config(config), _targeting(targeting) {}

    bool IsFixated() const { return _targeting.IsAttacking && _targeting.CanAttack() && _targeting.ShouldAttack(); }

    bool Rotated() const { return _rotated; } // within a degree of the target; keeps its value while not fixated

    void Start();

    void Stop() { _legsRoutine.Stop(); }

    void OnReloadStart() { _isReloading = true; }

    void OnReloadEnd() { _isReloading = false; }

    void SetCombatMovement(bool active);

    static float TurnStep(float heading, float targetHeading, float deltaTime); // the heading after one frame, in degrees

private:
    Routine LegsRoutine();
    void SlowRotateToTarget(float deltaTime);

    Ref<Character> _character;
    const PlayerAttackerConfig& _config;
    const AttackerTargeting& _targeting;
    RoutineHandle _legsRoutine;
    bool _isReloading = false, _rotated = false, _nearRotated = false;
};

} // namespace Vantor
