#include "playtest/player/Walker.h"

#include "core/geometry/VectorExtensions.h"
#include "platform/base/Random.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "playtest/words/PlayerWords.h"
#include "units/character/Player.h"

#include <algorithm>

namespace Vantor {

static Vector3 OnMesh(Vector3 point) { return Navigation::Nearest(point, 4).value_or(point); }

static constexpr float CornerReach = 0.25f; // m

float FlatDistanceTo(Vector3 place) { return Distance(ToXZ(place), ToXZ(ThePlayer().Position())); }

// Beside a parked car, a path may lead away and back past the player. The last corner reached counts, or the player would shuttle there.
Vector3 NextCorner(std::span<const Vector3> corners, Vector3 here, Vector3 goal) {
    auto isReached = [&](Vector3 corner) { return Distance(ToXZ(corner), ToXZ(here)) <= CornerReach; };
    auto next = std::find_if(corners.rbegin(), corners.rend(), isReached).base();
    return next == corners.end() || Distance(ToXZ(corners.back()), ToXZ(here)) < 2 * CornerReach ? goal : *next;
}

Vector2 Thumb::Aim(Vector2 stick) {
    constexpr float error = 12; // degrees
    if (Clock::RealTime() < _nextCorrection && _held != Vector2()) return _held;
    _nextCorrection = Clock::RealTime() + GameRandom().Between(0.25f, 0.45f);
    return _held = Rotate(stick, GameRandom().Between(-error, error));
}

// A search takes longer than the rest of the frame, so the corner stands until it is reached.
Vector3 Walker::CornerTowards(Vector3 stop, Vector3 here) {
    constexpr float replanAfter = 0.2f, sameStop = 0.1f; // s, m
    bool isReached = Distance(ToXZ(_corner), ToXZ(here)) < CornerReach;
    if (!isReached && Clock::Time() < _cornerEnd && Distance(_stop, stop) < sameStop) return _corner;
    if (Navigation::FindPath(OnMesh(here), OnMesh(stop), {}, _corners) == PathStatus::Invalid) _corners.clear();
    _stop = stop;
    _cornerEnd = Clock::Time() + replanAfter;
    return _corner = NextCorner(_corners, here, stop);
}

void Walker::Towards(Vector3 goal) {
    constexpr float stuckAfter = 1.5f, stuckAgain = 6, sidestepTime = 0.7f; // s
    Vector3 here = ThePlayer().GetObject().Position();
    double now = Clock::Time();
    if (!_finger.IsDown() || Distance(here, _lastPlace) > 0.7f) {
        _lastPlace = here;
        _movedAt = now;
    } else if (now - _movedAt > stuckAfter) {
        if (now - std::exchange(_stuckAt, now) < stuckAgain) _wayfinder.NoteObstacle(here, _corner);
        _movedAt = _sidestepEnd = now + sidestepTime;
        _sidestepAngle = std::fmod(_sidestepAngle + 137, 360.f); // another way each time
        return Stand(); // the game may have dropped this touch, as it does for an ad
    }

    Vector2 way = ToXZ(CornerTowards(_wayfinder.Next(here, goal), here) - here);
    Vector2 stick = StickTowards(now < _sidestepEnd ? Rotate(way, _sidestepAngle) : way);
    _finger.Hold(_isPerson ? _thumb.Aim(stick) : stick);
}

void Walker::Stand() { _finger.Hold({}); }

Routine Walker::Walk(Vector3 place, float arrived) {
    for (double end = Clock::RealTime() + Moment; Clock::RealTime() < end; co_await NextFrame()) {
        if (!HasPlayer() || FlatDistanceTo(place) < arrived)
            Stand();
        else
            Towards(place);
    }
}

Routine Walker::Rest(float seconds) {
    Stand();
    co_await Seconds(seconds, TimeKind::Real);
}

} // namespace Vantor
