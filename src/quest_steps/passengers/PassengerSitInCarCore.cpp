/*
 * Brings one quest passenger into a car and out again. Spawning replaces the held passenger and
 * gives it a target car; a boarding routine then polls once per frame until the passenger sits,
 * the quest's fail conditions are met or a death ends the task. A second routine watches for that
 * death alongside and shares `_passenger` and `ResultStatus` with the boarding loop. At the end of
 * the ride the unloading is handed to a global host, and the passenger is forgotten when it
 * finishes.
 */
#include "quest_steps/passengers/PassengerSitInCarCore.h"

#include "core/services/CoroutineHost.h"
#include "quests/world/QuestFailQueryService.h"
#include "quests/world/QuestTransportService.h"
#include "units/character/Player.h"
#include "vehicles/body/Car.h"

namespace Vantor {

Car* PassengerSitInCarCore::TryGetQuestCar() const { return Services::Get<QuestTransportService>().TryGetTransport(_transportId); }

// Spawning and orders

void PassengerSitInCarCore::RespawnCaptive() {
    // The old passenger goes first, because removing its marks needs the object that `_passenger`
    // still points to.
    NpcDestroy();
    _passenger = std::make_shared<QuestPassenger>(_config);
    _passenger->SetCaptive(true);
}

// Below the quest car a passenger would be run over or get stuck, so this one appears at the car's door.
void PassengerSitInCarCore::RespawnFree() {
    constexpr float removeDelay = 2, carReach = 4; // s, m
    NpcDestroy(removeDelay);
    // The spawn point is changed in a copy, so a later respawn starts from the configured point
    // again. With a car 3 m from that point the passenger appears at the door; with one 5 m away
    // the configured point is used.
    PassengerConfig config = _config;
    if (Car* car = TryGetQuestCar(); car && Distance(car->GetPosition(), config.PassengerSpawnPoint) < carReach)
        config.PassengerSpawnPoint = car->Doors().GetDoor(true).EnterPoint->Position();
    _passenger = std::make_shared<QuestPassenger>(config);
    SetFree();
}

// In a rescue the quest car does not exist yet at this point, so RunToQuestCar sets the target car again.
void PassengerSitInCarCore::SetFree() {
    _passenger->SetCaptive(false);
    PassengerBehaviour& behaviour = _passenger->Behaviour();
    if (Car* car = TryGetQuestCar()) behaviour.SetTargetCar(*car);
    // The order comes last, after the body has been released and the target car, if there is one,
    // has been set.
    _config.FollowsPlayer ? behaviour.RunFollow() : behaviour.Run();
}

void PassengerSitInCarCore::FollowPlayer() { _passenger->Behaviour().RunFollow(); }

void PassengerSitInCarCore::SitInTargetCar(Car& car) { _passenger->SitInTargetCar(car); }

void PassengerSitInCarCore::SetPause(bool paused) { paused ? _passenger->Behaviour().Stop() : FollowPlayer(); }

void PassengerSitInCarCore::RunToThePoint(Vector3 position, Vector3 rotationEuler) {
    _passenger->Behaviour().GoToFinalPos({position, FromEuler(rotationEuler)});
}

// Marks

void PassengerSitInCarCore::TrackPassenger(const Car* car) {
    // RunToQuestCar calls this every frame while the player is in the car, so the marks follow
    // changes in distance. With a LoadDistance of 10 the circle is shown at 12 m and taken away at
    // 10 m or less, while the navigation target stays.
    if (!Passenger() || !car) return;
    Object& passenger = Passenger()->GetObject();
    _taxiNavigation.AddNavigationTarget(passenger);
    if (Distance(car->HitRoot().Position(), passenger.Position()) > _config.LoadDistance)
        _taxiNavigation.AddCircleArea(passenger, _config.LoadDistance);
    else
        _taxiNavigation.RemoveCircleArea(passenger);
}

void PassengerSitInCarCore::RemoveTracking() {
    // The marks are found through the passenger's object, so this has to run before `_passenger`
    // is cleared. Without a passenger it does nothing.
    if (!Passenger()) return;
    _taxiNavigation.RemoveNavigationTarget(Passenger()->GetObject());
    _taxiNavigation.RemoveCircleArea(Passenger()->GetObject());
}

// Boarding

// Fails the task or respawns the passenger after a death. The new passenger goes to `givenCar`, or to the quest car if that is null.
Routine PassengerSitInCarCore::DeathWatchRoutine(Ref<Car> givenCar) {
    for (;; co_await NextFrame()) {
        // The `continue` still passes through NextFrame, so waiting costs one check per frame.
        if (!_passenger || !_passenger->IsDead()) continue;
        RemoveTracking();
        // Emptying `_passenger` hands the dead one over to its death routine, which keeps it alive
        // from here on. It also keeps the same death from being handled again on the next frame.
        QuestPassenger::Die(std::exchange(_passenger, nullptr));
        if (!_config.AlwaysRespawn) {
            ResultStatus = QuestStatus::Failed;
            co_return;
        }
        RespawnFree();
        // RespawnFree has already sent the new passenger towards the quest car, if there is one. A
        // given car replaces that target.
        if (givenCar) SitInTargetCar(*givenCar);
    }
}

void PassengerSitInCarCore::FailBoarding() {
    constexpr float removeDelay = 0.1f; // s
    ResultStatus = QuestStatus::Failed;
    NpcDestroy(removeDelay);
}

Routine PassengerSitInCarCore::RunToQuestCar(Ref<Car> questCar) {
    const auto& failQuery = Services::Get<QuestFailQueryService>();
    const Player& player = Services::Get<Player>();
    ResultStatus = QuestStatus::Running;
    // A passenger spawned earlier, such as a freed captive, is kept. Only a core without one
    // spawns it here.
    if (!_passenger) RespawnFree();
    _passenger->Behaviour().SetTargetCar(*questCar);
    _forcePlayerInCarCore = Make<ForcePlayerInCarCore>(*questCar, _navigationLayer, _navigationType);
    // Ends the watch on every way out of this routine, so a death after boarding no longer fails
    // or replaces the passenger.
    Undo endsDeathWatch([watch = StartRoutine(DeathWatchRoutine(nullptr))] { watch.Stop(); });

    // The condition is also how a death ends the loop: the watch sets Failed, and the next check
    // leaves without further cleanup.
    for (; ResultStatus == QuestStatus::Running; co_await NextFrame()) {
        if (!_forcePlayerInCarCore->IsPlayerInsideCar()) {
            RemoveTracking();
            // While the player is outside, the passenger's marks are hidden and this routine leads
            // back to the car. Unless it fails, the seat is tested again on the next frame before
            // boarding goes on.
            co_await _forcePlayerInCarCore->RunQuestCarRoutine();
            if (_forcePlayerInCarCore->ResultStatus == QuestStatus::Failed) co_return FailBoarding();
            continue;
        }
        if (failQuery.ShouldFailQuestCar(player, questCar.Get())) co_return FailBoarding();
        TrackPassenger(questCar.Get());
        if (_passenger && _passenger->SitsIn(questCar.Get())) {
            RemoveTracking();
            ResultStatus = QuestStatus::Completed;
            co_return;
        }
    }
}

Routine PassengerSitInCarCore::RunToCar(Ref<Car> targetCar) {
    const auto& failQuery = Services::Get<QuestFailQueryService>();
    const Player& player = Services::Get<Player>();
    ResultStatus = QuestStatus::Running;
    // The watch gets the target car, so a replacement heads for the same car that this loop is
    // checking.
    Undo endsDeathWatch([watch = StartRoutine(DeathWatchRoutine(targetCar))] { watch.Stop(); });

    for (; ResultStatus == QuestStatus::Running; co_await NextFrame()) {
        if (failQuery.ShouldFailCar(player, targetCar.Get())) co_return FailBoarding();
        if (_passenger && _passenger->SitsIn(targetCar.Get())) {
            ResultStatus = QuestStatus::Completed;
            co_return;
        }
    }
}

// The end of the ride

void PassengerSitInCarCore::RunOutQuestCar() { RunOutCar(TryGetQuestCar()); }

void PassengerSitInCarCore::RunOutCar(Car* car) {
    // Two routines on purpose: the unloading runs on the global host and outlives this object's
    // own routines, while ForgetAfter belongs to this object and ends with it.
    StartRoutine(ForgetAfter(Services::Get<CoroutineHost>().StartRoutine(QuestPassenger::UnloadRoutine(_passenger, car, _config))));
}

Routine PassengerSitInCarCore::ForgetAfter(RoutineHandle unloading) {
    // The unloading may have finished at once, for example when the passenger was not in the car;
    // then there is nothing to wait for.
    if (unloading.IsRunning()) co_await unloading;
    // Drops only this core's share. From now on NpcDestroy finds no passenger, so a later Stop
    // does not cut short the walk away.
    _passenger = nullptr;
}

void PassengerSitInCarCore::NpcDestroy(float delay) {
    RemoveTracking();
    QuestPassenger::RemoveAfter(std::exchange(_passenger, nullptr), delay);
}

void PassengerSitInCarCore::Stop() {
    StopRoutines();
    if (_forcePlayerInCarCore) _forcePlayerInCarCore->Stop();
    NpcDestroy();
}

} // namespace Vantor
