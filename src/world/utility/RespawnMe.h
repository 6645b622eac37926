#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

struct SpawnerData {
    bool AutoSpawn = true; // false: the owner calls Spawn
    float HideRange = 60; // metres: half the side of the square in which the object is shown to the player
    bool DestroyInsteadHide = false;
    float SpawnCD = 30; // seconds until a respawn
    bool IgnoreNearDistance = false; // may respawn even with the player close by
};

// Shows its target only while the player is in the square around it. Not used in this city.
class DisableWhenFar {
public:
    float DisableDistance = 60; // metres: half the side of the square
    bool DestroyInstead = false;

    void SetTarget(Object& target) { _target = target; }

    void Refresh(bool isForced); // unless forced, it acts only when the player enters or leaves

private:
    Ref<Object> _target;
    bool _isEnabled = false;
};

// Respawns an object some time after it was destroyed. Not used in this city.
class MyLittleSpawner final : public Component {
public:
    SpawnerData Data;
    Event<Object&> Spawned;

    Object* Current() const { return _current.Get(); } // null while it is gone

    void Prepare(); // takes its first child as the template
    void Spawn();
    void Despawn();

    void OnFrame() override;

    static void Describe(Describer<MyLittleSpawner>& type) { type.Fields<&MyLittleSpawner::Data>(); }

private:
    bool MaySpawn() const;

    Ref<Object> _cleanOne, _current;
    float _spawnTimer = 0; // seconds since the object was destroyed
    DisableWhenFar _disableWhenFar;
};

// Makes its object respawn after being broken or taken. Not used in this city.
class RespawnMe final : public Component {
public:
    void OnCreated() override;

    static void Describe(Describer<RespawnMe>& type) { type.Fields<&RespawnMe::_data>(); }

private:
    SpawnerData _data;
};

} // namespace Vantor
