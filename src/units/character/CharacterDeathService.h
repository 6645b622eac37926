#pragma once

#include "core/services/Services.h"
#include "units/character/Character.h"

namespace Vantor {

// Plays a character's death: it falls as a ragdoll, lies for a while, and ends upright and stunned. The caller then removes or revives it.
class CharacterDeathService final : public Owner, public IService {
public:
    Routine CreateDeathRoutine(Character& character) const; // with the impulse of the killing hit
    Routine CreateDeathRoutine(Character& character, Vector3 ragdollImpulse) const;
    void DeathFastForward(Character& character) const; // jumps to the state at the end of the routine; not used in this city
};

} // namespace Vantor
