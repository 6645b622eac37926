/*
 * Runs a character's death as a timed routine, or jumps to its end state. Both overloads lead to
 * Die, which keeps a plain reference to the character across its waits.
 */
#include "units/character/CharacterDeathService.h"

#include "ui/developer/DebugStateService.h"
#include "units/model/CharacterUnitService.h"
#include "units/skin/CharacterSkin.h"

namespace Vantor {

static Routine Die(Character& character, Vector3 impulse) {
    constexpr float Fall = 4, LongFall = 40, Lie = 4; // seconds
    character.Stun();
    co_await NextFrame();
    character.Skin().ToRagdoll(impulse);
    // The setting is read once, when the fall begins. A normal death waits 4 + 4 = 8 seconds, a
    // long one 40 + 4 = 44.
    co_await Seconds(Services::Get<DebugStateService>().IsLongCharacterDeathEnabled ? LongFall : Fall);
    character.Skin().FreezeRagdoll();
    co_await Seconds(Lie);
    character.Skin().ToAnimator(false);
}

Routine CharacterDeathService::CreateDeathRoutine(Character& character, Vector3 ragdollImpulse) const {
    return Die(character, ragdollImpulse).On(character);
}

Routine CharacterDeathService::CreateDeathRoutine(Character& character) const {
    const DeathContext* death = Services::Get<CharacterUnitService>().TryGetDeathContext(character);
    // Without a recorded death the impulse is zero, and the routine still plays.
    return CreateDeathRoutine(character, death ? death->Impulse : Vector3());
}

void CharacterDeathService::DeathFastForward(Character& character) const {
    character.Stun();
    character.Skin().ToAnimator(false);
}

} // namespace Vantor
