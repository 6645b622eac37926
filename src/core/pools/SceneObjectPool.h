#pragma once

#include "core/services/CoroutineHost.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

// Copies of one template that wait below a parent to be used again, the last one back first.
class SceneObjectPool {
public:
    SceneObjectPool(const Object& prefab, Object& parent) : _prefab(prefab), _parent(parent) {}

    Object& Pop(Vector3 position, Quaternion rotation); // in the world, below nothing
    Object& Pop(Object& parent); // placed there as the template is
    void Push(Object& instance);

private:
    Object* TakeIdle();

    const Object& _prefab;
    Ref<Object> _parent;
    std::vector<Ref<Object>> _pool;
};

// The pools of all effects and shots of a level. Knows which one each object came from.
class SceneObjectPoolStorage final : public Owner, public IService, public IAwake {
public:
    void OnAwake() override;
    Object& Pop(const Object& prefab, Vector3 position, Quaternion rotation);
    Object& Pop(const Object& prefab, Object& parent);
    void Push(Object& instance); // not from here, or back already: InvalidOperation
    void PushParticleSystem(Object& instance); // when its effect has died out

private:
    SceneObjectPool& GetOrCreatePool(const Object& prefab);
    Object& Record(Object& instance, SceneObjectPool& pool);
    Routine PushParticleSystemRoutine(Ref<Object> instance);

    Uses<CoroutineHost> _coroutineHost;
    Ref<Object> _parent;
    OrderedMap<Ref<const Object>, SceneObjectPool> _poolsByPrefab;
    OrderedMap<Ref<Object>, SceneObjectPool*> _instancePools; // of those that are out
};

} // namespace Vantor
