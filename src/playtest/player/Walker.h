#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"
#include "playtest/player/Gestures.h"
#include "playtest/player/Wayfinder.h"

#include <vector>

namespace Vantor {

constexpr float Moment = 0.2f; // s between two looks at the screen

float FlatDistanceTo(Vector3 place); // from the player

// Where to head for on a path: the corner after the last one that is reached, or else the goal.
Vector3 NextCorner(std::span<const Vector3> corners, Vector3 here, Vector3 goal);

// A person's thumb corrects the stick a few times a second, and never points quite exactly.
class Thumb {
public:
    Vector2 Aim(Vector2 stick); // where the stick is held now, if it should be there; once a frame

private:
    Vector2 _held;
    double _nextCorrection = 0;
};

// The test player's thumb on the stick while on foot. It walks round what is in sight, and sidesteps obstacles that the mesh lacks.
class Walker final : public Owner {
public:
    explicit Walker(bool isPerson = false) : _isPerson(isPerson) {}

    void Towards(Vector3 goal); // once a frame; where the mesh ends, it goes straight on
    void Stand();

    Routine Walk(Vector3 place, float arrived); // for a moment; it stands once it is nearer than `arrived`
    Routine Rest(float seconds);

private:
    Vector3 CornerTowards(Vector3 stop, Vector3 here); // where the path to it turns next

    const bool _isPerson;
    Wayfinder _wayfinder;
    Thumb _thumb;
    HeldStick _finger;
    std::vector<Vector3> _corners;
    Vector3 _stop, _corner;
    double _cornerEnd = 0; // game time at which the corner is looked up again
    Vector3 _lastPlace;
    double _movedAt = 0, _stuckAt = -100, _sidestepEnd = 0;
    float _sidestepAngle = 70;
};

} // namespace Vantor
