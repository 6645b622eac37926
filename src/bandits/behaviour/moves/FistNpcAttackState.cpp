/*
 * Swings once and leaves the outcome to the animation: the attack routine triggers the clip and
 * keeps turning the bandit, while events from the clip deal the damage and end the swing. The two
 * sides meet in two flags, one for being in the move and one for a swing under way.
 */
#include "bandits/behaviour/moves/FistNpcAttackState.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"

namespace Vantor {

void FistNpcAttackState::Init() {
    NpcAttackState::Init();
    if (_config.Prefab) _weapon.Hold(PutInHand(**_config.Prefab));
    auto& events = *_character->Get<CharacterAnimatorEvents>();
    events.FistsAttacked.Subscribe(*this, &FistNpcAttackState::OnFistsAttacked);
    events.FistsAttackEnded.Subscribe(*this, [this] { _isAttackAnimating = false; });
}

void FistNpcAttackState::Enter() {
    _inCombat = true;
    NpcAttackState::Enter();
}

void FistNpcAttackState::Exit() {
    // An impact event that arrives after this is ignored by OnFistsAttacked.
    _inCombat = _isAttackAnimating = false;
    NpcAttackState::Exit();
}

Routine FistNpcAttackState::AttackRoutine() {
    constexpr float longestSwing = 3; // s, in case a clip never raises its end event
    if (HasNoTarget()) co_return;
    // Set before the trigger, so that the end event cannot be overwritten.
    _isAttackAnimating = true;
    Animator().TriggerAttack();
    for (float t = 0; _isAttackAnimating && t < longestSwing; t += Clock::Delta()) {
        TurnForBlow();
        co_await NextFrame();
    }
    co_await Seconds(Hastened(_config.PauseAfterAttack));
    EndAttack();
}

// The bandit faces a little to the right of the target, since the blow swings across to the left.
void FistNpcAttackState::TurnForBlow() {
    constexpr float offset = -17; // degrees
    // The offset grows with attack speed: at 1.5 it is -25.5 degrees.
    FaceDirection(*_character, ToXZ(Rotate(ToXZ(ToTarget()), offset * _multipliers.AttackSpeed), 0));
}

void FistNpcAttackState::OnFistsAttacked() {
    if (!_inCombat || HasNoTarget()) return;
    Vector3 way = ToTarget(), facing = _character->GetObject().Forward();
    // Tested at the impact and not at the start, so a target that has left the cone by then is
    // spared.
    if (!InConeXZ(way, _config.Distance, _config.Angle, facing)) return;
    Hurt(_config.Damage, DamageType::Melee, facing);
    PlayNpcAttackSound(_character->Position(), WeaponSound::Fists);
    Services::Get<PlayerService>().SetAdditionalVelocity(Normalize(Flat(way)) * _config.PushVelocity);
}

} // namespace Vantor
