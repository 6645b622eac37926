/*
 * Controls the life of one spawned passenger from its creation to its removal. The constructor
 * clones the template, gives it a behaviour and registers a unit whose death is reported to that
 * behaviour. Leaving the car, dying and delayed removal run as static routines that hold a shared
 * pointer, so the object lives until the last of them is done. They all end in Remove, which may
 * be reached more than once and clears `_character` the first time.
 */
#include "quest_steps/passengers/QuestPassenger.h"

#include "city_life/citizens/NpcBehaviourFactory.h"
#include "city_life/passengers/CaptiveTies.h"
#include "core/utility/NavMeshAreas.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/Navigation.h"
#include "quest_steps/passengers/PassengerConfigs.h"
#include "quests/steps/StepRoutines.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "units/character/CharacterDeathService.h"
#include "units/model/CharacterUnitService.h"

namespace Vantor {

// The template must be set: value() throws on an empty optional. A taxi ride fills it in before it
// passes the config on.
QuestPassenger::QuestPassenger(const PassengerConfig& config, const RescueMemberConfig* memberConfig)
    : _character(Clone(*config.PassengerPrefab.value(), Pose{config.PassengerSpawnPoint, FromEuler(config.PassengerSpawnRotation)})) {
    _character->Init();
    _character->Agent()->SetEnabled(false);
    const auto& factory = Services::Get<NpcBehaviourFactory>();
    if (memberConfig)
        _behaviour = factory.CreateRescuePassengerBehaviour(*_character, *memberConfig);
    else
        _behaviour = factory.CreateTaxiPassengerBehaviour(*_character);
    _behaviour->Init();
    // Registered after the behaviour has been created, because the callback subscribes that
    // behaviour to the unit's death.
    Services::Get<CharacterUnitService>().CreateNpcCharacterUnit(*_character, UnitRole::Friendly, config.Health,
        [this](CharacterUnit& unit) { unit.Died.Subscribe(*_behaviour, &PassengerBehaviour::OnDeath); });
}

bool QuestPassenger::IsDead() const { return !Services::Get<CharacterUnitService>().IsAlive(Character()); }

bool QuestPassenger::SitsIn(const Car* car) const {
    // False for a null car and for a removed passenger, so loops that wait for the passenger to
    // get out also end when either is gone.
    return car && _character && Services::Get<CharacterTransportService>().HasTransport(*_character, *car);
}

void QuestPassenger::SetCaptive(bool isCaptive) {
    // A kinematic body is not moved by forces or collisions, which holds the captive in place.
    // Ropes are optional in the template.
    _character->PhysicsBody()->SetKinematic(isCaptive);
    if (auto* ties = _character->Get<CaptiveTies>()) ties->SetTied(isCaptive);
}

void QuestPassenger::SitInTargetCar(Car& car) {
    _behaviour->Stop();
    _behaviour->SetTargetCar(car);
    _behaviour->Run();
}

// The end of a passenger

void QuestPassenger::LeaveCarAtOnce() {
    auto& seats = Services::Get<CharacterTransportService>();
    // The behaviour stops first, so it cannot go on with its old order while the seat is being
    // cleared. The instant exit is for a passenger who still has a car after Clear.
    _behaviour->Stop();
    seats.Clear(*_character);
    if (seats.HasTransport(*_character)) seats.ExitInstant(*_character);
}

void QuestPassenger::Remove() {
    // Several removals can be pending for one passenger, for instance one from its walk away and
    // one from a stopped step. The later ones find null and do nothing.
    if (!_character) return;
    LeaveCarAtOnce();
    // After a death the unit has already been taken out by DeathRoutine, hence the test.
    if (auto& units = Services::Get<CharacterUnitService>(); units.IsExist(Character())) units.RemoveUnit(*_character);
    std::exchange(_character, nullptr)->RootSceneObject().Destroy();
}

void QuestPassenger::RemoveAfter(Shared passenger, float seconds) {
    // The lambda's copy of the pointer keeps the passenger alive until the time is up. A null
    // passenger is ignored.
    if (passenger) ActAfter(seconds, [passenger] { passenger->Remove(); });
}

void QuestPassenger::Die(Shared passenger) {
    if (passenger->_character) Services::Get<CoroutineHost>().StartRoutine(DeathRoutine(std::move(passenger)));
}

Routine QuestPassenger::DeathRoutine(Shared passenger) {
    passenger->LeaveCarAtOnce();
    Routine death = Services::Get<CharacterDeathService>().CreateDeathRoutine(*passenger->_character);
    // The unit goes before the death plays out, while the body stays in the world until the
    // routine has ended and Remove destroys it.
    Services::Get<CharacterUnitService>().RemoveUnit(*passenger->_character);
    co_await std::move(death);
    passenger->Remove();
}

static bool IsOnRoad(Vector3 place) {
    constexpr float margin = 0.5f; // m
    // Searches the walkable areas other than roads. Finding none within the margin counts as road,
    // so a place with no navigation mesh around it does too.
    return !Navigation::Nearest(place, margin, {~NavMeshAreaMasks::Roads});
}

// Everything is taken by value, because the routine outlives its caller. The car is a Ref that is
// tested again after the waits, since it may be destroyed meanwhile.
Routine QuestPassenger::UnloadRoutine(Shared passenger, Ref<Car> car, PassengerConfig config) {
    constexpr float walkDistance = 7; // m to the car's right, or to its left if it stands on the wrong side of the road
    if (!passenger || !passenger->SitsIn(car.Get())) co_return RemoveAfter(passenger, 0);

    auto& transport = Services::Get<TransportService>();
    auto& seats = Services::Get<CharacterTransportService>();
    transport.ForceStopWihReleaseControls(*car);
    // Runs on every way out of the routine, so the player gets the controls back even if the
    // passenger dies or disappears during the exit.
    Undo givesControlsBack([&transport, car] {
        if (transport.IsValid(car.Get())) transport.SetControlsReleased(*car, false);
    });
    while (passenger->SitsIn(car.Get()) && car->Velocity().Length() >= config.MinCarSpeed) co_await NextFrame();
    // The passenger may have left the car while it was slowing down, so the seat is tested again
    // before an exit is ordered.
    if (passenger->SitsIn(car.Get())) seats.Exit(*passenger->_character);
    // The longer of the delay and the exit counts. With a 2 s delay, an exit of 3 s means walking
    // away after 3 s, and an exit of 1 s means after 2 s.
    co_await Seconds(config.UnloadPassengerDelay);
    while (passenger->SitsIn(car.Get())) co_await NextFrame(); // the exit may take longer than the delay

    // A car that vanished ends the waits above as well, so this is where that case is caught,
    // before its position is read.
    if (!car || passenger->IsDead()) co_return RemoveAfter(passenger, 0);
    // Flattened before it is normalized, so on a slope the way is still horizontal and 7 m long.
    Vector3 way = Normalize(Flat(car->Right())) * walkDistance;
    // The side changes only if the right is road and the left is not. With road on both sides, or
    // on neither, the passenger goes right.
    if (IsOnRoad(car->GetPosition() + way) && !IsOnRoad(car->GetPosition() - way)) way = -way;
    passenger->_behaviour->GoToFinalPos({car->GetPosition() + way, LookRotation(way)});
    RemoveAfter(passenger, config.RemovePassengerDelayOnPoint);
}

} // namespace Vantor
