#pragma once

#include "bandits/behaviour/guns/NpcGun.h"

#include <utility>

namespace Vantor {

// The base of the acid and arc moves. They fire the gun that the bandit already holds, or else their config's backup gun.
template <class Config> class SharedGunNpcAttackState : public NpcAttackState {
public:
    SharedGunNpcAttackState(Character& character, CharacterGender gender, const Config& config)
        : NpcAttackState(character, gender), _config(config) {}

    bool CanAttack() const override { return IsCooledDown(_config.AttackCooldown); }

    void EnableCombatAnimationLayer() override { TakeCombatPose(_config.AnimationType); }

    void Init() override {
        NpcAttackState::Init();
        _gun = {*_character, FindOrPutInHand(*_config.WeaponBackupPrefab), _multipliers};
    }

protected:
    NpcBullet MakeBullet(ProjectileType type = ProjectileType::Normal) const {
        return {_config.ProjectileSpeed, _config.Damage, _config.Impulse, _config.BulletLifetime, type};
    }

    // One use of the move. The shooting never starts if the target leaves the reach during the aiming.
    Routine AimAndShoot(Routine shooting) {
        if (HasNoTarget()) co_return;
        Animator().SetAiming(true);
        _gun.SetAttackStyle(0, _config.ShotsAmount);
        if (co_await Aim(Hastened(_config.AimingTime), _config.AttackDistance)) {
            co_await std::move(shooting);
            co_await Seconds(Hastened(_config.RecoilTime));
        }
        EndAttack();
    }

    const Config& _config;
    NpcGun _gun;
};

} // namespace Vantor
