#pragma once

#include "activities/travel/ForcePlayerInCarCore.h"
#include "activities/travel/GoToPointCore.h"

namespace Vantor {

class Character;

// Brakes the car and lets the character out. It ends when the character stands outside, also if the car would not stop.
Routine ExitTransportRoutine(Ref<Character> character, Ref<Car> playerCar);

// Has the player drive one particular car to a point, and leads back to the car whenever the player is outside. The owner runs
// `GoToRoutine`, polls `ResultStatus`, and stops the routine itself.
class GoToPointByCarCore : public Owner {
public:
    GoToPointByCarCore(
        Car& car, const NavigationLayer& layer, NavigationType type, Vector3 bringPoint, Quaternion bringRotation, bool exitOnComplete)
        : GoToPointByCarCore(Make<ForcePlayerInCarCore>(car, layer, type), {layer, type, bringPoint, bringRotation}, exitOnComplete) {}

    QuestStatus ResultStatus = QuestStatus::Standby; // also while the player is out of the car

    Routine GoToRoutine();
    void Stop(); // removes all guidance
    Routine ForceExitIfInQuestCar(Car& questCar); // may outlive the core
    Routine HardStopCarAndExit(bool instant); // throws OutOfRange if there is no car

protected:
    GoToPointByCarCore(Own<BoardingCore> boarding, GoToPointCore goToPointCore, bool exitOnComplete)
        : _boarding(std::move(boarding)), _goToPointCore(std::move(goToPointCore)), _exitOnComplete(exitOnComplete) {}

private:
    RoutineOf<bool> DriveRoutine(); // false if the car is lost or the player is dead
    void StartDrive();

    Own<BoardingCore> _boarding;
    GoToPointCore _goToPointCore;
    bool _exitOnComplete;
};

// The same with the quest car of a spawn point. It neither requests nor releases that car.
class GoToPointByQuestCarCore final : public GoToPointByCarCore {
public:
    GoToPointByQuestCarCore(std::string id, const NavigationLayer& layer, NavigationType type, Vector3 bringPoint, Quaternion bringRotation,
        bool exitOnComplete)
        : GoToPointByCarCore(
              Make<ForcePlayerInQuestCarCore>(std::move(id), layer, type), {layer, type, bringPoint, bringRotation}, exitOnComplete) {}
};

} // namespace Vantor
