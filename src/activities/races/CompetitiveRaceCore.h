#pragma once

#include "activities/races/CompetitiveRaceTrack.h"
#include "activities/races/RaceCarControlBehaviour.h"
#include "activities/races/RaceConfigs.h"
#include "activities/travel/GoToPointCore.h"
#include "city_life/driving/CarFsmController.h"
#include "quests/steps/Segment.h"
#include "transport/spawning/TransportSpawnSystem.h"

namespace Vantor {

class PlayerService;
class QuestTransportService;

struct CompetitiveRaceCoreContext {
    Ref<CompetitiveRaceTrack> Track;
    Vantor::TransportSpawnSystem& TransportSpawnSystem;
    const CompetitiveRaceConfig& Config;
    Vantor::NavigationLayer NavigationLayer;
    Vantor::NavigationType NavigationType;
};

// One run of a street race, from the start line to the finish; owned by CompetitiveRaceService. The race is completed by reaching the
// finish in any place, and fails when the player leaves the car, loses it or dies.
class CompetitiveRaceCore final : public Owner {
public:
    explicit CompetitiveRaceCore(CompetitiveRaceCoreContext context);

    Routine Start();

    void Allow() { _raceAllowed = true; }

    void Stop(); // ends the run wherever it is, without an announcement
    void ReleaseRival(const ITransportSpawnPoint& point); // call before the rival's car is removed

    QuestStatus Status() const { return _status; }

    int PlayerPlace() const { return _playerPlace; } // 1: leading; 0: not computed yet

    float GetLead() const; // m ahead of the best rival, negative behind
    int CountArrivedRivals() const;

private:
    struct Rival {
        Ref<RaceTransportSpawnPoint> Point;
        Ref<Vantor::Car> Car; // null once it is wrecked
        Own<CarFsmController> Controller;
        RaceCarControlBehaviour* Behaviour = nullptr; // owned by the controller
        Ref<Object> StatusBar;
        bool IsFinished = false;
    };

    const std::string& CarId() const { return _context.Track->PlayerTransport().Id(); }

    Car* PlayerCar() const;
    bool IsBrokenOff() const;
    RoutineOf<bool> UntilUnlessBrokenOff(Function<bool()> condition); // returns false if the race was abandoned

    Routine WaitForPlayer();
    Routine PlaceOnStartLine(Ref<Car> car);
    void ClearOfCars(Vector3 center, float radius);
    RoutineOf<bool> StartRace();
    void AddRival(const EnemyBindings& binding, Car& car);
    RoutineOf<bool> CountDown();
    RoutineOf<bool> Race();
    void UpdatePlayerPlace();
    Routine FinishExit();
    void SetControlsLocked(bool isLocked);
    void Despawn();

    CompetitiveRaceCoreContext _context;
    GoToPointCore _goToPointCore;
    std::vector<Rival> _rivals;
    QuestStatus _status = QuestStatus::Standby;
    int _playerPlace = 0;
    bool _raceAllowed = false, _isSpawned = false, _isCarRequested = false, _hasCarStopped = false;
    Undo _lockedControls;
    Uses<PlayerService> _playerService;
    Uses<TransportService> _transportService;
    Uses<QuestTransportService> _questTransportService;
};

} // namespace Vantor
