#pragma once

#include "quest_steps/passengers/PassengerConfigs.h"
#include "quest_steps/passengers/QuestPassenger.h"
#include "quests/steps/Segment.h"

namespace Vantor {

// Owns the crew member of a short rescue, who is held at a story character's spawn point. It never fails and places no guidance.
class RescueMemberCore final : public Owner {
public:
    RescueMemberCore(std::string npcSpawnPointId, const RescueMemberConfig& rescueMemberConfig, float loadDistance, float minCarSpeed,
        float unloadPassengerDelay, float removePassengerDelayOnPoint);

    QuestStatus ResultStatus = QuestStatus::Standby; // Running from RunToCar on; never Completed, which would end the step before its drive

    Vector3 NpcPosition() const; // works before the point's level part has loaded

    bool HasNpc() const { return _hasNpc; } // stays true after the removal

    Character* Passenger() const { return _member ? _member->Character() : nullptr; }

    void Run() { StartRoutine(SpawnRoutine()); }

    void SetFree();

    void SitInTargetCar(Car& car) { _member->SitInTargetCar(car); }

    Routine RunToCar(Ref<Car> car); // only waits: call SitInTargetCar first
    void RunOutCar(Car* car); // Passenger() becomes null once the member has got out

    void NpcDestroy() { QuestPassenger::RemoveAfter(std::exchange(_member, nullptr), 0); }

    void Stop();

private:
    Routine SpawnRoutine();
    Routine LeaveCarRoutine(Ref<Car> car);

    std::string _npcSpawnPointId;
    RescueMemberConfig _rescueMemberConfig;
    PassengerConfig _passengerConfig;
    QuestPassenger::Shared _member;
    bool _hasNpc = false;
};

} // namespace Vantor
