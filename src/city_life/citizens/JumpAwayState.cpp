/*
 * Finds a car that threatens the citizen and plays the dodge as one chain of routines: turn if
 * needed, jump, stare, gesture. The owner polls for a car, sets it as the target, enters the state
 * and leaves it once the finished flag is up. Navigation is off meanwhile, so that it does not
 * work against the animation and the turns.
 */
#include "city_life/citizens/JumpAwayState.h"

#include "core/geometry/VectorExtensions.h"
#include "core/random/RandomExtensions.h"
#include "core/utility/Helper.h"
#include "platform/navigation/NavAgent.h"
#include "platform/time/Clock.h"
#include "transport/service/TransportService.h"
#include "units/character/CharacterAnimator.h"

namespace Vantor {

// Gives the first car that qualifies, not the nearest. An angle of 0 means it heads straight for
// the citizen; at 100 degrees it is driving away and, with the default limit of 90, is ignored.
Car* JumpAwayState::TryGetActivationCar() const {
    std::vector<Car*> cars;
    Services::Get<TransportService>().GetCarsInRadius(_character->GetObject().Position(), _config.MaxCarDistanceToJump, cars);
    for (Car* car : cars) {
        Vector3 offset = FromCar(*car), velocity = car->Velocity();
        if (_config.CanReact(offset.Length(), velocity.Length(), Angle(velocity, offset))) return car;
    }
    return nullptr;
}

void JumpAwayState::Enter() {
    _character->Agent()->SetEnabled(false);
    _character->Animator().SetRunValue(0, false);
    _isFinished = false;
    _jumpAwayRoutine = _character->StartRoutine(JumpAwayRoutine());
}

Routine JumpAwayState::JumpAwayRoutine() {
    if (Angle(_character->GetObject().Forward(), FromCar(*_targetCar)) < 90) { // the car comes from behind
        _character->Animator().AnimateTurnHead();
        _turn = TurnTo(*_character, LookRotation(Flat(-FromCar(*_targetCar))), _config.RotateToCarBehindTime);
        co_await _turn;
    }
    co_await Jump();
    co_await PlayGestureAnimation();
    _isFinished = true;
}

Routine JumpAwayState::Jump() {
    constexpr float delayForEnableRootMotion = 0.2f; // s
    CharacterAnimator& animator = _character->Animator();
    // Measured anew, as the car may have moved on during the turn: what set off the reaction as a
    // side jump may now be a back jump.
    Vector3 offset = FromCar(*_targetCar), velocity = _targetCar->Velocity();
    bool isSideJump = _config.IsSideJump(offset.Length(), velocity.Length(), Angle(velocity, offset));
    bool isRight = Cross(ToXZ(offset), ToXZ(velocity)) > 0; // of the car's course
    _character->GetObject().SetRotation(LookRotation(Flat(-offset)));
    isSideJump ? animator.AnimateJumpAwaySide(isRight) : animator.AnimateJumpAwayBack(isRight);

    co_await Seconds(delayForEnableRootMotion);
    animator.SetRootMotionFlags(CharacterRootMotionFlags::All);
    // The delay has already passed: by default 4 - 0.2 leaves 3.8 s for a side jump.
    co_await Seconds((isSideJump ? _config.SideJumpAnimationTime : _config.BackJumpAnimationTime) - delayForEnableRootMotion);
    animator.SetRootMotionFlags(CharacterRootMotionFlags::None);
    co_await Seconds(isSideJump ? _config.SideJumpStandupAnimationTime : 0);
    co_await StareToDriver(isSideJump ? _config.AfterSideJumpStareToDriverTime : _config.AfterBackJumpStareToDriverTime);
}

Routine JumpAwayState::StareToDriver(float time) {
    Object& citizen = _character->GetObject();
    for (float passed = 0; passed < time && Services::Get<TransportService>().IsValid(_targetCar.Get()); co_await NextFrame()) {
        // The share grows from 0 towards 1, so the gaze has caught up with the car by the end.
        // With a time of 0 the loop is not entered, so nothing is divided by it.
        citizen.SetRotation(Slerp(citizen.Rotation(), LookRotation(Flat(-FromCar(*_targetCar))), passed / time));
        passed += Clock::Delta();
    }
}

Routine JumpAwayState::PlayGestureAnimation() {
    if (_config.GestureAnimationClips.empty()) co_return;
    const CharacterGesture& gesture = Next(GameRandom(), _config.GestureAnimationClips);
    if (gesture.Animation == CharacterGesture::Kind::None) co_return;
    CharacterAnimator& animator = _character->Animator();
    gesture.Animation == CharacterGesture::Kind::ShowFist ? animator.ShowFistGesture() : animator.ShowIndecentGesture();
    co_await Seconds(gesture.AnimationDuration);
}

void JumpAwayState::Exit() {
    _jumpAwayRoutine.Stop();
    _turn.Kill();
    if (!_character) return;
    // The jump may have been broken off while root motion was on.
    _character->Animator().SetRootMotionFlags(CharacterRootMotionFlags::None);
    _character->Agent()->SetEnabled(true);
}

} // namespace Vantor
