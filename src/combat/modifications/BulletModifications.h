#pragma once

#include "combat/modifications/WeaponSpecialModification.h"
#include "combat/weapons/WeaponModificationsConfig.h"

#include <memory>

namespace Vantor {

// Sweeps the shots of a volley from side to side.
class ArcShootingModification final : public IWeaponSpecialModification {
public:
    static constexpr float ArcAngle = 30; // degrees
    static constexpr int ArcPeriod = 12; // shots

    bool ForceDirectionalShooting() const override { return true; }

    RecoilData ModifyRecoil(RecoilData recoilData) const override;
};

// The bullet flies straight through everyone in its way, twice as far.
class PiercingShotModification final : public IWeaponSpecialModification {
public:
    ShootBulletContext ModifyBulletContext(ShootBulletContext pcx) const override;
};

// Pierces, and knocks back those who survive.
class HeavyPiercingShotModification final : public IWeaponSpecialModification {
public:
    explicit HeavyPiercingShotModification(WeaponModificationPower power) : _power(power) {}

    ShootBulletContext ModifyBulletContext(ShootBulletContext pcx) const override;

private:
    WeaponModificationPower _power;
};

// The bullet knocks back the bandit that it hits.
class KnockbackModification final : public IWeaponSpecialModification {
public:
    explicit KnockbackModification(WeaponModificationPower power) : _power(power) {}

    ShootBulletContext ModifyBulletContext(ShootBulletContext pcx) const override;

private:
    WeaponModificationPower _power;
};

// The bullet bounces on to the nearest enemy that it has not hit yet.
class RicochetModification final : public IWeaponSpecialModification {
public:
    explicit RicochetModification(WeaponModificationPower power);

    ShootBulletContext ModifyBulletContext(ShootBulletContext pcx) const override;

private:
    std::shared_ptr<IRedirectHandler> _handler;
};

// An enemy that the bullet kills explodes.
class DeathExplosionModification final : public IWeaponSpecialModification {
public:
    DeathExplosionModification(int weaponDps, WeaponModificationPower power);

    ShootBulletContext ModifyBulletContext(ShootBulletContext pcx) const override;

private:
    DeathExplosionConfig _config;
    float _damage;
};

// Bullets and grenades set on fire or poison. At the highest power that spreads to enemies nearby.
class DotModification final : public IWeaponSpecialModification {
public:
    static constexpr float ContagiousRadius = 3.5f; // m
    static constexpr float ContagiousDamageCoefficient = 0.5f;

    DotModification(int weaponDps, bool isIgnition, WeaponModificationPower power);

    ShootBulletContext ModifyBulletContext(ShootBulletContext pcx) const override;
    ThrowGrenadeContext ModifyGrenadeContext(ThrowGrenadeContext gcx) const override;

private:
    HitAction MakeHitAction(const Ref<IUnitView>& source) const;

    bool _isIgnition, _isContagious;
    DamageOverTimeConfig _dot;
};

} // namespace Vantor
