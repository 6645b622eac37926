#pragma once

#include "bandits/behaviour/NpcStateMachine.h"
#include "city_life/citizens/CitizenConfig.h"
#include "units/character/Character.h"

#include <vector>

namespace Vantor {

// Flees from a threat in a series of short runs, until the owner leaves the state.
class PanicNpcState final : public Owner, public INpcState {
public:
    PanicNpcState(Character& character, const PanicConfig& config) : _config(config), _character(character) {}

    void SetThreat(Ref<IUnitView> threatUnit) { _threatUnit = threatUnit; }

    bool IsFinished() const { return _isFinished; } // it has fled long enough

    bool IsFleeing() const { return _runRoutine.IsRunning(); } // false once the threat is gone

    void Enter() override;
    void Exit() override;

private:
    Routine RunRoutine();
    bool TryTakeEscapePath();

    const PanicConfig& _config;
    Ref<Character> _character;
    Ref<IUnitView> _threatUnit;
    RoutineHandle _runRoutine;
    bool _isFinished = false;
};

} // namespace Vantor
