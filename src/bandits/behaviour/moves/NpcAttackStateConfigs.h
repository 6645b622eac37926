#pragma once

#include "bandits/behaviour/moves/INpcAttackState.h"
#include "combat/hazards/HazardConfigs.h"
#include "combat/projectiles/ThrowGrenadeContext.h"
#include "units/character/CharacterAnimator.h"
#include "world/sound/SoundConfig.h"

#include <optional>

namespace Vantor {

class SniperLineView;
class WeaponView;

// The nine kinds of attack move. Times are in seconds at attack speed 1, distances in metres, angles in degrees.

struct DashNpcAttackStateConfig {
    float AttackRange = 5; // the longest lunge
    float ChargeTime = 3, DashMoveDuration = 0.5f;
    float PreAttackDelay = 0.5f; // the floor arrow reaches its full length this long before the lunge
    float CooldownTime = 2; // pause after the lunge
    float DamageRadius = 1, Damage = 40, DeadImpulse = 20;
};

struct AoeNpcAttackStateConfig {
    float Damage = 0;
    float DamageRadius = 0, DamageRadiusOffset = 0; // the shown circle, and how far beyond it the slam still hurts
    float PrepareTime = 0, ChargeTime = 0, AfterTime = 0; // before the circle, while it grows, after the slam
    float Impulse = 0;
    WeaponSound ExplodeSound = WeaponSound::GrenadeExplosion;
    float AnimationJumpTime = 0.5f; // from the jump to the slam, at any attack speed
};

struct AcidShotsNpcAttackStateConfig {
    float AttackDistance = 0, Damage = 0, Impulse = 0;
    float AimingTime = 0, AttackCooldown = 0, TimeBetweenShots = 0;
    int ShotsAmount = 0;
    float SpawnDelayAfterFirstBullet = 0; // extra delay of the second shot
    float RecoilTime = 0; // pause after the burst
    float TurningSpeedWhileShooting = 0; // degrees a second; 0: faces the target at once
    float FirstShotRecoil = 0, MaxRecoil = 0;
    int MaxRecoilAtShotNumber = 0;
    float BulletLifetime = 1; // also how long puddles are laid after the last shot
    float SpawnPuddleDistance = 1;
    float ProjectileSpeed = 9; // m/s
    WeaponAnimationType AnimationType = WeaponAnimationType::OneHanded;
    Vantor::WeaponSound WeaponSound = Vantor::WeaponSound::Pistol;
    ToxicPuddleHazardConfig ToxicPuddleConfig;
    DamageOverTimeConfig ToxicDamageOverTimeConfig;
    const WeaponView* WeaponBackupPrefab = nullptr; // for a bandit that holds no gun yet
};

struct ArenaAttackNpcStateConfig {
    float Damage = 0;
    float DamageRadius = 0, AdditionalRadiusValue = 0.2f; // the warning circle, and how far beyond it the blast still hurts
    int ShotAmount = 0;
    float MisssileYOffset = 0; // the world height at which missiles hover
    float TurningSpeedWhileShooting = 0; // degrees a second; 0: faces the target at once
    float AreaRangeFromTarget = 0; // missiles land within this of the target
    float AimingTime = 0, TimeBetweenShots = 0;
    float FlyUpTime = 0, FlyingTime = 0, FlyDownTime = 0; // a missile rises, hovers, falls
    float TimeAfterShot = 0;
    Vantor::WeaponSound WeaponSound = Vantor::WeaponSound::Pistol, ExplodeSound = Vantor::WeaponSound::GrenadeExplosion;
    const WeaponView* WeaponBackupPrefab = nullptr;
};

// One shot: a sniper, a shotgun (several projectiles) or a plain gun. Several: a machine gun (slow turning) or a burst.
struct ShootNpcAttackStateConfig {
    float AttackDistance = 0, AimingTime = 0, AttackCooldown = 0, TimeBetweenShots = 0;
    int ShotsAmount = 1;
    const WeaponView* Prefab = nullptr;
    float Damage = 0; // of one bullet
    WeaponSound Sound = WeaponSound::Pistol;
    float WaitAfterShooting = 0;
    bool IsSniper = false;
    float Impulse = 0;
    float TurningSpeedWhileShooting = 0; // radians a second
    float FirstShotRecoil = 0, MaxRecoil = 0;
    float LineAppearShiftTime = 0; // the aim line turns red this long before the aiming ends
    int MaxRecoilAtShotNumber = 1;
    WeaponAnimationType AnimationType = WeaponAnimationType::OneHanded;
    int ProjectilesPerShot = 1;
    std::optional<const SniperLineView*> SniperLinePrefab; // none: no aim line
};

struct MeleeNpcAttackStateConfig {
    float Distance = 0, Cooldown = 0;
    float Angle = 0; // of the whole hit cone
    float PushVelocity = 0; // m/s
    float PreparationTime = 0; // not used: the clip times the blow
    float Damage = 0, PauseAfterAttack = 0;
    std::optional<const WeaponView*> Prefab; // none: bare fists
};

struct GrenadeNpcAttackStateConfig {
    float ThrowingDistance = 0, AttackCooldown = 0;
    float ThrowDelay = 0, TimeBetweenThrows = 0; // these grow with the attack speed
    int GrenadesAmount = 1;
    float Damage = 0, Impulse = 0;
    float LandingRandomness = 0; // grenades land within this of the target
    const WeaponView* Prefab = nullptr;
    GrenadeFlightConfig FlightConfig;
};

struct ArcShootNpcAttackStateConfig {
    float AttackDistance = 0, AimingTime = 0, AttackCooldown = 0;
    float TimeBetweenShots = 0; // 0: one volley
    int ShotsAmount = 0;
    float ShootAngle = 0, Damage = 0, RecoilTime = 0, Impulse = 0;
    float BulletLifetime = 1;
    float ProjectileSpeed = 9; // m/s
    WeaponAnimationType AnimationType = WeaponAnimationType::OneHanded;
    Vantor::WeaponSound WeaponSound = Vantor::WeaponSound::Pistol;
    const WeaponView* WeaponBackupPrefab = nullptr;
};

struct ArcShotgunNpcAttackStateConfig {
    float AttackDistance = 0, AimingTime = 0;
    float ShoootingDelay = 0; // the bandit stops turning this long before the volley
    float AttackCooldown = 0;
    int ShotsAmount = 0;
    float ShootAngle = 0, Damage = 0, RecoilTime = 0, Impulse = 0;
    float BulletLifetime = 1;
    float ProjectileSpeed = 9; // m/s
    float ProjectileScale = 1; // of each bullet and its trail
    WeaponAnimationType AnimationType = WeaponAnimationType::OneHanded;
    Vantor::WeaponSound WeaponSound = Vantor::WeaponSound::Pistol;
    const WeaponView* WeaponBackupPrefab = nullptr;
    int ArcSegments = 0; // not used
};

} // namespace Vantor
