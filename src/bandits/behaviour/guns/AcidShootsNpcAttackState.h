#pragma once

#include "bandits/behaviour/guns/SharedGunNpcAttackState.h"
#include "bandits/behaviour/moves/NpcAttackStateConfigs.h"

#include <optional>
#include <vector>

namespace Vantor {

// A burst of slow toxic bullets that poison the target and drip puddles along their way.
class AcidShootsNpcAttackState final : public SharedGunNpcAttackState<AcidShotsNpcAttackStateConfig> {
public:
    using SharedGunNpcAttackState::SharedGunNpcAttackState;

    void OnDeath(const DeathContext&) override { _delayedShot.Stop(); }

private:
    struct Bullet {
        Lease<Projectile> Flying;
        std::optional<Vector3> LastPuddle;
    };

    Routine AttackRoutine() override { return AimAndShoot(ShootingRoutine()); }

    Routine ShootingRoutine();
    Routine DelayedSecondShot();
    void Shoot(int shotNumber);
    void UpdateBullets();

    NpcBullet _bullet;
    std::vector<Bullet> _bullets;
    RoutineHandle _delayedShot;
};

} // namespace Vantor
