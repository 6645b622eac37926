/*
 * Throws one or more grenades after an aiming phase, using a single grenade model in the hand as a
 * prop. PrepareThrow shows the prop and raises the arm, and ThrowGrenade asks GrenadeService for
 * the real grenade and hides the prop. Difficulty multipliers for damage and fuse are read once in
 * Init.
 */
#include "bandits/behaviour/moves/GrenadeNpcAttackState.h"

#include "bandits/spawning/BanditDifficultyService.h"
#include "combat/projectiles/GrenadeService.h"
#include "combat/weapons/WeaponView.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/NumberExt.h"
#include "platform/base/Random.h"
#include "platform/tweens/Tween.h"
#include "units/skin/CharacterSkin.h"

#include <utility>

namespace Vantor {

void GrenadeNpcAttackState::EnableCombatAnimationLayer() {
    Animator().SetAttackMode(WeaponAnimationType::OneHanded);
    Animator().SetAttackStyle(WeaponAnimationStyle::Single);
}

void GrenadeNpcAttackState::Init() {
    _inHandGrenade = PutInHand(*_config.Prefab).GetObject();
    NpcAttackState::Init();
    auto& difficulty = Services::Get<BanditDifficultyService>();
    _explodeDamageMultiplier = difficulty.GetExplodeDamageMultiplier(*_character);
    _timeToExplodeMultiplier = difficulty.GetTimeToExplodeMultiplier(*_character);
}

void GrenadeNpcAttackState::Exit() {
    NpcAttackState::Exit();
    // The exchange clears the flag as it reads it, so a second Exit does not trigger the stop
    // again.
    if (std::exchange(_isArmRaised, false)) Animator().TriggerGrenadeThrowStop(); // the throw was broken off
}

void GrenadeNpcAttackState::Destroy() {
    if (_inHandGrenade) _inHandGrenade->Destroy();
}

Routine GrenadeNpcAttackState::AttackRoutine() {
    Animator().SetSlowAiming(true);
    if (HasNoTarget()) co_return;
    PrepareThrow();
    if (co_await Aim(Slowed(_config.ThrowDelay), _config.ThrowingDistance)) co_await ThrowGrenadeRoutine();
    EndAttack();
}

Routine GrenadeNpcAttackState::ThrowGrenadeRoutine() {
    constexpr float swing = 0.3f; // s from the start of the clip until the grenade leaves the hand
    // The first grenade was already prepared before the aiming, so PrepareThrow is called here
    // from the second one on. A target lost between throws ends the series.
    for (int thrown = 0; !HasNoTarget();) {
        if (thrown > 0) {
            PrepareThrow();
            co_await NextFrame();
        }
        // Cleared before the swing: from here on the throw clip is running, and Exit no longer
        // triggers the stop.
        _isArmRaised = false;
        Animator().TriggerGrenadeThrow();
        co_await Seconds(Slowed(swing));
        ThrowGrenade();
        // Leaves before the pause, so three grenades have two pauses.
        if (++thrown >= _config.GrenadesAmount) break;
        co_await Seconds(Slowed(_config.TimeBetweenThrows));
    }
}

void GrenadeNpcAttackState::PrepareThrow() {
    Object& grenade = *_inHandGrenade;
    grenade.SetLocalPosition({});
    grenade.SetLocalRotation({});
    grenade.SetActive(true);
    // A growth still running from the throw before would fight over the scale.
    KillTweens(grenade);
    grenade.SetLocalScale(Vector3(0.25f));
    ScaleTo(grenade, 1, Slowed(0.5f)).With(Ease::Linear);
    _isArmRaised = true;
    Animator().TriggerGrenadeThrowPreparation();
}

void GrenadeNpcAttackState::ThrowGrenade() {
    Vector3 hand = _character->Skin().PistolPoint().Position();
    Vector3 scatter = ToXZ(GameRandom().InUnitCircle() * _config.LandingRandomness, 0);
    // Projected after the scatter, because the ground may be higher or lower there than under the
    // target.
    Vector3 landing = ProjectToGround(_unitService->GetPosition(*_target) + scatter);
    int damage = RoundToInt(_config.Damage * _explodeDamageMultiplier);
    auto request = ThrowGrenadeContext::CreateFromFlightConfig(
        *_character, hand, landing, damage, _config.ThrowingDistance, _config.Impulse, _config.FlightConfig);
    // A larger multiplier shortens the fuse: 3 s with a multiplier of 2 becomes 1.5 s. It must not
    // be zero.
    request.ExplosionDelay = _config.FlightConfig.ExplosionDelay / _timeToExplodeMultiplier;
    Services::Get<GrenadeService>().ThrowEnemyGrenade(request);
    // Hidden and not destroyed, as the next PrepareThrow shows the same object again.
    _inHandGrenade->SetActive(false);
}

} // namespace Vantor
