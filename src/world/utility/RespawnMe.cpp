/*
 * Keeps a switched-off template, clones it as the live object and clones it again some time after
 * that one is gone. RespawnMe builds the spawner around its own object, MyLittleSpawner runs the
 * timer, and DisableWhenFar shows, hides or destroys the clone by the player's distance.
 */
#include "world/utility/RespawnMe.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/UtilityExtensions.h"
#include "platform/time/Clock.h"
#include "world/streaming/LevelStreamingDirector.h"

namespace Vantor {

static std::optional<Vector3> PlayerPosition() { return Services::Get<LevelStreamingDirector>().PlayerPosition(); }

void DisableWhenFar::Refresh(bool isForced) {
    std::optional<Vector3> player = PlayerPosition();
    if (!_target || !player) return;
    bool isEnabled = IsInSquareXZ(*player, _target->Position(), Vector2(DisableDistance));
    if (isEnabled == _isEnabled && !isForced) return;
    _isEnabled = isEnabled;
    if (DestroyInstead && !isEnabled)
        _target->Destroy();
    else
        _target->SetActive(isEnabled);
}

void MyLittleSpawner::Prepare() {
    _disableWhenFar.DisableDistance = Data.HideRange;
    _disableWhenFar.DestroyInstead = Data.DestroyInsteadHide;
    // There must be at least one child here, as front() has no answer for an empty list.
    _cleanOne = GetObject().Children().front();
    _cleanOne->SetActive(false);
    if (Data.AutoSpawn) AfterFrames(*this, 1, [this] { Spawn(); });
}

void MyLittleSpawner::Spawn() {
    _current = Clone(*_cleanOne, &GetObject());
    _disableWhenFar.SetTarget(*_current);
    // Forced, because _isEnabled may still be true from the previous clone, and an unforced call
    // would then return without switching the new one.
    _disableWhenFar.Refresh(true);
    _spawnTimer = 0;
    Spawned.Raise(*_current);
}

void MyLittleSpawner::Despawn() {
    if (_current) _current->Destroy();
    _spawnTimer = 0;
}

void MyLittleSpawner::OnFrame() {
    if (!_current && Data.AutoSpawn) {
        _spawnTimer += Clock::Delta();
        // The timer runs on while the player is too near, so the respawn comes in the first frame
        // in which MaySpawn agrees.
        if (_spawnTimer > Data.SpawnCD && MaySpawn()) Spawn();
    }
    _disableWhenFar.Refresh(false);
}

bool MyLittleSpawner::MaySpawn() const {
    constexpr float spawnViewDistance = 22; // metres
    std::optional<Vector3> player = PlayerPosition();
    return Data.IgnoreNearDistance || !player || Distance(*player, GetObject().Position()) > spawnViewDistance;
}

// A copy made by a spawner must not create another spawner.
void RespawnMe::OnCreated() {
    Object &object = GetObject(), *parent = object.Parent();
    if (parent && parent->Find<MyLittleSpawner>()) return Remove();
    Object& place = Object::Create(object.Name() + "_spawner", Pose{object.Position(), {}}, parent);
    auto& spawner = place.Add<MyLittleSpawner>();
    spawner.Data = _data;
    object.SetParent(&place, Keep::World);
    // Comes last: Prepare copies the ranges out of Data and takes the object, by now a child of
    // the new place, as its template.
    spawner.Prepare();
}

} // namespace Vantor
