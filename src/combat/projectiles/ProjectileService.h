#pragma once

#include "combat/projectiles/BulletCounter.h"
#include "combat/projectiles/ProjectilePools.h"
#include "combat/projectiles/ProjectileServiceConfig.h"
#include "combat/projectiles/ShootBulletContext.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/physics/Physics.h"

#include <optional>
#include <vector>

namespace Vantor {

class Character;
class CharacterUnitService;
class UnitService;

// Flies every bullet of the game: moves it each frame, casts ahead for walls and characters, and deals its damage.
class ProjectileService final : public Owner, public IService, public IUpdate {
public:
    static constexpr float RedirectLifeTime = 100; // s
    static constexpr float PiercingWidth = 0.5f; // m: the radius of a piercing bullet

    Projectile& ShootPlayerBullet(ShootBulletContext ctx); // hurts enemies
    Projectile& ShootEnemyBullet(ShootBulletContext ctx); // hurts the player

    // True until the frame after the flight has ended. Bullets are pooled: keep one as a `Lease<Projectile>`, and pass its `Get()`.
    bool HasProjectile(const Projectile* projectile) const;

    int BulletsInFlight() const { return int(_projectiles.size() + _fired.size()); }

    void OnUpdate() override;

private:
    static constexpr float MostBehind = 1; // m

    struct ProjectileContext {
        Ref<Projectile> View;
        ShootBulletContext Shot; // its Lifetime counts down; a ricochet changes its target and damage
        UnitRole Role; // the role that it hurts
        bool IsPiercing = false;
        Vector3 Position, Velocity;
        float Behind; // m behind the bullet where its casts begin: there an enemy may have stepped into its way
        std::vector<Ref<IUnitView>> Contacted; // never hurt twice
        bool IsNew = true, HasEnded = false;
        std::optional<Vector3> WallHitPoint;
        float FreeWay = 0; // m ahead in which the last long cast found no wall
    };

    Projectile& Shoot(ShootBulletContext ctx, UnitRole role, bool isPiercing);
    const Projectile* PrefabOf(ProjectileType type, UnitRole role) const;
    void Finish(const ProjectileContext& bullet);
    Routine DestroyRoutine(const Projectile* prefab, Ref<Projectile> projectile);
    bool Advance(ProjectileContext& bullet, float delta); // false: the flight has ended
    bool IsInTheOpen(ProjectileContext& bullet, float delta) const; // true: it can hit nothing in this frame
    bool CanHurt(const ProjectileContext& bullet, Character* character) const;
    void HitAtPointBlank(ProjectileContext& bullet);
    Character* FindReachedTarget(const ProjectileContext& bullet, float delta) const; // of a homing bullet, or null
    void Steer(ProjectileContext& bullet) const;
    std::optional<Hit> FindHit(const ProjectileContext& bullet, float delta) const;
    static std::optional<Hit> Raycast(const ProjectileContext& bullet, float delta, LayerMask layers, float skipped = 0); // m of the way
    bool HandleUnitCollision(ProjectileContext& bullet, IUnitView& unit); // true: it flies on

    const ProjectileServiceConfig& _config = Content::Only<ProjectileServiceConfig>();
    Uses<UnitService> _unitService;
    Uses<CharacterUnitService> _characterService;
    ProjectilePools _pools;
    std::vector<ProjectileContext> _projectiles;
    std::vector<ProjectileContext> _fired; // join the others at the next update, so that a hit may fire new ones
    BulletCounter _counter;
    std::optional<Vector3> _playerMiddle; // in this frame
};

} // namespace Vantor
