/*
 * Hands out reusable projectiles and effects. A projectile's pool is found by its template, so
 * Release must be given the one that Launch got.
 */
#include "combat/projectiles/ProjectilePools.h"

#include "core/pools/SceneObjectPool.h"

namespace Vantor {

Projectile& ProjectilePools::Launch(const Projectile* prefab, const Pose& pose) {
    constexpr int capacity = 30;
    if (!prefab) throw InvalidOperation("This type of projectile has no template");
    ObjectPool<Projectile>* pool = _pools.Find(*prefab);
    if (!pool) {
        ObjectPool<Projectile>::Calls calls;
        calls.Create = [prefab] {
            Projectile& projectile = Clone(*prefab, Pose());
            // Must precede the first use, since ResetScale returns to the values saved here.
            projectile.SaveScale();
            projectile.SetActive(false);
            return &projectile;
        };
        calls.Release = [](Projectile& projectile) {
            projectile.SetActive(false);
            projectile.ResetScale();
        };
        calls.Destroy = [](Projectile& projectile) { projectile.GetObject().Destroy(); };
        pool = &_pools.Add(*prefab, std::move(calls), capacity);
    }
    Projectile& projectile = pool->Get();
    projectile.GetObject().SetPose(pose);
    projectile.SetActive(true);
    // Comes after the new pose; otherwise the trail could stretch from the place of the last
    // flight.
    projectile.ActivateTrail();
    return projectile;
}

static Routine ReturnEffectLater(SceneObjectPoolStorage& storage, Ref<Object> effect, float seconds) {
    co_await Seconds(seconds);
    // Something else may have destroyed the effect during the wait.
    if (effect) storage.Push(*effect);
}

void PlayPooledEffect(const ParticleEffect& prefab, const Pose& pose, float seconds) {
    auto& storage = Services::Get<SceneObjectPoolStorage>();
    Object& effect = storage.Pop(prefab.GetObject(), pose.Position, pose.Rotation);
    effect.Get<ParticleEffect>().Play();
    // The storage runs the routine, so the return does not depend on whoever asked for the effect.
    storage.StartRoutine(ReturnEffectLater(storage, effect, seconds));
}

} // namespace Vantor
