/*
 * Runs the lights as repeating routines that flip signals between green and red, and tests whether
 * a red signal stops a car at a given place and heading. Init has to come first, since enabling a
 * light before it starts no cycle. The cycles write the same flag that the queries read through
 * the pointers from AddLogics.
 */
#include "city_life/driving/TrafficLights.h"

#include "core/geometry/VectorExtensions.h"

namespace Vantor {

void TrafficLightLogic::SetCanMove(bool canMove) {
    _canMove = canMove;
    _redLight->SetActive(!canMove);
    _greenLight->SetActive(canMove);
}

bool TrafficLightLogic::IsInStopBox(Vector3 position) const {
    return IsInSquareXZ(position, _point->Position(), ToXZ(_point->LocalScale()));
}

bool TrafficLightLogic::IsMoveProhibited(Vector3 position, Vector3 direction) const {
    // With a unit direction, 0.7 allows about 45 degrees off the signal's forward, so crossing and
    // oncoming cars in the box are not held.
    return !_canMove && IsInStopBox(position) && Dot(direction, _point->Forward()) > 0.7f;
}

void TrafficLight::Init() {
    _isInitted = true;
    OnEnabled();
}

void TrafficLight::OnEnabled() {
    if (_isInitted && !_cycle.IsRunning()) _cycle = StartRoutine(Cycle());
}

Routine TrafficLightSingle::Cycle() {
    for (;;) {
        _lightLogic.SetCanMove(true);
        co_await Seconds(_greenTime);
        _lightLogic.SetCanMove(false);
        co_await Seconds(_redTime);
    }
}

void TrafficLightCross::AddLogics(std::vector<const TrafficLightLogic*>& logics) const {
    for (const TrafficDirection& direction : _trafficDirections)
        for (const TrafficLightLogic& logic : direction.TrafficLightLogics) logics.push_back(&logic);
}

void TrafficLightCross::SwitchDirection(const TrafficDirection* green) {
    for (TrafficDirection& direction : _trafficDirections)
        for (TrafficLightLogic& logic : direction.TrafficLightLogics) logic.SetCanMove(&direction == green);
}

Routine TrafficLightCross::Cycle() {
    while (!_trafficDirections.empty()) {
        SwitchDirection(&_trafficDirections[_currentDirection]);
        co_await Seconds(_trafficDirections[_currentDirection].ActiveSeconds);
        // The index advances before the pause, so a cycle restarted after being cut off there
        // begins with the next direction. Of three, 2 is followed by 0.
        _currentDirection = (_currentDirection + 1) % _trafficDirections.size();
        SwitchDirection(nullptr);
        co_await Seconds(_pauseTime);
    }
}

} // namespace Vantor
