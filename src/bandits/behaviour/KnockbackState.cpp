/*
 * Plays a knockback as one routine: a push and, if the draw succeeds, a stun pose that outlasts
 * it. SetKnockbackValues has to come before Enter. The end of the routine merely raises the
 * finished flag; leaving the state is up to whoever reads it.
 */
#include "bandits/behaviour/KnockbackState.h"

#include "combat/hazards/NpcModifierAssets.h"
#include "platform/base/Random.h"
#include "platform/content/Content.h"
#include "platform/navigation/NavAgent.h"
#include "units/feedback/CharacterFxService.h"
#include "units/skin/CharacterSkin.h"

#include <utility>

namespace Vantor {

void KnockbackState::Enter() {
    _runRoutine = _character->StartRoutine(KnockbackRoutine());
    _character->Agent()->Speed = 0;
    _character->Agent()->SetEnabled(false);
    _isFinished = false;
}

// The bandit never became a ragdoll, so it only has to be woken: its animator keeps the combat pose.
void KnockbackState::Exit() {
    _runRoutine.Stop();
    // Exit can cut the routine short at any wait, so the pose and the stun are undone here too.
    SetStunPose(false);
    _character->Unstun();
    _character->PhysicsBody()->SetKinematic(false);
    _character->PhysicsBody()->SetVelocity({});
    _character->Agent()->SetEnabled(false);
    _isFinished = true;
}

Routine KnockbackState::KnockbackRoutine() {
    // Lets Enter finish, which disables the agent after starting this routine.
    co_await NextFrame();
    const KnockbackModifierPreset& preset = _currentContext.Preset;
    // Without the first test, a draw of exactly 0 would pass at a chance of 0.
    if (preset.ChanceToKnockout > 0 && GameRandom().Fraction() <= preset.ChanceToKnockout) {
        Services::Get<CharacterFxService>().PlayLooped(
            *_character, *Content::Only<NpcModifierAssets>().FxCharacterStun, preset.FxTime, false);
        SetStunPose(true);
        co_await Push();
        co_await Seconds(preset.FlyTime);
        SetStunPose(false);
    } else {
        co_await Push();
    }
    _isFinished = true;
}

Routine KnockbackState::Push() {
    _character->Stun();
    // A kinematic body ignores impulses, so it is released before the push and frozen again
    // afterwards to end the slide.
    _character->PhysicsBody()->SetKinematic(false);
    co_await NextFrame();
    _character->PhysicsBody()->Push(_currentContext.ImpulseDirection * _currentContext.Preset.PushMultiplier, Force::Impulse);
    co_await Seconds(_currentContext.Preset.PushTime);
    _character->PhysicsBody()->SetKinematic(true);
    _character->Unstun();
}

void KnockbackState::SetStunPose(bool isOn) {
    if (std::exchange(_isInStunPose, isOn) != isOn) _character->Animator().SetInStun(isOn);
}

} // namespace Vantor
