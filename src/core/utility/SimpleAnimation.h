#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <cstdint>
#include <vector>

namespace Vantor {

// Animates a number from its start to its end, then continues as its cycle type says. The start must be the smaller value.
class FloatGenerator {
public:
    enum class ChangeType : uint8_t { Linear, Wave };
    enum class CycleType : uint8_t { Once, PingPong, Repeat, Unbound };

    void Init(float current);
    void Advance(float delta);

    float Number() const { return _number; }

    static void Describe(Describer<FloatGenerator>& type) {
        type.Fields<&FloatGenerator::relative, &FloatGenerator::changeType, &FloatGenerator::cycleType, &FloatGenerator::amplitude,
            &FloatGenerator::startPoint, &FloatGenerator::endPoint, &FloatGenerator::duration>();
    }

private:
    void UpdateCycle();

    bool relative = false; // start and end lie around the object's current value, an amplitude apart
    ChangeType changeType = ChangeType::Linear;
    CycleType cycleType = CycleType::Repeat;
    float amplitude = 0, startPoint = 0, endPoint = 0, duration = 1;

    float _cur0 = 0, _number = 0, _waveTimer = 0;
    int _direction = 1; // 0: stopped
};

// Writes an animated number to an axis of an object's position, rotation or scale.
struct FloatPlacer {
    enum class Place : uint8_t { Position, Angle, Scale };
    enum class Axis : uint8_t { X, Y, Z, All };

    Place place = Place::Position;
    Axis axis = Axis::X;
    bool global = false;

    float GetNumber(const Object& object) const;
    void Apply(Object& object, float number) const;

private:
    Vector3 Read(const Object& object) const;
};

struct AnimationElement {
    FloatGenerator generator;
    FloatPlacer placer;
};

// Moves, turns or scales its object with FloatGenerators, for example to make a pickup hover and pulse.
class SimpleAnimation final : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

    static void Describe(Describer<SimpleAnimation>& type) { type.Fields<&SimpleAnimation::delay, &SimpleAnimation::elements>(); }

private:
    float delay = 0, delayTimer = 0; // seconds
    std::vector<AnimationElement> elements;
};

} // namespace Vantor
