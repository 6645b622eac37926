#pragma once

#include "bandits/behaviour/NpcStateMachine.h"
#include "bandits/behaviour/PointsWalkConfig.h"
#include "platform/tweens/Tween.h"
#include "units/character/Character.h"
#include "world/streaming/WalkPointService.h"

#include <span>

namespace Vantor {

// Walks the route of a spawn point, back and forth or in a loop. Waits for cars in the way and steps around people.
class PointsWalkNpcState final : public Owner, public INpcState, public IInitiableNpcState {
public:
    struct WalkState {
        int CurrentPoint = 0; // the one reached last
        int Direction = 1; // or -1
    };

    PointsWalkNpcState(Character& character, const PointsWalkConfig& config, Object* spawnPointTransform = nullptr);

    void Init() override; // applies a bandit's perks to the speed
    void Enter() override;
    void Exit() override;

    bool CanWalk() const { return !Route().empty(); }

    WalkState GetState() const { return _currentWalkState; }

    void SetState(WalkState state);

    void OverrideWalkSpeed(float newWalkSpeed) { _overrideSpeed = newWalkSpeed; }

private:
    std::span<const Ref<WalkPoint>> Route() const;

    float GetSpeed() const { return _overrideSpeed > 0 ? _overrideSpeed : _config.Speed * _moveSpeedMultiplier; }

    int CalcClosestPointIndex() const;
    void UpdateMoveDirection();
    void UpdateAnimatorSpeed();
    void RotateToMoveDirection();
    bool IsCarInFront() const;
    Character* CharacterInFront() const;

    Routine MoveByPointsRoutine();
    RoutineOf<bool> WaitUntilCarGoAway();
    Routine WalkFromSide(Vector3 other, Vector3 nextPoint);

    Ref<Character> _character;
    Ref<NavAgent> _agent;
    const PointsWalkConfig& _config;
    Ref<Object> _spawnPointTransform;
    std::span<const Ref<WalkPoint>> _walkPoints;
    WalkState _currentWalkState;
    RoutineHandle _runRoutine;
    Tween _facing; // away from a car that stays
    float _moveSpeedMultiplier = 1;
    float _overrideSpeed = -1; // m/s; used only when above 0
};

} // namespace Vantor
