#pragma once

#include "bandits/behaviour/MovementConfigs.h"
#include "bandits/behaviour/NpcStateMachine.h"
#include "platform/tweens/Tween.h"
#include "units/character/Character.h"

namespace Vantor {

// Walks a calm bandit back to its home and eases it into the pose it had there.
class ReturnToPositionState final : public Owner, public INpcState, public IInitiableNpcState {
public:
    ReturnToPositionState(Character& character, const ReturnToPositionConfig& config) : _character(character), _config(config) {}

    void SetTargetTransform(const Pose& home) { _home = home; }

    bool IsFinished() const { return _isFinished; }

    void Init() override;
    void Enter() override;
    void Exit() override;

private:
    Routine WalkHomeRoutine();

    Ref<Character> _character;
    const ReturnToPositionConfig& _config;
    Pose _home;
    RoutineHandle _runRoutine;
    Tween _move, _turn;
    float _moveSpeedMultiplier = 1;
    bool _isFinished = false;
};

} // namespace Vantor
