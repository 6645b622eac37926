#pragma once

#include "platform/scene/Object.h"
#include "quest_steps/deliveries/DeliveryConfigs.h"
#include "quests/steps/Segment.h"

namespace Vantor {

class Car;
class Pile;
struct CargoDeliverySourcePointConfig;

// One cargo run: drive to the cargo, clear the fight there, load, and drive back. Stopping RunRoutine removes its guidance and its pile.
class CargoTransferProcessor final : public Owner {
public:
    CargoTransferProcessor(const CargoDeliveryConfig& config, const SegmentContext& step) : _config(config), _step(step) {}

    Routine RunRoutine(Ref<Car> questCar); // removes the car at the end, also after a failure

    QuestStatus Status() const { return _status; }

private:
    RoutineOf<CargoDeliverySourcePointConfig> ChooseSourceRoutine();

    // These return false when the run has failed.
    RoutineOf<bool> FetchCargoRoutine();
    RoutineOf<bool> DriveToAreaRoutine(Pose area);
    RoutineOf<bool> GetBackInRoutine();
    RoutineOf<bool> FightRoutine();
    RoutineOf<bool> LoadRoutine(Ref<Pile> sourcePile);

    bool HasCar() const;
    bool IsPlayerInQuestCar() const;
    bool ShouldFail() const;

    const CargoDeliveryConfig& _config;
    SegmentContext _step;
    QuestStatus _status = QuestStatus::Standby;
    Ref<Car> _questCar;
    Ref<Pile> _carPile;
};

} // namespace Vantor
