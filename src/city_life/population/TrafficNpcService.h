/*
 * Holds the state by which citizens come and go. Scenes deliver spawn points, activation moves
 * them into the active set, and the regular update then decides which of them get a character.
 * Contexts and timers are keyed by the spawn point, since the character itself comes from a pool
 * and changes from one spawn to the next.
 */
#pragma once

#include "bandits/spawning/NpcContext.h"
#include "city_life/citizens/CitizenNpcBehaviour.h"
#include "city_life/citizens/NpcConfig.h"
#include "city_life/population/CitizenSpawnPoint.h"
#include "core/services/FrameSkipper.h"
#include "core/services/Hooks.h"
#include "platform/content/Content.h"
#include "world/streaming/SceneReceivers.h"

#include <vector>

namespace Vantor {

class CharacterUnitService;
class UpdatesCullingService;

// Keeps citizens on the streets around the player, one for each spawn point. Out of range they walk on along their splines unseen.
class TrafficNpcService final : public Owner,
                                public IService,
                                public IUpdate,
                                public ILateUpdate,
                                public ISceneReceiver,
                                public ISceneContent {
public:
    using Contexts = OrderedMap<Ref<CitizenSpawnPoint>, NpcContext<CitizenNpcBehaviour>>;

    void AddScene(Scene scene) override;
    void SetSceneActive(Scene scene, bool isActive) override;
    void OnUpdate() override;
    void OnLateUpdate() override;

    const Contexts& Citizens() const { return _spawnPointNpcContexts; }

private:
    // The defaults suit a point with no cull data: its citizen starts forward, at walk point 0.
    struct SpawnData {
        Platform::Pose Pose;
        bool IsForwardDirection = true;
        int CurrentWalkPoint = 0;
    };

    SimulatedPlace Simulate(const CitizenSpawnPoint& point) const;
    Vector3 AdvanceSimulation(const CitizenSpawnPoint& point); // returns where its citizen would be
    bool ShouldSpawn(CitizenSpawnPoint& point);
    SpawnData FindSpawnData(const CitizenSpawnPoint& point) const;
    void Spawn(CitizenSpawnPoint& point);
    void Remove(CitizenSpawnPoint& point);
    Routine DeathRoutine(Ref<CitizenSpawnPoint> point);

    const CitizenConfig& _config = Content::Only<NpcConfig>().CitizenConfig;
    Uses<UpdatesCullingService> _updatesCullingService;
    Uses<CharacterUnitService> _characterUnitService;
    OrderedMap<Scene, std::vector<Ref<CitizenSpawnPoint>>> _spawnPointsByScene;
    OrderedSet<Ref<CitizenSpawnPoint>> _activeSpawnPoints;
    // An entry lasts from Spawn to Remove, the death presentation included.
    Contexts _spawnPointNpcContexts;
    // The first is set at spawn and shields a new citizen from culling. The second is set when a
    // dead one is removed, and its mere presence tells FindSpawnData that the last citizen died.
    OrderedMap<Ref<CitizenSpawnPoint>, double> _cullTimes, _respawnAfterDeathTimers; // the earliest game times for each
    SplineCullObjectMover _splineCullObjectMover;
    FrameSkipper _frameSkipper;
};

} // namespace Vantor
