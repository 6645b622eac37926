#include "player/movement/LiftState.h"

#include "platform/physics/Body.h"
#include "player/movement/PlayerMovement.h"
#include "units/character/Character.h"

namespace Vantor {

void LiftState::Enter() { View.SetColliderEnabled(false); } // the way up may lead through the edge of a quay

void LiftState::FixedUpdate(float) {
    constexpr float share = 0.45f, arrived = 0.2f; // of the way in each step; m
    float way = _height - PlayerBody.Position().y;
    bool isThere = std::abs(way) * (1 - share) < arrived;
    SetVelocity(Movement.Shift() * _speed);
    PlayerBody.Move(WorldUp * (isThere ? way : way * share));
    if (isThere) Movement.ToRun();
}

void LiftState::Exit() { View.SetColliderEnabled(true); }

} // namespace Vantor
