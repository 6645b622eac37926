#pragma once

#include "core/services/Hooks.h"
#include "core/services/ServicesInitter.h"
#include "platform/base/Event.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <deque>
#include <optional>
#include <typeinfo>
#include <vector>

namespace Vantor {

// A component that has to start afresh each time its object is handed out.
struct IPoolable {
    virtual ~IPoolable() = default;
    virtual void Spawn() = 0;
    virtual void Despawn() = 0;
};

// An object that comes and goes without being made anew.
class PoolObject {
public:
    explicit PoolObject(Object& gameObject);

    Object* GameObject() const { return _gameObject.Get(); } // none: it went with its scene

    bool Spawned() const { return _spawned; }

    void Spawn();
    void Despawn();

    template <class T> T* GetPoolable() const { // of exactly this class
        for (IPoolable* part : _parts)
            if (typeid(*part) == typeid(T)) return static_cast<T*>(part);
        return nullptr;
    }

private:
    Ref<Object> _gameObject;
    std::vector<IPoolable*> _parts;
    bool _spawned = false;
};

// The copies of one template.
class Pool {
public:
    Pool(const Object& prefab, int prefireAmount);

    const Object& Prefab() const { return _prefab; }

    PoolObject& Spawn(); // the oldest free one, or a new one
    bool TryToDespawn(Object& instance); // false: it is from elsewhere

private:
    PoolObject& Instantiate();
    Object& Folder();

    const Object& _prefab;
    std::deque<PoolObject> _instances; // nobody moves while others come
    Ref<Object> _folder;
};

// Makes copies of templates ahead and hands them out again and again.
class PoolSystem final : public SceneServiceOf<PoolSystem>, public IAwake {
public:
    static inline Event<Object&> Despawned; // by any of them, also what belongs to no pool

    void OnAwake() override;
    Object& Spawn(const Object& prefab); // KeyNotFound: nobody has listed it

    template <class T> T* Spawn(const T& poolableFromPrefab) { // none: nobody has listed its template
        Pool* pool = FindPool(poolableFromPrefab.GetObject());
        return pool ? pool->Spawn().template GetPoolable<T>() : nullptr;
    }

    void Despawn(Object& instance);

    static void Describe(Describer<PoolSystem>& type) { type.Fields<&PoolSystem::_data>(); }

private:
    struct SerializedData {
        const Object* ToPool = nullptr;
        int PrefireAmount = 0; // made ahead
    };

    Pool* FindPool(const Object& prefab);

    std::vector<SerializedData> _data;
    std::deque<Pool> _pools;
};

// For objects that stand in no pool: they start, and end, by the same calls.
class NonPoolObject final : public Component {
public:
    void OnCreated() override;
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnDespawned(Object& despawned);

    std::optional<PoolObject> _poolObject;
};

// Remembers a component until its object is despawned.
template <class T> class PoolRef final : public Owner {
public:
    explicit PoolRef(T& reference) : _reference(reference) {
        PoolSystem::Despawned.Subscribe(*this, [this](Object& despawned) {
            if (_reference && &_reference->GetObject() == &despawned) _reference = nullptr;
        });
    }

    T* Get() const { return _reference.Get(); }

private:
    Ref<T> _reference;
};

} // namespace Vantor
