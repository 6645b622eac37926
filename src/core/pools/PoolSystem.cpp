/*
 * Reuses scene objects by switching them off and on instead of destroying them. A spawn finds the
 * template's pool by address, wakes a free copy or clones one more, and then calls the copy's
 * IPoolable components. A despawn offers the object to the pools until one owns it, and then
 * raises Despawned, which also serves objects outside the pools. OnAwake builds the pools, so it
 * must run before the first Spawn.
 */
#include "core/pools/PoolSystem.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"

#include <algorithm>

namespace Vantor {

PoolObject::PoolObject(Object& gameObject) : _gameObject(gameObject) {
    // The parts are gathered once, so a component added later gets no Spawn or Despawn call.
    for (Component* component : gameObject.Components())
        if (auto* part = dynamic_cast<IPoolable*>(component)) _parts.push_back(part);
}

void PoolObject::Spawn() {
    _spawned = true;
    // Activated before the parts spawn. Despawn goes in reverse, so the parts run on an active
    // object both times.
    _gameObject->SetActive(true);
    for (IPoolable* part : _parts) part->Spawn();
}

void PoolObject::Despawn() {
    for (IPoolable* part : _parts) part->Despawn();
    _gameObject->SetActive(false);
    _spawned = false;
}

Pool::Pool(const Object& prefab, int prefireAmount) : _prefab(prefab) {
    for (int i = 0; i < prefireAmount; ++i) Instantiate();
}

PoolObject& Pool::Spawn() {
    auto free = std::ranges::find_if(_instances, [](const PoolObject& instance) { return instance.GameObject() && !instance.Spawned(); });
    PoolObject& instance = free == _instances.end() ? Instantiate() : *free;
    instance.Spawn();
    return instance;
}

bool Pool::TryToDespawn(Object& instance) {
    PoolObject* found = FindBy(_instances, &instance, &PoolObject::GameObject);
    if (found) found->Despawn();
    return found;
}

PoolObject& Pool::Instantiate() {
    Object& copy = Clone(_prefab, &Folder());
    // Entries of destroyed copies stay in the list, so the size gives a new number: after two
    // prefired copies, 0 and 1, the next is 2.
    copy.SetName(Format("{0} {1}", _prefab.Name(), _instances.size()));
    copy.SetActive(false);
    return _instances.emplace_back(copy);
}

Object& Pool::Folder() {
    if (!_folder) {
        _folder = Object::Create(Format("[POOL: {0}]", _prefab.Name()));
        _folder->SetSiblingIndex(0);
    }
    return *_folder;
}

void PoolSystem::OnAwake() {
    for (const SerializedData& data : _data) _pools.emplace_back(*data.ToPool, data.PrefireAmount);
}

Pool* PoolSystem::FindPool(const Object& prefab) {
    return FindBy(_pools, &prefab, [](const Pool& pool) { return &pool.Prefab(); });
}

Object& PoolSystem::Spawn(const Object& prefab) {
    Pool* pool = FindPool(prefab);
    if (!pool) throw KeyNotFound("There is no pool of " + prefab.Name());
    return *pool->Spawn().GameObject();
}

void PoolSystem::Despawn(Object& instance) {
    std::ranges::any_of(_pools, [&](Pool& pool) { return pool.TryToDespawn(instance); });
    Despawned.Raise(instance);
}

void NonPoolObject::OnCreated() { _poolObject.emplace(GetObject()); }

void NonPoolObject::OnStarted() { _poolObject->Spawn(); }

void NonPoolObject::OnEnabled() { PoolSystem::Despawned.Subscribe(*this, &NonPoolObject::OnDespawned); }

void NonPoolObject::OnDisabled() { PoolSystem::Despawned.Unsubscribe(*this); }

void NonPoolObject::OnDespawned(Object& despawned) {
    // The event is static and reaches all subscribers, so each one picks out its own object.
    if (&despawned != &GetObject()) return;
    _poolObject->Despawn();
    GetObject().Destroy();
}

} // namespace Vantor
