#pragma once

#include "bandits/behaviour/guns/SharedGunNpcAttackState.h"
#include "bandits/behaviour/moves/NpcAttackStateConfigs.h"

#include <vector>

namespace Vantor {

// Shots along an arc, one after another or as a volley. The arc leads a target that runs across the line of fire.
class ArcShootNpcAttackState final : public SharedGunNpcAttackState<ArcShootNpcAttackStateConfig> {
public:
    using SharedGunNpcAttackState::SharedGunNpcAttackState;

private:
    Routine AttackRoutine() override { return AimAndShoot(ShootingRoutine()); }

    Routine ShootingRoutine();
    void GetShootingVectors(Vector3 aim, std::vector<Vector3>& directions) const;

    std::vector<Vector3> _directions; // of the shots under way
};

// One wide volley of big bullets. The bandit stops turning shortly before it, which is the time to step aside.
class ArcShotgunNpcAttackState final : public SharedGunNpcAttackState<ArcShotgunNpcAttackStateConfig> {
public:
    using SharedGunNpcAttackState::SharedGunNpcAttackState;

    void Enter() override;

private:
    Routine AttackRoutine() override;
    void Shooting();
};

} // namespace Vantor
