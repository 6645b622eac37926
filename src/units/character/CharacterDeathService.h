#pragma once

#include "core/services/Services.h"
#include "units/character/Character.h"

namespace Vantor {

// How people die: they fall, lie for a while, and stand there stunned again. What becomes of them then is up to who has them.
class CharacterDeathService final : public Owner, public IService {
public:
    Routine CreateDeathRoutine(Character& character) const; // thrown as the killing hit did it
    Routine CreateDeathRoutine(Character& character, Vector3 ragdollImpulse) const;
    void DeathFastForward(Character& character) const; // to the end of that
};

} // namespace Vantor
