/*
 * Runs traffic cars from spawn to removal: the spawn system picks the points, and this service
 * adds the citizen at the wheel. A car's context is created in Instantiate and taken back in
 * OnCarLeaving. A driver that gets out in between moves to the released drivers, where the late
 * update removes it after a while or starts its death. OnStart must come before the updates, since
 * they use the spawn system that it makes.
 */
#include "city_life/population/TrafficTransportService.h"

#include "bandits/spawning/CharacterPool.h"
#include "city_life/citizens/NpcBehaviourFactory.h"
#include "city_life/population/NpcRewardFactory.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/Layers.h"
#include "platform/time/Clock.h"
#include "units/character/CharacterDeathService.h"
#include "units/model/CharacterUnitService.h"
#include "world/culling/UpdatesCullingService.h"

namespace Vantor {

// Traffic passes through the fences of districts and race tracks that stop the player.
static void SetFencesIgnored(const Object& thing, bool areIgnored) {
    std::vector<Body*> bodies; // a car's loose parts have their own
    thing.FindAllDown(bodies, Inactive::Include);
    // An empty mask ends the exemption, which cars and drivers need once they stop being traffic.
    for (Body* body : bodies) body->IgnoreLayers(areIgnored ? MaskOf(Layer::Fences) : 0);
}

void TrafficTransportService::OnStart() {
    float range = Services::Get<UpdatesCullingService>().VisionRange();
    _spawnSystem = Make<TransportSpawnSystem>(TransportSpawnRules{.MaxDistanceToCar = range, .IsTraffic = true});
    _spawnSystem->CarLeaving.Subscribe(*this, [this](Car& car, ITransportSpawnPoint*) { OnCarLeaving(car); });
    _characterTransportService->CarExited.Subscribe(*this, &TrafficTransportService::OnCarExited);
}

void TrafficTransportService::AddScene(Scene scene) {
    auto points = scene.Components<TrafficTransportSpawnPoint>(Inactive::Skip);
    _spawnPointsByScene.Add(scene, points.begin(), points.end());
}

void TrafficTransportService::SetSceneActive(Scene scene, bool isActive) {
    const auto* points = _spawnPointsByScene.Find(scene);
    if (!points) return;
    for (const Ref<TrafficTransportSpawnPoint>& point : *points) {
        if (isActive) {
            _spawnSystem->AddPoint(*point, false, true);
            continue;
        }
        Car* car = _spawnSystem->TryGetSpawnedTransport(*point);
        // A car that the player has taken is cut loose from its point and stays; any other is
        // destroyed with it.
        if (car && _spawnSystem->IsPlayersCar(*car))
            _spawnSystem->SetIndependent(*car);
        else
            _spawnSystem->ForceDestroy(*point);
        _spawnSystem->RemovePoint(*point);
    }
}

void TrafficTransportService::SetActiveTransportPoints(std::span<const std::string> pointIds, bool isActive) {
    // The player's cars are cut loose first, so that switching their points off below does not
    // find them still attached.
    for (const auto& [car, context] : _transportContexts) {
        const std::string* id = context.Point->TryGetId();
        if (!isActive && id && Contains(pointIds, *id) && _spawnSystem->IsPlayersCar(*car)) _spawnSystem->SetIndependent(*car);
    }
    _spawnSystem->SetActiveStateToPoints(pointIds, isActive);
}

void TrafficTransportService::DestroyTransportInCircle(Vector3 center, float radius) {
    _spawnSystem->DestroyTransportInCircle(center, radius);
}

TrafficTransportSpawnPoint* TrafficTransportService::TryGetSpawnPoint(const Car& car) const {
    const TrafficTransportContext* context = _transportContexts.Find(car);
    return context ? context->Point.Get() : nullptr;
}

// Spawning

void TrafficTransportService::OnUpdate() {
    if (!_frameSkipper.IncrementAndCheck(5)) return;
    std::vector<ITransportSpawnPoint*> points;
    _spawnSystem->ReturnRespawnedPointsToSimulation();
    _spawnSystem->FindInstantiatePoints(points);
    // The cast holds because SetSceneActive puts only traffic points into this spawn system.
    for (ITransportSpawnPoint* point : points)
        if (point->IsActiveInTree()) Instantiate(static_cast<TrafficTransportSpawnPoint&>(*point));
}

void TrafficTransportService::Instantiate(TrafficTransportSpawnPoint& point) {
    Car& car = _spawnSystem->Instantiate(point);
    // Stored even for a car without a driver, since OnCarLeaving takes a context for whichever car
    // leaves.
    TrafficTransportContext& context = _transportContexts.Add(car, TrafficTransportContext{point, std::nullopt});
    if (!point.Config().HasDriver()) return;
    context.Driver = SeatDriver(point, car);
    SetFencesIgnored(car.GetObject(), true); // with the driver in it
}

TrafficTransportService::DriverContext TrafficTransportService::SeatDriver(const TrafficTransportSpawnPoint& point, Car& car) {
    Character& character = Services::Get<CharacterPool>().Pop(point.Config().GetCarDriverPrefab(), point.Position(), point.Rotation());
    DriverContext driver(character, Services::Get<NpcBehaviourFactory>().CreateCitizen(character));
    _characterUnitService->CreateNpcCharacterUnit(character, UnitRole::Neutral, Content::Only<NpcConfig>().CitizenConfig.Health,
        [&](CharacterUnit& unit) { unit.Died.Subscribe(*driver.Behaviour, &CitizenNpcBehaviour::Stop); });
    // The character is seated before its behaviour starts, so Init and Run find it in the car.
    _characterTransportService->EnterInstant(car, character, true, false);
    driver.Behaviour->Init();
    driver.Behaviour->Run();
    return driver;
}

void TrafficTransportService::OnCarExited(const TransportExitEventArgs& args) {
    constexpr double stays = 5; // s
    TrafficTransportContext* context = _transportContexts.Find(args.Car);
    if (!context) return;
    // Whoever gets out, the fences hold the car again.
    SetFencesIgnored(args.Car.GetObject(), false);
    // Somebody other than the driver may be getting out, such as the player; a driver's context
    // then stays with the car.
    if (!context->Driver || context->Driver->Character.Get() != &args.Character) return;
    SetFencesIgnored(args.Character.GetObject(), false);
    _releasedDrivers.Add(args.Character, ReleasedDriver{std::move(*context->Driver), Clock::Time() + stays});
    // Moving the content out leaves the optional engaged; without the reset OnCarLeaving would
    // remove this driver as well.
    context->Driver.reset();
}

// Removing

void TrafficTransportService::OnLateUpdate() {
    _spawnSystem->Update();
    UpdateReleasedDrivers();
}

void TrafficTransportService::OnCarLeaving(Car& car) {
    // Taken out first, so that the exit below finds no context in OnCarExited and the driver is
    // not released on its way to the pool.
    TrafficTransportContext context = _transportContexts.Take(car);
    SetFencesIgnored(car.GetObject(), false); // car and driver go back to shared pools
    if (context.Driver) context.Driver->Behaviour->Stop(); // or the exit would make it flee
    _characterTransportService->ScheduleInstantExit(car, 0, 0);
    if (context.Driver) RemoveDriver(*context.Driver);
}

// Serves seated and released drivers alike. The character goes back last, when its unit and
// behaviour have been dealt with.
void TrafficTransportService::RemoveDriver(DriverContext& driver) {
    _characterUnitService->RemoveUnit(*driver.Character);
    driver.Behaviour->Stop();
    Services::Get<CharacterPool>().Push(*driver.Character);
}

void TrafficTransportService::RemoveReleasedDriver(Character& character) {
    // The context lives inside the map entry, so the entry must outlast the clean-up.
    RemoveDriver(_releasedDrivers.Get(character).Context);
    _releasedDrivers.Remove(character);
}

void TrafficTransportService::UpdateReleasedDrivers() {
    for (auto& [key, driver] : _releasedDrivers) {
        Character& character = *key;
        // A dying driver is left to its death routine, even when its time is up or it is out of
        // range.
        if (driver.Context.IsDeathStarted()) continue;
        // Death is tested before time and distance, so a driver killed just as its time runs out
        // still pays the reward.
        if (IsAtWater(character.Position()) || _characterUnitService->IsDead(character)) {
            Services::Get<NpcRewardFactory>().CreateForCitizenKill(character);
            driver.Context.SetDeathStarted();
            driver.Context.Behaviour->Stop();
            character.StartRoutine(DeathRoutine(character));
        } else if (Clock::Time() >= driver.DestroyGameTime ||
                   !Services::Get<UpdatesCullingService>().ShouldBeUpdated(character.Position())) {
            RemoveReleasedDriver(character);
        }
    }
}

Routine TrafficTransportService::DeathRoutine(Ref<Character> character) {
    // The presentation is created while the character still has its unit, and the driver's entry
    // stays until the presentation has ended.
    Routine presentation = Services::Get<CharacterDeathService>().CreateDeathRoutine(*character);
    _characterUnitService->RemoveUnit(*character);
    co_await presentation;
    RemoveReleasedDriver(*character);
}

} // namespace Vantor
