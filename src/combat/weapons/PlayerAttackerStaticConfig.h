#pragma once

#include "combat/projectiles/ThrowGrenadeContext.h"
#include "platform/content/Content.h"

namespace Vantor {

enum class ProjectileFlightType { Bullet = 1, Grenade = 2 };

// The spread of a volley, in degrees from one side to the other.
struct BulletFlightConfig {
    float FirstShotRecoil = 0, MaxRecoil = 0;
    int MaxRecoilAtShotNumber = 1;
};

// A weapon's base numbers, before level, rarity and addons.
struct PlayerAttackerStaticConfig {
    ProjectileFlightType FlightType = ProjectileFlightType::Bullet;
    float AttackDistance = 0; // m
    int ShotsAmount = 0; // per volley
    int ProjectilesPerShot = 1;
    int ReferenceDamage = 0; // of one projectile
    float CriticalChance = 0; // 0 to 1
    float CriticalDamageCoefficient = 1;
    float AimingTime = 0, TimeBetweenShots = 0, AttackCooldown = 0; // s
    float PushPower = 0, ImpulsePower = 0;
    int MagazineCapacity = 0;
    float ReloadTime = 0; // s
    int AccuracyStat = 0; // percent
    BulletFlightConfig BulletFlight;
    GrenadeFlightConfig GrenadeFlight;
    bool HasSniperLine = false;
    bool ForceFullAttack = false; // a volley goes on when its target leaves the range
    bool IsIgnoringWalls = false; // also aims at enemies behind cover

    float GetVolleyTime() const { return AttackCooldown + AimingTime + TimeBetweenShots * float(ShotsAmount - 1); }

    float GetTime(bool withReloading) const; // seconds per magazine, or per projectile of one shot
    int GetDps(float damage) const;

    float GetReloadingDps(float damage) const { return float(MagazineCapacity) * damage / GetTime(true); } // not used in this city

    float GetMagazinePerMinute() const { return 60 / GetTime(true); } // not used in this city
};

void Check(const PlayerAttackerStaticConfig& config, Problems& problems);

} // namespace Vantor
