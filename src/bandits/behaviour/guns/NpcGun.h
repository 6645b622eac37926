#pragma once

#include "bandits/behaviour/moves/NpcAttackState.h"
#include "combat/projectiles/ProjectileService.h"
#include "combat/weapons/WeaponView.h"

#include <functional>

namespace Vantor {

// The bullets of one move, before the bandit's multipliers.
struct NpcBullet {
    float Speed = 0; // m/s
    float Damage = 0, Impulse = 0;
    float Lifetime = 0; // s
    ProjectileType Type = ProjectileType::Normal;
    Function<void(IUnitView&)> OnHit;
};

// A gun in a bandit's hand, which the ranged moves fire.
class NpcGun {
public:
    NpcGun() = default;

    NpcGun(Character& bandit, WeaponView& view, const NpcMultipliers& multipliers)
        : _bandit(bandit), _view(view), _multipliers(multipliers) {}

    Character& Bandit() const { return *_bandit; }

    const NpcMultipliers& Multipliers() const { return _multipliers; }

    Object& Muzzle() const { return _view->ShootPoint(); }

    Vector3 DirectionTo(Vector3 point) const { return Normalize(point - Muzzle().Position()); }

    void PlayFxAndSound(WeaponSound sound) const;
    void SetAttackStyle(int shotNumber, int shotsAmount) const; // the last shot of a burst is a single one
    Projectile& Launch(const NpcBullet& bullet, Vector3 direction) const;
    // One bullet, or a fan of them with the multi-shot perk.
    void LaunchFan(const NpcBullet& bullet, Vector3 direction, const Function<void(Projectile&)>& onLaunched = {}) const;

private:
    Ref<Character> _bandit;
    Ref<WeaponView> _view;
    NpcMultipliers _multipliers;
};

} // namespace Vantor
