#pragma once

#include "hud/input/RawInput.h"
#include "units/model/UnitService.h"

namespace Vantor {

// The target that the gun tool has given to the attacker, and whether it may be shot at just now.
class AttackerTargeting {
public:
    AttackerTargeting(Character& character, float attackDistance) : _character(character), _attackDistance(attackDistance) {}

    Ref<IUnitView> Target;
    bool IsAttacking = false;

    bool IsTargetAlive() const { return _unitService->IsAlive(Target.Get()); }

    bool ShouldAttack() const { return !_rawInput->TouchingMovement(); } // the player only shoots with the stick released

    bool CanAttack() const { return IsTargetAlive() && Distance(_character->Position(), TargetPosition()) < _attackDistance; }

    Vector3 TargetPosition() const { return _unitService->GetPosition(*Target); }

    Vector3 TargetHitPosition() const { return _unitService->GetHitPosition(*Target); }

private:
    Ref<Character> _character;
    float _attackDistance;
    Uses<UnitService> _unitService;
    Uses<RawInput> _rawInput;
};

} // namespace Vantor
