#pragma once

#include "activities/taxi/TaxiNavigation.h"
#include "activities/travel/ForcePlayerInCarCore.h"
#include "quest_steps/passengers/PassengerConfigs.h"
#include "quest_steps/passengers/QuestPassenger.h"

namespace Vantor {

// Owns one passenger of a quest: spawns and marks it, waits until it sits in the car, and lets it out at the destination. The step runs
// one of the two boarding routines and reads `ResultStatus`.
class PassengerSitInCarCore final : public Owner {
public:
    PassengerSitInCarCore(const PassengerConfig& config, const NavigationLayer& layer, NavigationType type, std::string transportId = {})
        : _config(config), _navigationLayer(layer), _navigationType(type), _transportId(std::move(transportId)) {}

    QuestStatus ResultStatus = QuestStatus::Standby;

    Character* Passenger() const { return _passenger ? _passenger->Character() : nullptr; }

    void RespawnCaptive();
    void RespawnFree();
    void SetFree();
    void FollowPlayer();
    void SitInTargetCar(Car& car);
    void SetPause(bool paused); // not used in this city

    Routine RunToQuestCar(Ref<Car> questCar); // also leads the player back into the car
    Routine RunToCar(Ref<Car> targetCar); // only waits: call SitInTargetCar first

    // The unloading goes on after Stop. Passenger() becomes null once the passenger has got out.
    void RunOutQuestCar();
    void RunOutCar(Car* car);
    void RunToThePoint(Vector3 position, Vector3 rotationEuler);

    void NpcDestroy(float delay = 0); // seconds
    void Stop();

private:
    Car* TryGetQuestCar() const;
    void TrackPassenger(const Car* car);
    void RemoveTracking();
    Routine DeathWatchRoutine(Ref<Car> givenCar);
    void FailBoarding();
    Routine ForgetAfter(RoutineHandle unloading);

    const PassengerConfig _config;
    NavigationLayer _navigationLayer;
    NavigationType _navigationType;
    std::string _transportId; // of the quest car's spawn point; may be empty
    TaxiNavigation _taxiNavigation{_navigationLayer, _navigationType};
    QuestPassenger::Shared _passenger;
    Own<ForcePlayerInCarCore> _forcePlayerInCarCore;
};

} // namespace Vantor
