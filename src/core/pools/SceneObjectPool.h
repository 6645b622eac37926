#pragma once

#include "core/services/CoroutineHost.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

// Keeps idle copies of one template under a parent. The copy returned last is reused first.
class SceneObjectPool {
public:
    SceneObjectPool(const Object& prefab, Object& parent) : _prefab(prefab), _parent(parent) {}

    Object& Pop(Vector3 position, Quaternion rotation); // at a world pose, without a parent
    Object& Pop(Object& parent); // with the template's local pose
    void Push(Object& instance);

private:
    Object* TakeIdle();

    const Object& _prefab;
    Ref<Object> _parent;
    std::vector<Ref<Object>> _pool;
};

// The pools of a level's effects and shots. It remembers which pool each object came from.
class SceneObjectPoolStorage final : public Owner, public IService, public IAwake {
public:
    void OnAwake() override;
    Object& Pop(const Object& prefab, Vector3 position, Quaternion rotation);
    Object& Pop(const Object& prefab, Object& parent);
    void Push(Object& instance); // throws InvalidOperation if it is not from here, or already returned
    void PushParticleSystem(Object& instance); // returns it once its effect has died out

private:
    SceneObjectPool& GetOrCreatePool(const Object& prefab);
    Object& Record(Object& instance, SceneObjectPool& pool);
    Routine PushParticleSystemRoutine(Ref<Object> instance);

    Uses<CoroutineHost> _coroutineHost;
    Ref<Object> _parent;
    OrderedMap<Ref<const Object>, SceneObjectPool> _poolsByPrefab;
    OrderedMap<Ref<Object>, SceneObjectPool*> _instancePools; // for the objects in use
};

} // namespace Vantor
