/*
 * One endless coroutine, run on the character, drives the attacks: each turn builds a volley from
 * the config and its mods, aims, fires and cools down. The phases check IsForbidden and the
 * targeting as they loop and return early by themselves, so the cycle looks at the state again
 * between them. AimingTime and OnCooldown publish the progress for others to poll, while Shooted
 * reports the shots. SetShootPoint has to come before the first shot, because ShootBurst reads the
 * position from it.
 */
#include "player/attacker/ShootingHandler.h"

#include "player/tools/PlayerWeaponsManager.h"
#include "world/sound/SoundService.h"

namespace Vantor {

ShootingHandler::ShootingHandler(Character& character, const PlayerAttackerConfig& config, const AttackerTargeting& targeting,
    const MovementAndRotationHandler& movement)
    : _character(character),
      _config(config),
      _targeting(targeting),
      _movement(movement),
      _generator(CreateProjectileGenerator(character, config, targeting)) {}

PlayerWeaponsManager& ShootingHandler::Weapons() { return Services::Get<PlayerWeaponsManager>(); }

void ShootingHandler::Start() {
    Stop();
    _cycle = _character->StartRoutine(AttackCycle());
}

void ShootingHandler::Stop() {
    // The cycle can be suspended at any of its waits, so the state it would have tidied up itself
    // is reset here.
    _cycle.Stop();
    _aimingTime = NotAiming;
    CancelThrow();
}

Routine ShootingHandler::AttackCycle() {
    _isReady = false;
    co_await Seconds(0.5f);
    _isReady = true;
    while (true) {
        _aimingTime = NotAiming;
        co_await NextFrame();
        if (IsForbidden()) continue;
        _onCooldown = false;
        if (!_targeting.ShouldAttack()) continue;

        Volley volley = GenerateVolley();
        co_await AimingRoutine(volley);
        if (!_targeting.ShouldAttack()) {
            CancelThrow();
            continue;
        }
        // Set before the first shot, so the volley counts as cool-down too. It is cleared above,
        // once attacks are allowed again.
        _onCooldown = true;
        co_await AttackingRoutine(volley);
        CancelThrow();
        _aimingTime = NotAiming;
        co_await AfterAttackingRoutine();
    }
}

Volley ShootingHandler::GenerateVolley() const {
    Volley volley{_config.ShotsAmount, _config.ProjectilesPerShot, _config.TimeBetweenShots};
    // Each mod gets the result of the one before, so their order can matter.
    for (const auto& mod : _config.Mods) volley = mod->ModifyVolley(volley);
    return volley;
}

// The time runs while the player is still turning.
Routine ShootingHandler::AimingRoutine(Volley volley) {
    SetAttackMode(volley, 0);
    if (_config.IsHandThrown()) {
        _character->Animator().TriggerGrenadeThrowPreparation();
        _isThrowPrepared = true;
    }
    for (float timer = 0; !IsForbidden() && _targeting.ShouldAttack(); co_await NextFrame()) {
        _aimingTime = _movement.Rotated() ? _config.AimingTime - timer : NotAiming;
        timer += Clock::Delta();
        if (timer > _config.AimingTime) break;
    }
}

// Every shot, also the first, waits one interval, and until the player faces the target.
Routine ShootingHandler::AttackingRoutine(Volley volley) {
    constexpr float throwTime = 0.33f; // s: until the grenade leaves the hand, and again until the arm is back
    float timer = 0;
    for (int shots = 0; !IsForbidden() && (_targeting.CanAttack() || _config.ForceFullAttack) && _targeting.ShouldAttack();
        co_await NextFrame()) {
        timer += Clock::Delta();
        if (_movement.Rotated()) _aimingTime = NotAiming;
        // The timer keeps running during a turn, so a late turn fires at once if the interval has
        // already passed.
        if (timer < volley.IntervalBetweenShots || !_movement.Rotated()) continue;

        SetAttackMode(volley, shots);
        if (_config.IsHandThrown()) {
            // Cleared before the throw, or a later CancelThrow would trigger the stop animation
            // for a grenade already thrown.
            _isThrowPrepared = false;
            _character->Animator().TriggerGrenadeThrow();
            co_await Seconds(throwTime);
        } else {
            _character->Animator().TriggerAttack();
        }
        // The target may have died during the wait. Then nothing is fired and the shot is not
        // counted.
        if (_targeting.IsTargetAlive()) ShootBurst(shots++, volley.ProjectilesPerShot);
        timer = 0;
        if (shots < volley.ShotsAmount) continue;
        if (_config.IsHandThrown()) {
            co_await Seconds(throwTime);
            // A grenade volley costs one round in total, paid here; ShootBurst leaves it out.
            Weapons().SpendAmmo(1);
        }
        break;
    }
}

// Moving skips the last half second of the cool-down: short steps between shots are rewarded.
Routine ShootingHandler::AfterAttackingRoutine() {
    for (float timer = 0; !IsForbidden(); co_await NextFrame()) {
        // With a cool-down of 2 s this can end it once 1.5 s have passed; one shorter than 0.5 s
        // can be skipped at once.
        if (!_targeting.ShouldAttack() && _config.AttackCooldown - timer < 0.5f) break;
        timer += Clock::Delta();
        if (timer > _config.AttackCooldown || Weapons().IsSelectedWeaponReloading()) break;
    }
}

void ShootingHandler::SetAttackMode(const Volley& volley, int shotNumber) {
    // Of three shots, numbers 0 and 1 use Bursting and number 2 uses Single.
    bool isLast = IsSingle() || shotNumber >= volley.ShotsAmount - 1;
    _character->Animator().SetAttackStyle(isLast ? WeaponAnimationStyle::Single : WeaponAnimationStyle::Bursting);
}

void ShootingHandler::ShootBurst(int shotNumber, int burstProjectilesAmount) {
    // The second shot of a single still fires its projectiles, but raises no event and does not
    // reach the mods.
    bool counts = !IsSingle() || shotNumber == 0;
    if (counts) {
        if (!_config.IsHandThrown()) Weapons().SpendAmmo(1);
        Services::Get<SoundService>().PlayPlayerAttackSound(_character->Position(), _config.Sound);
        Shooted.Raise();
    }
    for (int i = 0; i < burstProjectilesAmount; ++i) _generator->Shoot(shotNumber, _shootPoint->Position());
    if (!counts) return;
    for (const auto& mod : _config.Mods) mod->OnShoot();
}

// However a prepared throw is broken off, the arm must come down again.
void ShootingHandler::CancelThrow() {
    if (std::exchange(_isThrowPrepared, false)) _character->Animator().TriggerGrenadeThrowStop();
}

} // namespace Vantor
