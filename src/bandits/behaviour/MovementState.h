#pragma once

#include "bandits/behaviour/MovementConfigs.h"
#include "bandits/behaviour/NpcStateMachine.h"
#include "units/character/Character.h"

namespace Vantor {

// The chase: runs to the target until it is within the attack distance with a clear line, then stands and faces it.
class MovementState final : public Owner, public INpcState, public IInitiableNpcState {
public:
    MovementState(Character& character, const MeleeFollowConfig& config) : _character(character), _config(config) {}

    void SetTarget(Character& target) { _target = target; }

    bool IsNear() const { return IsNearIgnoringWalls() && !HasObstacleGameplay(); } // an attack move may start

    bool IsNearIgnoringWalls() const { return DistanceToTarget() < _config.OptimalAttackDistance; }

    bool HasObstacleGameplay() const { return !_config.IgnoreWalls && (_obstacleNoticedTimer > 0 || HasObstacle()); }

    float DistanceToTarget() const { return Distance(_target->Position(), _character->Position()); }

    bool HasObstacle() const;

    void Init() override;
    void Enter() override;
    void Exit() override;

private:
    Routine ChaseRoutine();
    void Chase();
    void RunToTarget();
    void StopAndLookAtTarget();

    Ref<Character> _character, _target;
    const MeleeFollowConfig& _config;
    RoutineHandle _runRoutine;
    float _obstacleNoticedTimer = -1; // s that the bandit runs on after the line has cleared
    float _speedMultiplier = 1;
    mutable int64_t _obstacleFrame = -1; // the chase and the behaviour both ask each frame; one ray answers both
    mutable bool _hasObstacle = false;
};

} // namespace Vantor
