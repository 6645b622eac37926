/*
 * Drives chosen axes of an object's position, rotation or scale with numbers that change over
 * time. On start, each generator is set up from the object's current value and its first number is
 * written back. After the delay, each frame advances the generators and the placers write the
 * results, in the order of the elements, so a later element overwrites an earlier one on the same
 * axis.
 */
#include "core/utility/SimpleAnimation.h"

#include "platform/time/Clock.h"

#include <cmath>

namespace Vantor {

// With a current value of 10 and an amplitude of 4, the range is 8 to 12. A linear change starts
// at 8, a wave at the middle, 10, where its sine is zero.
void FloatGenerator::Init(float current) {
    if (relative) {
        _cur0 = current;
        startPoint = current - amplitude / 2;
        endPoint = current + amplitude / 2;
    }
    _direction = 1;
    _waveTimer = 0;
    _number = changeType == ChangeType::Wave ? (startPoint + endPoint) / 2 : startPoint;
}

void FloatGenerator::Advance(float delta) {
    // Checks the number from the previous step, so a linear change may pass its end for one frame
    // before it is stopped, turned or restarted.
    UpdateCycle();
    if (_direction == 0) return;
    float way = delta * float(_direction);
    if (changeType == ChangeType::Linear) {
        // From 0 to 10 in 2 seconds, a step of 0.1 seconds adds 0.5.
        _number += (endPoint - startPoint) / duration * way;
    } else {
        _waveTimer += way;
        float angle = _waveTimer * 2 / duration * ToDegrees; // degrees are used as radians; the durations were tuned to that
        _number = (startPoint + endPoint) / 2 + (endPoint - startPoint) / 2 * std::sin(angle);
    }
}

void FloatGenerator::UpdateCycle() {
    bool isBeyond = _number > endPoint;
    switch (cycleType) {
    case CycleType::Once:
        if (!isBeyond) return;
        _number = endPoint;
        _direction = 0;
        return;
    case CycleType::PingPong:
        if (_direction > 0 && isBeyond)
            _direction = -1;
        else if (_number < startPoint)
            _direction = 1;
        return;
    case CycleType::Repeat:
        // Restarts from the value remembered at the first Init; passing the current number would
        // shift a relative range with every cycle.
        if (isBeyond) Init(_cur0);
        return;
    case CycleType::Unbound: return;
    }
}

Vector3 FloatPlacer::Read(const Object& object) const {
    switch (place) {
    case Place::Position: return global ? object.Position() : object.LocalPosition();
    case Place::Angle: return ToEuler(global ? object.Rotation() : object.LocalRotation());
    case Place::Scale: return global ? object.LossyScale() : object.LocalScale();
    }
    throw OutOfRange("No such place");
}

float FloatPlacer::GetNumber(const Object& object) const {
    Vector3 placed = Read(object);
    // Axis::All reads x to stand for all three.
    return axis == Axis::Y ? placed.y : axis == Axis::Z ? placed.z : placed.x;
}

void FloatPlacer::Apply(Object& object, float number) const {
    // Reads all axes first so that those not animated keep their values.
    Vector3 placed = Read(object);
    if (axis == Axis::X || axis == Axis::All) placed.x = number;
    if (axis == Axis::Y || axis == Axis::All) placed.y = number;
    if (axis == Axis::Z || axis == Axis::All) placed.z = number;
    switch (place) {
    case Place::Position: return global ? object.SetPosition(placed) : object.SetLocalPosition(placed);
    case Place::Angle: return global ? object.SetRotation(FromEuler(placed)) : object.SetLocalRotation(FromEuler(placed));
    case Place::Scale:
        if (!global) object.SetLocalScale(placed); // a world scale is read-only
    }
}

void SimpleAnimation::OnStarted() {
    for (auto& [generator, placer] : elements) {
        generator.Init(placer.GetNumber(GetObject()));
        // Puts the object at its starting value at once, so it waits there during the delay.
        placer.Apply(GetObject(), generator.Number());
    }
}

void SimpleAnimation::OnFrame() {
    delayTimer += Clock::Delta();
    if (delayTimer <= delay) return;
    for (auto& [generator, placer] : elements) {
        generator.Advance(Clock::Delta());
        placer.Apply(GetObject(), generator.Number());
    }
}

} // namespace Vantor
