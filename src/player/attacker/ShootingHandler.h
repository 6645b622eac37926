#pragma once

#include "platform/base/Event.h"
#include "player/attacker/MovementAndRotationHandler.h"
#include "player/attacker/ProjectileGenerators.h"

#include <memory>

namespace Vantor {

class PlayerWeaponsManager;

// Runs the player's attack cycle: get ready, aim, fire a volley, cool down. Touching the stick breaks it off.
class ShootingHandler final : public Owner {
public:
    ShootingHandler(Character& character, const PlayerAttackerConfig& config, const AttackerTargeting& targeting,
        const MovementAndRotationHandler& movement);

    void SetShootPoint(Object& shootPoint) { _shootPoint = shootPoint; } // the muzzle of the weapon's model

    void Start();
    void Stop();

    void OnReloadStart() { _isReloading = true; }

    void OnReloadEnd() { _isReloading = false; }

    float AimingTime() const { return _aimingTime; } // seconds left to aim while facing the target; else -1

    bool IsReady() const { return _isReady; }

    bool OnCooldown() const { return _onCooldown; }

    Event<> Shooted;

private:
    static constexpr float NotAiming = -1;

    bool IsForbidden() const { return !_targeting.IsAttacking || _isReloading; }

    // Two shots in quick succession count as one: one round, one sound.
    bool IsSingle() const { return _config.ShotsAmount == 0 || (_config.ShotsAmount <= 2 && _config.TimeBetweenShots < 0.06f); }

    static PlayerWeaponsManager& Weapons();

    Routine AttackCycle();
    Volley GenerateVolley() const;
    Routine AimingRoutine(Volley volley);
    Routine AttackingRoutine(Volley volley);
    Routine AfterAttackingRoutine();
    void SetAttackMode(const Volley& volley, int shotNumber);
    void ShootBurst(int shotNumber, int burstProjectilesAmount);
    void CancelThrow();

    Ref<Character> _character;
    const PlayerAttackerConfig& _config;
    const AttackerTargeting& _targeting;
    const MovementAndRotationHandler& _movement;
    std::unique_ptr<IProjectileGenerator> _generator;
    Ref<Object> _shootPoint;

    RoutineHandle _cycle;
    float _aimingTime = NotAiming;
    bool _isReady = false, _onCooldown = false, _isReloading = false;
    bool _isThrowPrepared = false; // the arm is drawn back with a grenade
};

} // namespace Vantor
