#pragma once

#include "bandits/behaviour/guns/NpcGun.h"
#include "bandits/behaviour/moves/NpcAttackStateConfigs.h"

#include <optional>
#include <vector>

namespace Vantor {

// A burst of slow toxic bullets that poison the target and drip puddles along their way.
class AcidShootsNpcAttackState final : public NpcAttackState {
public:
    AcidShootsNpcAttackState(Character& character, CharacterGender gender, const AcidShotsNpcAttackStateConfig& config)
        : NpcAttackState(character, gender), _config(config) {}

    bool CanAttack() const override { return IsCooledDown(_config.AttackCooldown); }

    void EnableCombatAnimationLayer() override { TakeCombatPose(_config.AnimationType); }

    void OnDeath(const DeathContext&) override { _delayedShot.Stop(); }

    void Init() override;

private:
    struct Bullet {
        Lease<Projectile> Flying;
        std::optional<Vector3> LastPuddle;
    };

    Routine AttackRoutine() override;
    Routine ShootingRoutine();
    Routine DelayedSecondShot();
    void Shoot(int shotNumber);
    void UpdateBullets();

    const AcidShotsNpcAttackStateConfig& _config;
    NpcGun _gun;
    NpcBullet _bullet;
    std::vector<Bullet> _bullets;
    RoutineHandle _delayedShot;
};

} // namespace Vantor
