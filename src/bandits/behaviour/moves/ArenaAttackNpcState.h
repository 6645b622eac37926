#pragma once

#include "bandits/behaviour/guns/NpcGun.h"
#include "bandits/behaviour/moves/NpcAttackStateConfigs.h"
#include "core/pools/SceneObjectPool.h"

#include <vector>

namespace Vantor {

// A barrage: missiles go straight up, hover, and come down in warning circles around the target. They land even if the bandit has died.
class ArenaAttackNpcState final : public NpcAttackState {
public:
    ArenaAttackNpcState(Character& character, CharacterGender gender, const ArenaAttackNpcStateConfig& config)
        : NpcAttackState(character, gender), _config(config) {}

    bool HasNoTarget() const override { return _hasNoTarget; }

    bool CanAttack() const override { return !_hasNoTarget; }

    void EnableCombatAnimationLayer() override {}

    void DisableCombatAnimationLayer() override {}

    void SetTarget(Character& target) override;
    void Init() override;
    void Enter() override;
    void Exit() override;
    void Destroy() override;

private:
    enum class MissileState { FlyingUp, Flying, FlyingDown, Explode };

    struct MissileData {
        Ref<Object> Missile, LandingWidget; // pooled; the circle exists while the missile falls
        Vector3 StartPoint;
        double LaunchTime = 0, FlyUpTime = 0, FlyingTime = 0, FlyDownTime = 0; // game times: the launch, and the end of each phase
        MissileState State = MissileState::FlyingUp;
    };

    Routine AttackRoutine() override;
    Routine ShootingRoutine();
    void Shoot();
    Routine UpdateMissilesRoutine();
    void UpdateMissile(MissileData& data);
    Vector3 CalculateLanding() const;
    void Explode(Vector3 position);
    void DestroyMissile(const MissileData& data);

    const ArenaAttackNpcStateConfig& _config;
    Uses<SceneObjectPoolStorage> _pool;
    NpcGun _gun;
    std::vector<MissileData> _missiles;
    RoutineHandle _updateMissilesRoutine;
    bool _hasNoTarget = false; // the target was found dead during a barrage, and has not been revived since
};

} // namespace Vantor
