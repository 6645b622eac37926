#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

struct SpawnerData {
    bool AutoSpawn = true; // without it somebody else calls Spawn
    float HideRange = 60; // metres: half the side of the square around it in which the player sees it
    bool DestroyInsteadHide = false;
    float SpawnCD = 30; // seconds without it
    bool IgnoreNearDistance = false; // it may appear before the player's eyes
};

// Shows its target only while the player is in the square around it.
class DisableWhenFar {
public:
    float DisableDistance = 60; // metres: half its side
    bool DestroyInstead = false;

    void SetTarget(Object& target) { _target = target; }

    void Refresh(bool isForced); // else only when the player has come or gone

private:
    Ref<Object> _target;
    bool _isEnabled = false;
};

// Makes something again some time after it is gone.
class MyLittleSpawner final : public Component {
public:
    SpawnerData Data;
    Event<Object&> Spawned;

    Object* Current() const { return _current.Get(); } // none: it is gone

    void Prepare(); // its child is the model of all that follow
    void Spawn();
    void Despawn();

    void OnFrame() override;

    static void Describe(Describer<MyLittleSpawner>& type) { type.Fields<&MyLittleSpawner::Data>(); }

private:
    bool MaySpawn() const;

    Ref<Object> _cleanOne, _current;
    float _spawnTimer = 0; // since there is none
    DisableWhenFar _disableWhenFar;
};

// Whatever bears this comes back when it was broken or taken.
class RespawnMe final : public Component {
public:
    void OnCreated() override;

    static void Describe(Describer<RespawnMe>& type) { type.Fields<&RespawnMe::_data>(); }

private:
    SpawnerData _data;
};

} // namespace Vantor
