/*
 * Lends out copies of templates and takes them back for reuse. The storage finds or creates the
 * template's pool, the pool hands over an idle copy or a new clone, and the storage records which
 * pool the object belongs to until it is returned. Idle copies hang under the object made in
 * OnAwake, so that must run before the first Pop.
 */
#include "core/pools/SceneObjectPool.h"

#include "platform/base/Log.h"
#include "platform/view/ParticleEffect.h"

namespace Vantor {

Object& SceneObjectPool::Pop(Vector3 position, Quaternion rotation) {
    Object* instance = TakeIdle();
    if (!instance) return Clone(_prefab, Pose{position, rotation});
    instance->SetParent(nullptr, Keep::Local);
    // The pose is set before activation, so the copy does not become active at its idle place.
    instance->SetPose({position, rotation});
    instance->SetActive(true);
    return *instance;
}

Object& SceneObjectPool::Pop(Object& parent) {
    Object* instance = TakeIdle();
    if (!instance) return Clone(_prefab, &parent);
    instance->SetParent(&parent, Keep::Local);
    instance->SetLocalPosition(_prefab.LocalPosition());
    instance->SetLocalRotation(_prefab.LocalRotation());
    instance->SetActive(true);
    return *instance;
}

void SceneObjectPool::Push(Object& instance) {
    instance.SetActive(false);
    instance.SetParent(&*_parent, Keep::World); // keeps its world scale
    instance.SetLocalPosition({});
    instance.SetLocalRotation({});
    _pool.push_back(instance);
}

Object* SceneObjectPool::TakeIdle() {
    // An idle copy may be destroyed while it waits. Its reference is then null and is dropped
    // here.
    while (!_pool.empty()) {
        Ref<Object> last = _pool.back();
        _pool.pop_back();
        if (last) return last.Get();
    }
    return nullptr;
}

void SceneObjectPoolStorage::OnAwake() { _parent = Object::Create("SceneObjectPoolStorage"); }

Object& SceneObjectPoolStorage::Pop(const Object& prefab, Vector3 position, Quaternion rotation) {
    SceneObjectPool& pool = GetOrCreatePool(prefab);
    return Record(pool.Pop(position, rotation), pool);
}

Object& SceneObjectPoolStorage::Pop(const Object& prefab, Object& parent) {
    SceneObjectPool& pool = GetOrCreatePool(prefab);
    return Record(pool.Pop(parent), pool);
}

void SceneObjectPoolStorage::Push(Object& instance) {
    // Take also removes the record, so a second return of the same object finds no pool and
    // throws.
    SceneObjectPool* pool = _instancePools.Take(instance);
    if (!pool) throw InvalidOperation(instance.Name() + " came from no pool, or is back already");
    pool->Push(instance);
}

void SceneObjectPoolStorage::PushParticleSystem(Object& instance) { _coroutineHost->StartRoutine(PushParticleSystemRoutine(instance)); }

// The object stays recorded as in use during the wait, so Push must not be called for it as well.
// If no effect is found, it is returned without a wait.
Routine SceneObjectPoolStorage::PushParticleSystemRoutine(Ref<Object> instance) {
    if (Ref<ParticleEffect> effect = instance->FindDown<ParticleEffect>(Inactive::Skip)) {
        effect->Stop();
        co_await Until([effect] { return !effect || !effect->IsAlive(); });
    }
    if (instance)
        Push(*instance);
    else
        _instancePools.Remove(instance); // destroyed meanwhile
}

SceneObjectPool& SceneObjectPoolStorage::GetOrCreatePool(const Object& prefab) {
    SceneObjectPool* pool = _poolsByPrefab.Find(prefab);
    return pool ? *pool : _poolsByPrefab.Add(prefab, prefab, *_parent);
}

Object& SceneObjectPoolStorage::Record(Object& instance, SceneObjectPool& pool) {
    _instancePools[instance] = &pool;
    return instance;
}

} // namespace Vantor
