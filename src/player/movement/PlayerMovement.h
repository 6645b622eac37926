#pragma once

#include "player/movement/PlayerMovementConfig.h"
#include "player/movement/PlayerMovementState.h"

namespace Vantor {

struct AutoRunContext;
class PlayerRangedAttackerTool;

// The player's movement state machine. Every physics step it tests whether swimming, falling or climbing begins.
class PlayerMovement final : public Owner {
public:
    PlayerMovement(Character& view, const PlayerMovementConfig& config, PlayerRangedAttackerTool& gun);

    void Init();
    void Update(float deltaTime);
    void FixedUpdate(float deltaTime);

    void ToRun();
    void ToCarryState();
    void ToAutoRunToCar(const AutoRunContext& context);
    void ToAutoRunToTarget(const AutoRunContext& context, bool canBeStopped, float maxTimeInState);
    void FromEnterToRun(); // leaves an auto-run without stopping
    void LiftTo(float height, float speed); // m/s in the stick's direction meanwhile
    void LeavePlace(); // ends a climb, fall or swim, for a player who appears elsewhere

    void Enable();
    void Disable();

    bool IsEnabled() const { return _enabled; }

    void EnableClimbing() { _climbingEnabled = true; }

    void DisableClimbing() { _climbingEnabled = false; }

    void ResetClimbTimer() { _toClimbTimer = ClimbCooldown; }

    template <class T> bool IsInState() const { return dynamic_cast<const T*>(_curState.get()) != nullptr; }

    const IPlayerMovementState* State() const { return _curState.get(); }

    bool IsMovingStick() const;

    Vector3 Shift() const; // the smoothed stick as a direction on the ground, length up to 1

    // Where the present push of the stick has led on a ladder: above 0 up, below 0 down. It leads no other way until it ends or turns.
    float LadderWay() const { return _ladderWay; }

    void SetLadderWay(float way);

    void SetAdditionalVelocity(Vector3 velocity); // a push; ignored unless the player is in RunState
    Vector3 PredictPosition(float timeInFuture) const;

    Vector3 GetLadderForward() const; // zero when not on a ladder; not used in this city
    float GetDistanceToGround(Vector3 position) const; // at most 5 m

    void OnDeath();
    void OnRevive();

    Character& View() const { return _view; }

    const PlayerMovementConfig& Config() const { return _config; }

    PlayerRangedAttackerTool& Gun() const { return _gun; }

private:
    static constexpr float ClimbCooldown = 0.1f; // s of running before a climb

    void SwitchState(Own<IPlayerMovementState> state);
    void SwitchByWorld(float deltaTime);
    bool IsOnFeet() const;
    void SmoothStick();

    Character& _view;
    const PlayerMovementConfig& _config;
    PlayerRangedAttackerTool& _gun;
    Own<IPlayerMovementState> _curState;
    Vector2 _stick; // smoothed, in screen space
    Vector2 _ladderPush; // the stick when _ladderWay was set
    float _ladderWay = 0;
    float _toClimbTimer = 0;
    bool _enabled = true, _climbingEnabled = false;
    Vector3 _averageVelocity;
};

} // namespace Vantor
