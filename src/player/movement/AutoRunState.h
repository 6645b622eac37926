#pragma once

#include "platform/scene/Object.h"
#include "player/movement/PlayerMovementState.h"

#include <optional>

namespace Vantor {

// Where the player is to run by himself, and whom to tell how it went.
struct AutoRunContext {
    Ref<Object> RunTarget; // may move; once it is gone, the run has failed
    std::optional<Vector3> TargetPosition; // counts before it
    float NearEnterDistance = 0.5f, MaxEnterDistance = 20; // m, on the ground: there he has arrived; beyond that he gives up
    std::function<void()> OnSuccess, OnFailure;

    std::optional<Vector3> TryGetTargetPosition() const;
};

// He finds the way by himself.
class AutoRunState : public PlayerMovementState {
public:
    void Enter() override;
    void FixedUpdate(float delta) override;
    void Exit() override;

protected:
    AutoRunState(PlayerMovement& movement, const AutoRunContext& context) : PlayerMovementState(movement), Context(context) {}

    virtual void OnWay(float distance, float delta) = 0;
    virtual void Arrive() = 0;

    void Leave(std::function<void()> tell); // and runs on
    void LeaveByStick(float delta); // he takes over; not in the first moment

    AutoRunContext Context;

private:
    float _sinceEnter = 0; // s
};

// To the door of a car. There he waits until he gets in.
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

// For a scripted moment.
class RunToTargetState final : public AutoRunState {
public:
    RunToTargetState(PlayerMovement& movement, const AutoRunContext& context, bool canBeStopped, float maxTimeInState)
        : AutoRunState(movement, context), _canBeStopped(canBeStopped), _timeLeft(maxTimeInState) {}

protected:
    void OnWay(float distance, float delta) override;

    void Arrive() override { Leave(Context.OnSuccess); }

private:
    bool _canBeStopped;
    float _timeLeft; // s; none from the beginning: no limit
};

} // namespace Vantor
