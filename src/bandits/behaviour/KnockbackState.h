#pragma once

#include "bandits/behaviour/NpcStateMachine.h"
#include "combat/weapons/KnockbackModifierConfig.h"
#include "units/character/Character.h"

namespace Vantor {

// Pushes a bandit along a shot, and with some chance leaves it dazed for a while.
class KnockbackState final : public Owner, public INpcState {
public:
    explicit KnockbackState(Character& character) : _character(character) {}

    void SetKnockbackValues(const KnockbackStateContext& context) { _currentContext = context; }

    bool IsFinished() const { return _isFinished; }

    bool IsInKnockout() const { return false; } // neither variant puts the bandit on the ground: it can always be shot at

    void Enter() override;
    void Exit() override;

private:
    Routine KnockbackRoutine();
    Routine Push();
    void SetStunPose(bool isOn);

    Ref<Character> _character;
    KnockbackStateContext _currentContext;
    RoutineHandle _runRoutine;
    bool _isFinished = false, _isInStunPose = false;
};

} // namespace Vantor
