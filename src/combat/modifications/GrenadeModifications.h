#pragma once

#include "combat/modifications/WeaponSpecialModification.h"
#include "combat/weapons/WeaponModificationsConfig.h"

namespace Vantor {

// The grenade bursts into smaller ones.
class ClusterExplosions final : public IWeaponSpecialModification {
public:
    static constexpr int Amount = 8;
    static constexpr float SplinterDamageReduction = 0.5f;

    ThrowGrenadeContext ModifyGrenadeContext(ThrowGrenadeContext gcx) const override;

    // A splinter's throw to a random place around `position` that is not too near `prevLandPos`.
    static ThrowGrenadeContext GenerateGrenadeContext(Ref<IUnitView> origin, Vector3 position, int mainDamage,
        const GrenadeFlightConfig& config, float splinterDistance, float impulse, Vector3 prevLandPos);
};

// The grenade leaves a burning puddle. From medium power on it also scatters droplets that leave small ones.
class FlamePuddleModification final : public IWeaponSpecialModification {
public:
    static constexpr int MiniPuddleAmount = 5;

    FlamePuddleModification(int weaponDps, WeaponModificationPower power);

    ThrowGrenadeContext ModifyGrenadeContext(ThrowGrenadeContext gcx) const override;

private:
    FlamePuddleModificationConfig _config; // with the puddles' damage worked out for this weapon
};

// The grenade leaves a toxic puddle.
class ToxicPuddleModification final : public IWeaponSpecialModification {
public:
    static constexpr float DpstoDotDamage = 0.35f;

    explicit ToxicPuddleModification(int weaponDps);

    ThrowGrenadeContext ModifyGrenadeContext(ThrowGrenadeContext gcx) const override;

private:
    ToxicPuddleHazardConfig _puddle;
};

// Every few shots the gun fires a grenade instead of bullets.
class GrenadeShotModification final : public IWeaponSpecialModification {
public:
    GrenadeShotModification(int weaponDps, float fireRate, WeaponModificationPower power);

    bool ShouldBeGrenades() const { return _bulletPeriod > 0 && _shotCounter % _bulletPeriod == _bulletPeriod - 1; }

    const GrenadeFlightConfig& FlightOverride() const;

    int GrenadeDamage() const { return _grenadeDamage; }

    Volley ModifyVolley(Volley volley) const override;

    void OnShoot() override { ++_shotCounter; }

private:
    int _bulletPeriod, _grenadeDamage;
    int _shotCounter = 0;
};

} // namespace Vantor
