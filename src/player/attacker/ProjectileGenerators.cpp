/*
 * Turns each shot of a volley into a projectile and hands it to the bullet or grenade service. The
 * factory picks a generator by flight type and modifications. A generator rolls the damage, works
 * out start and direction from the shared targeting, lets the modifications change the finished
 * context and then fires. The target is read anew at each shot and must still be set at that
 * moment.
 */
#include "player/attacker/ProjectileGenerators.h"

#include "combat/modifications/GrenadeModifications.h"
#include "combat/projectiles/GrenadeService.h"
#include "combat/projectiles/ProjectileService.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/NumberExt.h"
#include "world/sound/SoundService.h"

#include <algorithm>

namespace Vantor {

namespace {

struct RolledDamage {
    int Amount;
    bool IsCritical;
};

// Each call rolls anew, so the pellets of one volley can differ. A damage of 40 with a coefficient
// of 1.5 becomes 60 on a critical hit, and stays 40 otherwise.
RolledDamage RollDamage(int damage, const PlayerAttackerConfig& config) {
    bool isCritical = GameRandom().Fraction() < config.CriticalChance;
    return {isCritical ? RoundToInt(config.CriticalDamageCoefficient * float(damage)) : damage, isCritical};
}

} // namespace

std::unique_ptr<IProjectileGenerator> CreateProjectileGenerator(
    Character& character, const PlayerAttackerConfig& config, const AttackerTargeting& targeting) {
    // Tested before the modifications, so a grenade weapon never gets the mixed generator. Any
    // flight type besides grenade and bullet throws.
    if (config.FlightType == ProjectileFlightType::Grenade)
        return std::make_unique<PlayerGrenadeGenerator>(character, config, targeting, config.GrenadeConfig, config.Damage);
    if (config.FlightType != ProjectileFlightType::Bullet) throw OutOfRange("FlightType");
    // The first grenade modification in the list wins; the cast gives null for the other kinds.
    for (const auto& mod : config.Mods)
        if (auto* grenadeMod = dynamic_cast<GrenadeShotModification*>(mod.get()))
            return std::make_unique<PlayerBulletAndGrenadesByModGenerator>(character, config, targeting, *grenadeMod);
    return std::make_unique<PlayerBulletGenerator>(character, config, targeting);
}

// Bullets

void PlayerBulletGenerator::Shoot(int shotNumber, Vector3 shootPosition) {
    constexpr float homingLifetime = 10; // s
    auto [damage, isCritical] = RollDamage(_config.Damage, _config);
    ShootBulletContext context{.ShootPosition = GetBulletStartPosition(shotNumber, shootPosition),
        .Source = _character,
        .Speed = GetProjectileSpeed(_config.AttackDistance),
        .Damage = float(damage),
        .PushPower = _config.PushPower,
        .ImpulsePower = _config.ImpulsePower,
        .IsCritical = isCritical};
    // A homing shot follows the target and skips recoil altogether, so it gets a fixed lifetime
    // instead of one derived from the range.
    if (ShouldBeHomingShot(shotNumber)) {
        context = context.HomingOn(*_targeting.Target);
        context.Lifetime = homingLifetime;
    } else {
        AimWithRecoil(context, DrawRecoil(shotNumber));
        // Long enough for one and a half times the attack distance. At 10 m the speed is 28.5 m/s,
        // so the bullet lives about 0.53 s.
        context.Lifetime = _config.AttackDistance * 1.5f / context.Speed;
    }
    // Modifications come last and in list order, so each sees the full context along with the
    // changes of those before it.
    for (const auto& mod : _config.Mods) context = mod->ModifyBulletContext(std::move(context));
    Services::Get<ProjectileService>().ShootPlayerBullet(std::move(context));
}

Vector3 PlayerBulletGenerator::GetBulletStartPosition(int shotNumber, Vector3 shootPosition) {
    // Takes only the muzzle's place on the ground plane; the height is fixed above the body, so
    // the animation of the gun does not move it.
    if (!IsShotgun()) return SetY(shootPosition, _character->GetObject().Position().y + _config.ProjectileSpawnHeight);
    // Later pellets reuse this point even if the muzzle has moved meanwhile, so a volley must
    // begin with shot 0.
    if (shotNumber == 0) _shotgunStartPoint = SetY(shootPosition, _character->Position().y);
    return _shotgunStartPoint;
}

bool PlayerBulletGenerator::ShouldBeHomingShot(int shotNumber) const {
    constexpr float noRecoil = 0.1f; // degrees
    if (std::ranges::any_of(_config.Mods, &IWeaponSpecialModification::ForceDirectionalShooting)) return false;
    // With a first recoil of 0 and a maximum of 5, shot 0 homes and shot 1 is aimed. With a
    // maximum below 0.1 every shot homes.
    return (shotNumber == 0 && _config.BulletConfig.FirstShotRecoil < noRecoil) || _config.BulletConfig.MaxRecoil < noRecoil;
}

float PlayerBulletGenerator::DrawRecoil(int shotNumber) const {
    const BulletFlightConfig& flight = _config.BulletConfig;
    // A lone bullet and a spread of pellets draw their random angle by different rules.
    auto draw = _config.ProjectilesPerShot == 1 ? RecoilData::WithBorderRandom : RecoilData::WithFullRandom;
    RecoilData recoil = draw(shotNumber, flight.MaxRecoilAtShotNumber, flight.FirstShotRecoil, flight.MaxRecoil);
    for (const auto& mod : _config.Mods) recoil = mod->ModifyRecoil(recoil);
    return GetRecoil(recoil);
}

// Pellets fly level. A single bullet's recoil also swings the player.
void PlayerBulletGenerator::AimWithRecoil(ShootBulletContext& context, float angle) const {
    Vector3 target = _targeting.TargetHitPosition(), direction = Normalize(target - context.ShootPosition);
    // Only the flat part is rotated. A single bullet keeps its slope towards the hit point.
    context.Direction = ToXZ(Rotate(ToXZ(direction), angle), IsShotgun() ? 0 : direction.y);
    // The body turns by the same angle but measured from the hit root, so the player visibly
    // follows the kick.
    if (_config.ProjectilesPerShot == 1)
        _character->GetObject().SetForward(Normalize(ToXZ(Rotate(ToXZ(target - _character->HitRoot().Position()), angle), 0)));
}

// Grenades

void PlayerGrenadeGenerator::Shoot(int, Vector3 shootPosition) {
    Vector3 target = ProjectToGround(_targeting.TargetPosition());
    // Uses the damage given to the constructor, which may be a modification's, but the weapon's
    // own critical chance. Whether the roll was critical is not passed on.
    int damage = RollDamage(_damage, _config).Amount;
    auto arc = BehindObstacle() ? ThrowGrenadeContext::FlightData::HeightAndTime : _flight.FlightData; // lobbed over cover
    ThrowGrenadeContext context = ThrowGrenadeContext::CreateFromFlightConfig(
        _character, shootPosition, target, damage, _config.AttackDistance, _config.ImpulsePower, _flight, arc);
    for (const auto& mod : _config.Mods) context = mod->ModifyGrenadeContext(std::move(context));
    Services::Get<GrenadeService>().ThrowPlayerGrenade(std::move(context));
}

bool PlayerGrenadeGenerator::BehindObstacle() const {
    const auto* target = dynamic_cast<const Character*>(_targeting.Target.Get());
    // A target that is not a character counts as uncovered and gets the configured arc.
    return target && HasObstacleOrCar(*_character, *target);
}

// Both

PlayerBulletAndGrenadesByModGenerator::PlayerBulletAndGrenadesByModGenerator(
    Character& character, const PlayerAttackerConfig& config, const AttackerTargeting& targeting, const GrenadeShotModification& grenadeMod)
    : _grenadeMod(grenadeMod),
      _grenades(character, config, targeting, grenadeMod.FlightOverride(), grenadeMod.GrenadeDamage()),
      _bullets(character, config, targeting) {}

void PlayerBulletAndGrenadesByModGenerator::Shoot(int shotNumber, Vector3 shootPosition) {
    // Asked once per shot, before anything is fired, and the answer selects one generator for the
    // whole shot.
    if (!_grenadeMod.ShouldBeGrenades()) return _bullets.Shoot(shotNumber, shootPosition);
    _grenades.Shoot(shotNumber, shootPosition);
    Services::Get<SoundService>().PlayAudioClip(shootPosition, Content::Only<WeaponModificationsConfig>().GrenadeShotSound);
}

} // namespace Vantor
