#include "combat/projectiles/ProjectileService.h"

#include "core/geometry/DDraw.h"
#include "core/utility/LayerMasks.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"

#include <algorithm>
#include <array>
#include <utility>

namespace Vantor {

Projectile& ProjectileService::ShootPlayerBullet(ShootBulletContext ctx) {
    bool isPiercing = ctx.ProjectileType == ProjectileType::Piercing || ctx.ProjectileType == ProjectileType::HeavyPiercing;
    Projectile& projectile = Shoot(std::move(ctx), UnitRole::Enemy, isPiercing);
    _counter.Shoot();
    return projectile;
}

Projectile& ProjectileService::ShootEnemyBullet(ShootBulletContext ctx) { return Shoot(std::move(ctx), UnitRole::Player, false); }

Projectile& ProjectileService::Shoot(ShootBulletContext ctx, UnitRole role, bool isPiercing) {
    using enum ShootBulletContext::TargetType;
    if (ctx.Type != Homing && ctx.Type != Straight)
        throw InvalidOperation(Format("Unknown projectile flight type: {0}", std::to_underlying(ctx.Type)));
    Vector3 position = ctx.ShootPosition, velocity = ctx.Direction * ctx.Speed;
    Projectile& projectile = _pools.Launch(PrefabOf(ctx.ProjectileType, role), {position, LookRotation(ctx.Direction)});
    // A shooter's back may touch a thin wall, which must not stop the bullet.
    const IUnitView* shooter = ctx.Source.Get();
    float behind = _unitService->IsExist(shooter) ? Flat(position - _unitService->GetPosition(*shooter)).Length() : MostBehind;
    _fired.push_back({projectile, std::move(ctx), role, isPiercing, position, velocity, std::min(behind, MostBehind)});
    return projectile;
}

// The player must be able to tell at a glance which bullets to dodge.
const Projectile* ProjectileService::PrefabOf(ProjectileType type, UnitRole role) const {
    if (role == UnitRole::Player && type == ProjectileType::Normal) return _config.EnemyBullet;
    return _config.GetProjectileByType(type);
}

bool ProjectileService::HasProjectile(const Projectile* projectile) const {
    auto isIt = [projectile](const ProjectileContext& bullet) { return bullet.View.Get() == projectile; };
    return projectile && (std::ranges::any_of(_fired, isIt) || std::ranges::any_of(_projectiles, isIt));
}

void ProjectileService::OnUpdate() {
    for (const ProjectileContext& bullet : _projectiles)
        if (bullet.HasEnded) Finish(bullet);
    std::erase_if(_projectiles, [](const ProjectileContext& bullet) { return bullet.HasEnded; });
    std::ranges::move(_fired, std::back_inserter(_projectiles));
    _fired.clear();

    float delta = Clock::Delta();
    const auto* player = Services::TryGet<Player>();
    _playerMiddle = player ? std::optional(player->GetObject().Position() + WorldUp) : std::nullopt;
    for (ProjectileContext& bullet : _projectiles) {
        bullet.HasEnded = true; // also if a hit throws: else the same error would come in every frame
        bullet.HasEnded = !Advance(bullet, delta);
    }
}

void ProjectileService::Finish(const ProjectileContext& bullet) {
    if (bullet.WallHitPoint) PlayPooledEffect(*_config.WallHitEffectPrefab, {*bullet.WallHitPoint, LookRotation(bullet.Velocity)});
    StartRoutine(DestroyRoutine(PrefabOf(bullet.Shot.ProjectileType, bullet.Role), bullet.View));
}

Routine ProjectileService::DestroyRoutine(const Projectile* prefab, Ref<Projectile> projectile) {
    if (projectile) co_await projectile->DestroyRoutine();
    if (projectile) _pools.Release(*prefab, *projectile);
}

// Cars neither stop bullets nor suffer from them, so no cast looks for cars.
bool ProjectileService::Advance(ProjectileContext& bullet, float delta) {
    Steer(bullet);
    bullet.Shot.Lifetime -= delta;
    if (bullet.Shot.Lifetime <= 0) return false;

    if (std::exchange(bullet.IsNew, false) && bullet.IsPiercing) HitAtPointBlank(bullet);

    // Most casts find nothing, so one cast looks for both walls and characters. In a long frame it also reaches the wall behind an enemy,
    // who is hit first.
    auto hit = IsInTheOpen(bullet, delta) ? std::nullopt : FindHit(bullet, delta);
    auto* character = hit ? hit->Find<Character>() : nullptr;
    if (!character) character = FindReachedTarget(bullet, delta);
    bool isMet = CanHurt(bullet, character);
    std::optional<Hit> wall = hit ? Raycast(bullet, delta, LayerMasks::Obstacles) : std::nullopt;
    if (wall && !isMet) {
        bullet.WallHitPoint = wall->Point;
        return false;
    }
    if (isMet && !HandleUnitCollision(bullet, *character)) return false;
    if (wall) return true; // what flies on meets it in the next frame
    bullet.Position += bullet.Velocity * delta;
    float way = bullet.Velocity.Length() * delta;
    bullet.FreeWay -= way;
    bullet.Behind = std::min(bullet.Behind + way, MostBehind);
    bullet.View->GetObject().SetPosition(bullet.Position);
    return true;
}

// Only a wall or the player stops an enemy's bullet. Away from the player, one cast for walls therefore serves many frames.
bool ProjectileService::IsInTheOpen(ProjectileContext& bullet, float delta) const {
    constexpr float lookAhead = 3; // m
    constexpr float nearPlayer = 2.5f; // m from the player's middle: the body, and the metre that a cast starts behind the bullet
    if (bullet.Role != UnitRole::Player || bullet.IsPiercing || bullet.Shot.Type != ShootBulletContext::TargetType::Straight) return false;
    float reach = bullet.Shot.Speed * delta * 1.5f;
    if (_playerMiddle && Distance(bullet.Position, *_playerMiddle) < nearPlayer + reach) return false;
    if (bullet.FreeWay <= reach) {
        Vector3 direction = Normalize(bullet.Velocity);
        float behind = bullet.Behind;
        auto wall =
            DDraw::Raycast(bullet.Position - direction * behind, direction, behind + lookAhead, LayerMasks::Obstacles, Triggers::Skip);
        bullet.FreeWay = wall ? wall->Distance - behind : lookAhead;
    }
    return bullet.FreeWay > reach;
}

bool ProjectileService::CanHurt(const ProjectileContext& bullet, Character* character) const {
    return _characterService->IsAlive(character) && _characterService->GetUnitRole(*character) == bullet.Role &&
           !Contains(bullet.Contacted, Ref<IUnitView>(character));
}

// A sphere cast skips what it touches at its start, so a wide bullet would miss an enemy who stands right at the gun.
void ProjectileService::HitAtPointBlank(ProjectileContext& bullet) {
    std::array<Ref<Collider>, 16> buffer;
    Vector3 origin = bullet.Position - Normalize(bullet.Velocity) * bullet.Behind;
    for (const Ref<Collider>& collider : Physics::Overlap(Shape::Sphere(PiercingWidth), {origin}, LayerMasks::Characters, buffer)) {
        Character* character = collider ? collider->GetObject().FindUp<Character>(Inactive::Skip) : nullptr;
        if (CanHurt(bullet, character) &&
            !DDraw::Raycast(origin, character->Position() - origin, Distance(origin, character->Position()), LayerMasks::Obstacles))
            HandleUnitCollision(bullet, *character);
    }
}

// The cast begins behind the bullet, where a shooter who stands right at the target is in its way.
Character* ProjectileService::FindReachedTarget(const ProjectileContext& bullet, float delta) const {
    auto* target = dynamic_cast<Character*>(bullet.Shot.Target.Get());
    if (bullet.Shot.Type != ShootBulletContext::TargetType::Homing || !_unitService->IsExist(target)) return nullptr;
    Vector3 way = _unitService->GetHitPosition(*target) - bullet.Position;
    bool isReached = way.Length() < bullet.Shot.Speed * delta && !DDraw::Raycast(bullet.Position, way, way.Length(), LayerMasks::Obstacles);
    return isReached ? target : nullptr;
}

// A homing bullet whose target is gone keeps its course.
void ProjectileService::Steer(ProjectileContext& bullet) const {
    const IUnitView* target = bullet.Shot.Target.Get();
    if (bullet.Shot.Type != ShootBulletContext::TargetType::Homing || !_unitService->IsExist(target)) return;
    bullet.Velocity = Normalize(_unitService->GetHitPosition(*target) - bullet.Position) * bullet.Shot.Speed;
    bullet.View->GetObject().SetRotation(LookRotation(bullet.Velocity));
}

// Finds the nearest wall or character that the bullet can hurt. In a long frame, the other characters would hide the enemy behind them from
// a single cast.
std::optional<Hit> ProjectileService::FindHit(const ProjectileContext& bullet, float delta) const {
    constexpr int mostPassed = 8;
    constexpr float inside = 0.01f; // m: a cast skips what it starts in
    float skipped = 0;
    for (int i = 0; i < mostPassed; ++i) {
        std::optional<Hit> hit = Raycast(bullet, delta, LayerMasks::Obstacles | LayerMasks::Characters, skipped);
        auto* character = hit ? hit->Find<Character>() : nullptr;
        if (!character || CanHurt(bullet, character)) return hit;
        skipped += hit->Distance + inside;
    }
    return std::nullopt;
}

// From a little behind the bullet to a frame and a half ahead of it.
std::optional<Hit> ProjectileService::Raycast(const ProjectileContext& bullet, float delta, LayerMask layers, float skipped) {
    Vector3 direction = Normalize(bullet.Velocity), origin = bullet.Position + direction * (skipped - bullet.Behind);
    float length = bullet.Shot.Speed * delta * 1.5f + bullet.Behind - skipped;
    if (length <= 0) return std::nullopt;
    if (bullet.IsPiercing) return DDraw::SphereCast(origin, PiercingWidth, direction, length, layers);
    return DDraw::Raycast(origin, direction, length, layers, Triggers::Skip);
}

bool ProjectileService::HandleUnitCollision(ProjectileContext& bullet, IUnitView& unit) {
    ShootBulletContext& shot = bullet.Shot;
    Vector3 impulse = Normalize(shot.Direction) * shot.ImpulsePower;
    _unitService->TakeDamage({shot.Source, unit, shot.Damage, DamageType::Projectile, impulse, shot.IsCritical});
    _unitService->Push(unit, Normalize(Flat(impulse)) * shot.PushPower);
    if (bullet.Role == UnitRole::Enemy) _counter.Catch();

    std::vector<RedirectContext> redirects;
    for (const auto& handler : shot.RedirectHandlers) handler->Handle(unit, bullet.Contacted, shot.Damage, redirects);
    if (shot.OnHit) shot.OnHit(unit);
    if (!redirects.empty()) {
        shot.Type = ShootBulletContext::TargetType::Homing;
        shot.Target = redirects.front().NewTarget;
        shot.Damage = redirects.front().Damage;
        shot.Lifetime = RedirectLifeTime;
    } else if (!bullet.IsPiercing) {
        return false;
    }
    bullet.Contacted.emplace_back(unit);
    return true;
}

} // namespace Vantor
