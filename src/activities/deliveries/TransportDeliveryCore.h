#pragma once

#include "activities/travel/GoToPointByCarCore.h"

#include <string>

namespace Vantor {

struct TransportDeliveryCoreContext {
    std::string TransportPointId;
    Vector3 TargetPosition;
    Quaternion TargetRotation;
    SegmentContext Step; // the guidance and the row of the calling step
};

// One drive of a quest car to its destination, where the player gets out and leaves it locked. The owner runs RunRoutine and polls Status.
class TransportDeliveryCore final : public Owner {
public:
    explicit TransportDeliveryCore(TransportDeliveryCoreContext context);

    QuestStatus Status = QuestStatus::Standby; // stays Standby during the drive

    Routine RunRoutine(bool withEnablePoint);
    void Stop(bool withDisablePoint); // the car stays in the world, locked

private:
    void LockCar() const;

    TransportDeliveryCoreContext _context;
    Own<GoToPointByQuestCarCore> _drive;
};

} // namespace Vantor
