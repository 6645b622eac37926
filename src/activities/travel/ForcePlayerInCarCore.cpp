/*
 * Waits until the player boards a given car and reports the outcome as a quest status.
 * BoardingCore holds the shared flow: Standby while a car is expected, Running while the player
 * has yet to enter, then Completed or Failed. Its subclasses supply the car, the fail test and the
 * way the car is highlighted. SitInQuestCarStep is a simpler wait of its own, which has no failure
 * and hands over the car in QuestCar.
 */
#include "activities/travel/ForcePlayerInCarCore.h"

#include "navigation/guidance/NavigationService.h"
#include "player/hub/PlayerService.h"
#include "quests/world/QuestFailQueryService.h"
#include "quests/world/QuestTransportService.h"
#include "units/character/Player.h"
#include "vehicles/body/Car.h"

namespace Vantor {

Undo OutlineCar(const NavigationLayer& layer, NavigationType type, Car& car) {
    auto& navigation = Services::Get<NavigationService>();
    navigation.EnableOutline(layer, car, type);
    // Layer and car are captured by value, as the undo may run long after the caller's arguments
    // are gone. The car itself may have been destroyed by then.
    return Undo([&navigation, layer, car = Ref(car)] {
        if (car) navigation.DisableOutline(layer, *car);
    });
}

bool BoardingCore::ShouldFail(const Car* car) const {
    return Services::Get<QuestFailQueryService>().ShouldFailCar(Services::Get<PlayerService>().Player(), car).has_value();
}

bool BoardingCore::IsPlayerAutoRunningToTransport(const Car* car) const {
    // The null check matters: without a car, a missing auto-run target would otherwise compare
    // equal and count as running to it.
    return car && Services::Get<PlayerService>().TryGetTransportAutoRunTarget() == car;
}

void BoardingCore::SetCarAttractionActive(bool active) {
    // Calls ShowAttraction only on a change, so repeated calls neither add the marks twice nor
    // remove them twice.
    if (std::exchange(_isCarAttractionActive, active) != active) ShowAttraction(active);
}

Routine BoardingCore::RunQuestCarRoutine() {
    ResultStatus = QuestStatus::Standby;
    SetCarAttractionActive(true);
    while (IsCarExpected()) co_await NextFrame();
    // The car is looked up only after the wait, since it may not have existed before.
    co_await WaitToEnter(TryGetCar());
}

Routine BoardingCore::WaitToEnter(Ref<Car> targetCar) {
    ResultStatus = QuestStatus::Running;
    while (!ShouldFail(targetCar.Get()) && !IsPlayerAutoRunningToTransport(targetCar.Get()) && !IsPlayerInsideCar()) co_await NextFrame();
    // Comes before the outcome is examined, so the marks also go when the step fails.
    SetCarAttractionActive(false);
    // Failure is tested first and wins if the player boards in the same frame.
    if (ShouldFail(targetCar.Get())) {
        ResultStatus = QuestStatus::Failed;
        co_return;
    }

    if (IsPlayerAutoRunningToTransport(targetCar.Get())) { // only the outline stays, until the player sits
        // Turns the outline on again, because hiding the attraction has just removed it. It ends
        // with this block.
        Undo outline = OutlineCar(_navigationLayer, _navigationType, *targetCar);
        while (IsPlayerAutoRunningToTransport(targetCar.Get())) co_await NextFrame();
        // The entry has begun at the door, but may still wait for the car to stop before its animation starts.
        const PlayerCarEntererComponent& enterer = Services::Get<PlayerService>().CarEntererComponent();
        while (targetCar && enterer.CurrentCar == targetCar && !Vantor::IsPlayerInsideCar(targetCar.Get())) co_await NextFrame();
    }
    ResultStatus = QuestStatus::Completed;
}

// A car that was handed over

ForcePlayerInCarCore::ForcePlayerInCarCore(Car& car, NavigationLayer layer, NavigationType type)
    : BoardingCore(std::move(layer), type), _car(car) {}

void ForcePlayerInCarCore::ShowAttraction(bool isShown) {
    // A destroyed car has nothing left to unmark.
    if (!_car) return;
    auto& navigation = Services::Get<NavigationService>();
    if (isShown) {
        navigation.EnableOutline(_navigationLayer, *_car, _navigationType);
        navigation.AddTarget(
            _navigationLayer, _car->HealthBarTransform(), _navigationType, NavigationPointConfig::CreateVisible(true), false, true);
    } else {
        navigation.DisableOutline(*_car);
        // Must name the same object that was passed to AddTarget.
        navigation.RemoveTarget(_navigationLayer, _car->HealthBarTransform());
    }
}

// A quest car

Car* ForcePlayerInQuestCarCore::TryGetCar() const { return Services::Get<QuestTransportService>().TryGetTransport(_id); }

bool ForcePlayerInQuestCarCore::ShouldFail(const Car* car) const {
    return Services::Get<QuestFailQueryService>().ShouldFailQuestCar(Services::Get<PlayerService>().Player(), car).has_value();
}

void ForcePlayerInQuestCarCore::ShowAttraction(bool isShown) {
    auto& cars = Services::Get<QuestTransportService>();
    isShown ? cars.EnableAttraction(_id, _navigationLayer, _navigationType) : cars.DisableAttraction(_id);
}

// The id is taken by value because the coroutine still reads it in later frames, when a caller's
// string could be gone.
Routine SitInQuestCarStep::WaitTillPlayerSitQuestCar(std::string carQuestPointId, bool needHack, bool isPassengerThrowAllowed) {
    auto& cars = Services::Get<QuestTransportService>();
    const Player& player = Services::Get<PlayerService>().Player();
    cars.EnablePoint(carQuestPointId, needHack, isPassengerThrowAllowed);
    cars.EnableAttraction(carQuestPointId, _navigationLayer, _navigationType);
    // The test comes before the first wait, so a player who already sits in the car finishes at
    // once. The car is asked for anew each frame, as it may appear late or be replaced.
    for (;; co_await NextFrame()) {
        Car* car = cars.TryGetTransport(carQuestPointId);
        if (!car || !Services::Get<CharacterTransportService>().HasDriver(*car, player)) continue;
        cars.DisableAttraction(carQuestPointId);
        cars.UnblockCar(carQuestPointId);
        QuestCar = car;
        co_return;
    }
}

void SitInQuestCarStep::Stop(const std::string& carQuestPointId) {
    // For a wait that is broken off: the routine removes the attraction itself only when the
    // player has sat down.
    Services::Get<QuestTransportService>().DisableAttraction(carQuestPointId);
}

} // namespace Vantor
