#pragma once

#include "core/services/Hooks.h"
#include "online/cloud/CloudService.h"

namespace Vantor {

// Copies the saved game to the cloud about once a minute, from the moment that the cloud save is resolved, and at once when the player puts
// the game away, lays the device aside or has chosen between two games. If another device has written meanwhile, the two games are resolved
// again, also when the player comes back to the game. A game that takes the running one's place is announced first, and never comes in a
// fight, in a car or between the tasks of a quest. Signs in again when the start had no connection.
class CloudAutoSaveService final : public Owner, public IService, public IAwake, public IApplicationPause {
public:
    void OnAwake() override;
    void OnApplicationPause(bool isPaused) override;

    void SendSoon() { _isUrgent = true; } // what the cloud lacks; the next write doesn't wait for its turn

    void LookSoon(); // for what another device may have written, and sends what the cloud lacks

    bool IsFinishing() const { return _finishing.IsRunning(); } // the game was put away, and still needs a few frames to send what is new

private:
    auto Turn(float cooldown) const;
    bool IsTaskUnderWay() const;
    bool IsWelcome(CloudMeeting meeting) const;
    Routine AutoSaveRoutine();
    Routine SignInAgainRoutine();
    Routine ResolveRoutine();
    Routine TellRoutine(std::string text);
    Routine FinishRoutine();
    Routine LayAsideRoutine();
    Routine QuietRoutine(float seconds);

    Uses<CloudService> _cloudService;
    RoutineHandle _finishing;
    double _takenUpTime = 0; // seconds of real time; when the player came back to this phone
    bool _isUrgent = false;
    bool _isLooking = false; // another device may have written, for example while the game was put away
    bool _isUnreadable = false; // the cloud's copy is damaged, or comes from a newer build
};

} // namespace Vantor
