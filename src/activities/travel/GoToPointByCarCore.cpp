/*
 * Alternates between two helpers: the boarding core leads the player into the car, and the point
 * core marks the destination and tests arrival. GoToRoutine turns the loop's bool into the final
 * ResultStatus, which is Standby while boarding and Running while driving. Each return to the car
 * goes through StartDrive again, which puts back the marker taken down when the player got out.
 */
#include "activities/travel/GoToPointByCarCore.h"

#include "core/services/CoroutineHost.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "units/character/Player.h"
#include "vehicles/body/Car.h"

namespace Vantor {

// An exit from an overturned car is instant, so this waits for the result and not for the animation.
static Routine LeaveSeatRoutine(Ref<Character> character, bool instant) {
    auto& seats = Services::Get<CharacterTransportService>();
    // During a transition, continue still waits a frame, as the loop's step does the waiting. Exit
    // is thus not called on a character who is in the middle of one.
    for (; character && seats.HasTransport(*character); co_await NextFrame()) {
        if (seats.IsTransitioning(*character)) continue;
        instant ? seats.ExitInstant(*character) : seats.Exit(*character);
        if (!seats.HasTransport(*character)) co_return;
    }
}

Routine ExitTransportRoutine(Ref<Character> character, Ref<Car> playerCar) {
    co_await Services::Get<TransportService>().ForceStopRoutine(playerCar);
    co_await LeaveSeatRoutine(character, false);
}

// A quest car is unblocked here also when the player sat in it before the task began.
void GoToPointByCarCore::StartDrive() {
    auto& transport = Services::Get<TransportService>();
    if (Car* car = _boarding->TryGetCar(); transport.IsValid(car)) transport.UnblockCar(*car);
    _goToPointCore.StartDrive();
    ResultStatus = QuestStatus::Running;
}

Routine GoToPointByCarCore::GoToRoutine() {
    bool hasArrived = co_await DriveRoutine();
    ResultStatus = hasArrived ? QuestStatus::Completed : QuestStatus::Failed;
}

RoutineOf<bool> GoToPointByCarCore::DriveRoutine() {
    if (_boarding->IsPlayerInsideCar()) StartDrive();
    for (bool isDriving = false;; co_await NextFrame()) {
        // A wrecked quest car is gone at once: fail, instead of waiting for its replacement.
        bool hasVanished = isDriving && !_boarding->TryGetCar();
        // In the first pass isDriving is false, so a quest car that does not exist yet leads to
        // boarding and not to failure.
        if (!hasVanished && !_boarding->IsPlayerInsideCar()) {
            ResultStatus = QuestStatus::Standby;
            _goToPointCore.Stop();
            co_await _boarding->RunQuestCarRoutine();
            if (_boarding->ResultStatus == QuestStatus::Failed) co_return false;
            StartDrive();
        }
        isDriving = true;

        Car* car = _boarding->TryGetCar();
        // Arrival is tested before ShouldFail, so it wins if both happen in the same frame.
        if (car && _goToPointCore.IsPointReached(car->BaseTransform())) {
            _goToPointCore.Complete();
            if (_exitOnComplete) Services::Get<CoroutineHost>().StartRoutine(ForceExitIfInQuestCar(*car));
            co_return true;
        }
        if (_boarding->ShouldFail(car)) {
            _goToPointCore.Stop();
            co_return false;
        }
    }
}

void GoToPointByCarCore::Stop() {
    _goToPointCore.Stop();
    _boarding->Stop();
}

Routine GoToPointByCarCore::ForceExitIfInQuestCar(Car& questCar) {
    // Not a coroutine itself: the seat is checked at the call, and the returned routine holds no
    // pointer to this core.
    return _boarding->IsPlayerInsideCar() ? ExitTransportRoutine(Services::Get<Player>(), questCar) : Routine();
}

Routine GoToPointByCarCore::HardStopCarAndExit(bool instant) {
    Car* car = _boarding->TryGetCar();
    if (!car) throw OutOfRange("car");
    Vector3 way = _goToPointCore.Position() - car->GetPosition();
    // The distance left, scaled by how directly the car heads for the point: 20 m away at an angle
    // of 60 degrees gives 10 m, and driving away gives 0.
    float brakingDistance = way.Length() * Clamp01(Dot(Normalize(way), Normalize(car->Velocity())));
    co_await Services::Get<TransportService>().ForceStopDistance(car, brakingDistance);
    co_await LeaveSeatRoutine(Services::Get<Player>(), instant);
}

} // namespace Vantor
