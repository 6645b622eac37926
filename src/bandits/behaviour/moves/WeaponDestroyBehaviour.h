#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

class Character;
class WeaponView;

// Owns the weapon model in a bandit's hand: drops it when the bandit dies, and destroys it in the end.
class WeaponDestroyBehaviour {
public:
    void Hold(WeaponView& weapon);
    void Drop(Character& character, Vector3 deathImpulse);
    void Complete(); // destroys the model at once, held or dropped

private:
    Ref<WeaponView> _weaponView;
    RoutineHandle _runRoutine;
};

} // namespace Vantor
