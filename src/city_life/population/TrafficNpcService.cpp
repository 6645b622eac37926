/*
 * A citizen of an active spawn point either exists as a pooled character, or its walk is only
 * computed from the spline mover's cull data. OnUpdate switches between the two by the update
 * range, through Spawn and Remove, which hand over place and walking direction. OnLateUpdate looks
 * for deaths, pays the reward and starts the death routine, which ends in Remove as well.
 * Contexts, cull data and respawn timers are shared by these steps, so Spawn and Remove must
 * change them together.
 */
#include "city_life/population/TrafficNpcService.h"

#include "bandits/spawning/CharacterPool.h"
#include "city_life/citizens/NpcBehaviourFactory.h"
#include "city_life/population/NpcRewardFactory.h"
#include "core/random/RandomExtensions.h"
#include "core/utility/GameplayUtility.h"
#include "platform/time/Clock.h"
#include "transport/spawning/SpawnPointFinder.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/CharacterDeathService.h"
#include "units/model/CharacterUnitService.h"

namespace Vantor {

void TrafficNpcService::AddScene(Scene scene) {
    auto points = scene.Components<CitizenSpawnPoint>(Inactive::Skip);
    _spawnPointsByScene.Add(scene, points.begin(), points.end());
}

void TrafficNpcService::SetSceneActive(Scene scene, bool isActive) {
    const auto* points = _spawnPointsByScene.Find(scene);
    if (!points) return;
    for (const Ref<CitizenSpawnPoint>& point : *points) {
        bool hasCitizen = _spawnPointNpcContexts.Contains(point);
        if (isActive) {
            _activeSpawnPoints.Add(point);
            // The unseen walk begins now, at the point's own place and forward; a point that still
            // has a citizen needs none.
            if (!hasCitizen) _splineCullObjectMover.TryAddPoint(*point, point->GetObject().Position(), true, Clock::Time());
        } else {
            _activeSpawnPoints.Remove(point);
            if (hasCitizen) Remove(*point);
        }
    }
}

void TrafficNpcService::OnUpdate() {
    if (!_frameSkipper.IncrementAndCheck(5)) return;
    // Both lists are filled before anything changes, because Spawn and Remove alter the map that
    // the second loop walks. A citizen spawned below is therefore not culled in the same pass.
    std::vector<CitizenSpawnPoint*> toSpawn, toCull;
    for (const Ref<CitizenSpawnPoint>& point : _activeSpawnPoints)
        if (ShouldSpawn(*point)) toSpawn.push_back(point.Get());
    for (const auto& [point, context] : _spawnPointNpcContexts)
        if (Clock::Time() >= _cullTimes.ValueOr(point) && !_updatesCullingService->ShouldBeUpdated(context.Character->Position()))
            toCull.push_back(point.Get());
    for (CitizenSpawnPoint* point : toSpawn) Spawn(*point);
    for (CitizenSpawnPoint* point : toCull) Remove(*point);
}

SimulatedPlace TrafficNpcService::Simulate(const CitizenSpawnPoint& point) const {
    constexpr int simulateAccuracy = 5;
    float speed = point.HasWalkSpeed() ? point.WalkSpeed() : _config.PointsWalkConfig.Speed;
    return _splineCullObjectMover.Simulate(point, Clock::Time(), speed, simulateAccuracy);
}

Vector3 TrafficNpcService::AdvanceSimulation(const CitizenSpawnPoint& point) {
    constexpr double refreshDataTime = 1; // s
    const SplineCullData* data = _splineCullObjectMover.TryGetCullData(point);
    if (!data) return point.GetObject().Position();
    SimulatedPlace place = Simulate(point);
    // Once the data is over a second old, the present progress becomes the new start, so the next
    // simulation covers a short stretch.
    if (Clock::Time() - data->CullTime > refreshDataTime) {
        // An open spline reverses at its ends: at progress 1 a forward walk is stored as `true !=
        // true`, so backward. Halfway, `true != false` keeps it forward. A closed spline does not
        // turn.
        bool turnsBack = !data->Spline->Loop() && (place.Progress >= 1 || place.Progress <= 0);
        _splineCullObjectMover.UpdateCullData(point, {data->Spline, Clock::Time(), place.Progress, data->IsForwardDirection != turnsBack});
    }
    return place.Position;
}

bool TrafficNpcService::ShouldSpawn(CitizenSpawnPoint& point) {
    // This comes before the checks, so that the walk goes on even while the point may not spawn.
    Vector3 position = AdvanceSimulation(point);
    if (!point.IsActiveInTree() || _spawnPointNpcContexts.Contains(point)) return false;
    if (!_updatesCullingService->ShouldBeUpdated(position)) return false;
    const double* respawnTime = _respawnAfterDeathTimers.Find(point);
    // Without a death the citizen may appear in view; after one it must wait out the delay and
    // then for the camera to look away.
    return !respawnTime || (Clock::Time() >= *respawnTime && !_updatesCullingService->IsVisibleToCameraByAngle(position));
}

TrafficNpcService::SpawnData TrafficNpcService::FindSpawnData(const CitizenSpawnPoint& point) const {
    std::span<const Ref<WalkPoint>> route = Services::Get<WalkPointService>().GetPoints(point.GetObject());
    // After a death the citizen starts at a walk point chosen by the finder, not where the last
    // one died.
    if (_respawnAfterDeathTimers.Contains(point) && !route.empty()) {
        SpawnPointFinder finder(*_updatesCullingService, Services::Get<MainCameraService>().CameraTransform());
        int index = finder.GetBestPointToSpawnIndex(route);
        return {route[index]->GetObject().GetPose(), true, index};
    }
    const SplineCullData* data = _splineCullObjectMover.TryGetCullData(point);
    if (!data) return {point.GetObject().GetPose()};
    SimulatedPlace place = Simulate(point);
    return {{place.Position, place.Rotation}, data->IsForwardDirection, data->Spline->GetCurrentPoint(place.Progress)};
}

void TrafficNpcService::Spawn(CitizenSpawnPoint& point) {
    constexpr double safeFromCulling = 3; // s
    // Read first, because the cull data and the respawn timer that it depends on are dropped at
    // the end.
    SpawnData data = FindSpawnData(point);
    Character& character = Services::Get<CharacterPool>().Pop(point.CharacterPrefab(), data.Pose.Position, data.Pose.Rotation);
    CitizenNpcBehaviour& behaviour =
        *_spawnPointNpcContexts.Add(point, character, Services::Get<NpcBehaviourFactory>().CreateCitizen(character, &point.GetObject()))
             .Behaviour;
    behaviour.Init();
    if (!point.IdleAnimationClips().empty()) character.Animator().OverrideIdleAnimation(*Next(GameRandom(), point.IdleAnimationClips()));
    if (point.HasWalkSpeed()) behaviour.SetWalkSpeed(point.WalkSpeed());
    behaviour.SetJumpAway(point.CanJumpAway());
    _characterUnitService->CreateNpcCharacterUnit(character, UnitRole::Neutral, _config.Health, [&](CharacterUnit& unit) {
        unit.HealthChanged.Subscribe(behaviour, &CitizenNpcBehaviour::OnHealthChanged);
        unit.Died.Subscribe(behaviour, &CitizenNpcBehaviour::Stop);
    });
    behaviour.Run();
    behaviour.SetCurrentWalkPoint(data.CurrentWalkPoint, data.IsForwardDirection);

    _splineCullObjectMover.RemovePoint(point);
    _respawnAfterDeathTimers.Remove(point);
    _cullTimes[point] = Clock::Time() + safeFromCulling;
}

void TrafficNpcService::Remove(CitizenSpawnPoint& point) {
    constexpr double respawnDelay = 3; // s
    // Moved out before the entry goes, since the character and the behaviour are used to the end
    // of this method.
    NpcContext<CitizenNpcBehaviour> context = std::move(_spawnPointNpcContexts.Get(point));
    _spawnPointNpcContexts.Remove(point);
    _cullTimes.Remove(point);
    Character& character = *context.Character;
    _characterUnitService->RemoveUnit(character);
    context.Behaviour->Stop();
    _splineCullObjectMover.TryAddPoint(point, character.Position(), context.Behaviour->IsForwardWalkDirection(), Clock::Time());
    if (context.IsDeathStarted()) _respawnAfterDeathTimers[point] = Clock::Time() + respawnDelay;
    Services::Get<CharacterPool>().Push(character);
}

void TrafficNpcService::OnLateUpdate() {
    constexpr int framesBetweenLooks = 12; // at the ground below one citizen
    // Spreads the water test: at frame 24 `number` starts at 0 and the 12th citizen is tested, at
    // frame 25 the 11th. While the list stays the same, a citizen's turn comes once in 12 frames.
    int number = Clock::Frame() % framesBetweenLooks;
    for (auto& [point, context] : _spawnPointNpcContexts) {
        Character& character = *context.Character;
        bool isDrowned = ++number % framesBetweenLooks == 0 && IsAtWater(character.Position());
        // The flag lets a death pay its reward once, though the citizen stays in the map until
        // Remove.
        if (context.IsDeathStarted() || !(_characterUnitService->IsDead(character) || isDrowned)) continue;
        Services::Get<NpcRewardFactory>().CreateForCitizenKill(character);
        context.SetDeathStarted();
        context.Behaviour->Stop(); // one that drowned is still walking
        character.StartRoutine(DeathRoutine(point));
    }
}

// Runs on the character, so culling the character stops it.
Routine TrafficNpcService::DeathRoutine(Ref<CitizenSpawnPoint> point) {
    Character& character = *_spawnPointNpcContexts.Get(point).Character;
    Routine presentation = Services::Get<CharacterDeathService>().CreateDeathRoutine(character);
    _characterUnitService->RemoveUnit(character);
    co_await presentation;
    // The flag set in OnLateUpdate makes Remove start the respawn delay, which here counts from
    // the end of the presentation.
    Remove(*point);
}

} // namespace Vantor
