#pragma once

#include "core/Core.h"
#include "core/services/Services.h"
#include "platform/math/Math.h"

namespace Vantor {

class PlayerService;

// The animation and the result of one kind of hack.
class IHackingHandler : public Owner {
public:
    virtual void Start() = 0;
    virtual void Stop() = 0; // once per Start, however the hack ends
    virtual bool IsFailed() const = 0;

    virtual void Complete() {}

    virtual void SetProgress(float) {}
};

// The player fiddles with a lock, and gives up by moving the stick.
class DefaultHackingHandler : public IHackingHandler {
public:
    void Start() override;
    void Stop() override;
    bool IsFailed() const override;

private:
    Uses<PlayerService> _playerService;
    Undo _work, _gunAway;
};

enum class PlayerHackingStatus { Standby, Running, Completed, Failed };

// Runs one interaction at a time in which the player stands at a target while a progress fills: a cash box, a wall, a chest. Its owner
// polls the status. A hack also fails when the player dies or gets into a car.
class PlayerHackingPresenter final : public Owner {
public:
    explicit PlayerHackingPresenter(bool shouldShowOverhead) : _shouldShowOverhead(shouldShowOverhead) {}

    void Run(float seconds, Vector3 targetPosition, Own<IHackingHandler> handler); // throws while one is running
    void Stop();
    static bool IsPlayerAble(); // alive and on foot, not running to a car
    static bool IsRunRelevant(); // IsPlayerAble, and the stick is released
    static void TurnPlayerTo(Vector3 targetPosition); // by a tenth of the remaining angle

    PlayerHackingStatus Status() const { return _status; }

    bool IsRunning() const { return _status == PlayerHackingStatus::Running; }

private:
    Routine RunRoutine(float seconds, Vector3 targetPosition);

    Uses<PlayerService> _playerService;
    Own<IHackingHandler> _handler;
    RoutineHandle _runRoutine;
    PlayerHackingStatus _status = PlayerHackingStatus::Standby;
    bool _shouldShowOverhead;
};

} // namespace Vantor
