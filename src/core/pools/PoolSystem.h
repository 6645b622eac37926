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

// A component that resets itself each time its pooled object is spawned.
struct IPoolable {
    virtual ~IPoolable() = default;
    virtual void Spawn() = 0;
    virtual void Despawn() = 0;
};

// A pooled object with its IPoolable components.
class PoolObject {
public:
    explicit PoolObject(Object& gameObject);

    Object* GameObject() const { return _gameObject.Get(); } // null once destroyed with its scene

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
    bool TryToDespawn(Object& instance); // false if it is not from this pool

private:
    PoolObject& Instantiate();
    Object& Folder();

    const Object& _prefab;
    std::deque<PoolObject> _instances; // a deque keeps their addresses stable
    Ref<Object> _folder;
};

// Creates copies of the listed templates in advance, and reuses them. Not used in this city: no template is listed.
class PoolSystem final : public SceneServiceOf<PoolSystem>, public IAwake {
public:
    static inline Event<Object&> Despawned; // raised by every PoolSystem, also for objects of no pool

    void OnAwake() override;
    Object& Spawn(const Object& prefab); // throws KeyNotFound if the template is not listed

    template <class T> T* Spawn(const T& poolableFromPrefab) { // null if its template is not listed
        Pool* pool = FindPool(poolableFromPrefab.GetObject());
        return pool ? pool->Spawn().template GetPoolable<T>() : nullptr;
    }

    void Despawn(Object& instance);

    static void Describe(Describer<PoolSystem>& type) { type.Fields<&PoolSystem::_data>(); }

private:
    struct SerializedData {
        const Object* ToPool = nullptr;
        int PrefireAmount = 0; // copies created in advance
    };

    Pool* FindPool(const Object& prefab);

    std::vector<SerializedData> _data;
    std::deque<Pool> _pools;
};

// Gives an object that is in no pool the same Spawn and Despawn calls. Not used in this city.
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

// A reference to a component that becomes null when its object is despawned. Not used in this city.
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
