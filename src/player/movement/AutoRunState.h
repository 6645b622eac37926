#pragma once

#include "platform/scene/Object.h"
#include "player/movement/PlayerMovementState.h"

#include <optional>

namespace Vantor {

// The target of an automatic run, and the callbacks for its result.
struct AutoRunContext {
    Ref<Object> RunTarget; // may move; once it is gone, the run has failed
    std::optional<Vector3> TargetPosition; // takes precedence over RunTarget
    float NearEnterDistance = 0.5f, MaxEnterDistance = 20; // m on the ground plane: arrived; too far, so the run fails
    Function<void()> OnSuccess, OnFailure;

    std::optional<Vector3> TryGetTargetPosition() const;
};

// Base of the states in which the navigation agent runs the player to a target.
class AutoRunState : public PlayerMovementState {
public:
    void Enter() override;
    void FixedUpdate(float delta) override;
    void Exit() override;

protected:
    AutoRunState(PlayerMovement& movement, const AutoRunContext& context) : PlayerMovementState(movement), Context(context) {}

    virtual void OnWay(float distance, float delta) = 0;
    virtual void Arrive() = 0;

    void Leave(Function<void()> tell); // returns to normal running, then calls back
    void LeaveByStick(float delta); // the stick cancels the run, except at the very start

    AutoRunContext Context;

private:
    float _sinceEnter = 0; // s
};

// Runs to a car's door and waits there until the entry begins.
class AutoRunToCarState final : public AutoRunState {
public:
    AutoRunToCarState(PlayerMovement& movement, const AutoRunContext& context) : AutoRunState(movement, context) {}

    void Enter() override;
    void FixedUpdate(float delta) override;

protected:
    void OnWay(float distance, float delta) override;
    void Arrive() override;

private:
    bool _isEnded = false;
};

// Runs to a target for a scripted moment. Nothing can hold up the player's body meanwhile.
class RunToTargetState final : public AutoRunState {
public:
    RunToTargetState(PlayerMovement& movement, const AutoRunContext& context, bool canBeStopped, float maxTimeInState)
        : AutoRunState(movement, context), _canBeStopped(canBeStopped), _timeLeft(maxTimeInState) {}

    void Enter() override;
    void Exit() override;

protected:
    void OnWay(float distance, float delta) override;

    void Arrive() override { Leave(Context.OnSuccess); }

private:
    bool _canBeStopped;
    float _timeLeft; // s; 0: no limit
};

} // namespace Vantor
