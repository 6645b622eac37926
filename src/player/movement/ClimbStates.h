#pragma once

#include "platform/physics/Physics.h"
#include "player/movement/ParkourObject.h"
#include "player/movement/PlayerMovementState.h"
#include "units/character/CharacterAnimator.h"

namespace Vantor {

// Base of the climbs. The player slides to the start, then a clip's root motion does the moving, with the collider off.
class ClimbState : public PlayerMovementState, public IClimbState {
public:
    using PlayerMovementState::PlayerMovementState;
    void Enter() override;
    void Update(float delta) override;
    void Exit() override;

protected:
    void SlideTo(const Pose& place, float seconds);

    bool IsSliding() const { return _slideTime > 0; }

    void EndWith(Event<>& end); // ends at the clip's event, or after a timeout if that never comes

private:
    Undo _gunAway;
    Pose _place;
    float _slideTime = 0, _clipTime = 0; // s left; a _clipTime of 0 means no timeout
};

// Over a fence or onto a box.
class ClimbObstacleState : public ClimbState {
public:
    void Enter() override;

protected:
    struct Way {
        void (CharacterAnimator::*Trigger)();
        Event<> CharacterAnimatorEvents::* Ended;
        float SlideTime; // s
    };

    ClimbObstacleState(PlayerMovement& movement, const Hit& hit, Way way) : ClimbState(movement), _hit(hit), _way(way) {}

private:
    Hit _hit;
    Way _way;
};

// A vault on the run: no stop and no slide.
class ClimbLowFenceState final : public ClimbState {
public:
    ClimbLowFenceState(PlayerMovement& movement, const Hit& hit) : ClimbState(movement), _hit(hit) {}

    void Enter() override;
    void Update(float delta) override;

private:
    Hit _hit;
    float _room = 0; // metres behind the fence that are free
};

class ClimbHighFenceState final : public ClimbObstacleState {
public:
    ClimbHighFenceState(PlayerMovement& movement, const Hit& hit)
        : ClimbObstacleState(
              movement, hit, {&CharacterAnimator::TriggerClimbHighFence, &CharacterAnimatorEvents::ClimbHighFenceEnded, 0.25f}) {}
};

class ClimbLowBoxState final : public ClimbObstacleState {
public:
    ClimbLowBoxState(PlayerMovement& movement, const Hit& hit)
        : ClimbObstacleState(movement, hit, {&CharacterAnimator::TriggerClimbLowBox, &CharacterAnimatorEvents::ClimbLowBoxEnded, 0.2f}) {}
};

class ClimbHighBoxState final : public ClimbObstacleState {
public:
    ClimbHighBoxState(PlayerMovement& movement, const Hit& hit)
        : ClimbObstacleState(movement, hit, {&CharacterAnimator::TriggerClimbHighBox, &CharacterAnimatorEvents::ClimbHighBoxEnded, 0.5f}) {}
};

// Climbs a ladder up and down by the stick.
class ClimbLadderState final : public ClimbState {
public:
    ClimbLadderState(PlayerMovement& movement, const Ladder& ladder) : ClimbState(movement), _ladder(ladder) {}

    void Enter() override;
    void FixedUpdate(float delta) override;
    void Exit() override;

    Vector3 GetForward() const { return _ladder->GetForward(); }

private:
    float ChooseWay(); // above 0 up, below 0 down
    void Rest();
    void LeaveAtTop();

    Ref<const Ladder> _ladder;
    float _downSpeed = 1; // grows during a descent
    bool _goDown = false, _isLeaving = false;
    bool _isLedHere = true; // by the present push of the stick
};

} // namespace Vantor
