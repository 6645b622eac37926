/*
 * Declares the step between the shooting code and the projectile services. Callers get a generator
 * from the factory and call Shoot once per projectile, counting from 0 in each volley. The
 * generators hold references to the config and the targeting, so both must outlive them.
 */
#pragma once

#include "player/attacker/AttackerTargeting.h"
#include "player/attacker/PlayerAttackerConfig.h"

#include <memory>

namespace Vantor {

class GrenadeShotModification;

// Turns one shot of the player's attack into one bullet or grenade.
class IProjectileGenerator {
public:
    // Generators are deleted through a pointer to this base, so the destructor has to be virtual.
    virtual ~IProjectileGenerator() = default;
    virtual void Shoot(int shotNumber, Vector3 shootPosition) = 0; // the number in the volley, from 0; where the muzzle is
};

// The caller owns the result. Throws on a flight type that is neither bullet nor grenade.
std::unique_ptr<IProjectileGenerator> CreateProjectileGenerator(
    Character& character, const PlayerAttackerConfig& config, const AttackerTargeting& targeting);

class PlayerBulletGenerator final : public IProjectileGenerator {
public:
    static constexpr float ProjectileSpeedMin = 25, ProjectileSpeedMax = 32; // m/s

    PlayerBulletGenerator(Character& character, const PlayerAttackerConfig& config, const AttackerTargeting& targeting)
        : _character(character), _config(config), _targeting(targeting) {}

    void Shoot(int shotNumber, Vector3 shootPosition) override;

    // Grows with range between two limits: 25 m/s up to 8 m, 28.5 at 10 m, and 32 from 12 m on.
    static float GetProjectileSpeed(float attackDistance) {
        return Lerp(ProjectileSpeedMin, ProjectileSpeedMax, Clamp01((attackDistance - 8) * 0.25f));
    }

private:
    // Two or more projectiles make the pellets share a start point and fly level, and leave the
    // body unturned by recoil.
    bool IsShotgun() const { return _config.ProjectilesPerShot >= 2; }

    Vector3 GetBulletStartPosition(int shotNumber, Vector3 shootPosition);
    bool ShouldBeHomingShot(int shotNumber) const;
    float DrawRecoil(int shotNumber) const;
    void AimWithRecoil(ShootBulletContext& context, float angle) const;

    Ref<Character> _character;
    const PlayerAttackerConfig& _config;
    const AttackerTargeting& _targeting;
    Vector3 _shotgunStartPoint; // of the volley's first shot
};

class PlayerGrenadeGenerator final : public IProjectileGenerator {
public:
    // Flight and damage are passed separately from the config, so a modification can supply its
    // own.
    PlayerGrenadeGenerator(Character& character, const PlayerAttackerConfig& config, const AttackerTargeting& targeting,
        const GrenadeFlightConfig& flight, int damage)
        : _character(character), _config(config), _targeting(targeting), _flight(flight), _damage(damage) {}

    void Shoot(int shotNumber, Vector3 shootPosition) override;

private:
    bool BehindObstacle() const;

    Ref<Character> _character;
    const PlayerAttackerConfig& _config;
    const AttackerTargeting& _targeting;
    // A reference to the config's flight or to a modification's override; either must outlive the
    // generator.
    const GrenadeFlightConfig& _flight;
    int _damage;
};

// For a gun whose modification fires a grenade every few shots.
class PlayerBulletAndGrenadesByModGenerator final : public IProjectileGenerator {
public:
    PlayerBulletAndGrenadesByModGenerator(Character& character, const PlayerAttackerConfig& config, const AttackerTargeting& targeting,
        const GrenadeShotModification& grenadeMod);

    void Shoot(int shotNumber, Vector3 shootPosition) override;

private:
    // Comes from the config's list of modifications, which keeps it alive.
    const GrenadeShotModification& _grenadeMod;
    PlayerGrenadeGenerator _grenades;
    PlayerBulletGenerator _bullets;
};

} // namespace Vantor
