#include "playtest/player/Walker.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/Layers.h"
#include "platform/base/Random.h"
#include "platform/navigation/Navigation.h"
#include "platform/physics/Physics.h"
#include "platform/time/Clock.h"
#include "player/hub/Player.h"
#include "player/hub/PlayerService.h"
#include "playtest/words/PlayerWords.h"

namespace Vantor {

static Vector3 OnMesh(Vector3 point) { return Navigation::Nearest(point, 4).value_or(point); }

static constexpr float CornerReach = 0.25f; // m

float FlatDistanceTo(Vector3 place) { return Distance(ToXZ(place), ToXZ(ThePlayer().Position())); }

Vector3 NextCorner(std::span<const Vector3> corners, Vector3 here, Vector3 goal) {
    auto next = std::ranges::find_if(corners, [&](Vector3 corner) { return Distance(ToXZ(corner), ToXZ(here)) > CornerReach; });
    return next == corners.end() || Distance(ToXZ(corners.back()), ToXZ(here)) < 2 * CornerReach ? goal : *next;
}

Vector2 Thumb::Aim(Vector2 stick) {
    constexpr float error = 12; // degrees
    if (Clock::RealTime() < _nextCorrection && _held != Vector2()) return _held;
    _nextCorrection = Clock::RealTime() + GameRandom().Between(0.25f, 0.45f);
    return _held = Rotate(stick, GameRandom().Between(-error, error));
}

bool Walker::IsOpen(Vector3 from, Vector3 to) {
    if (Navigation::FindPath(OnMesh(from), OnMesh(to), {}, _corners) == PathStatus::Invalid) return false;
    for (size_t i = 1; i < _corners.size(); ++i) {
        Vector3 start = _corners[i - 1], leg = _corners[i] - start;
        if (Physics::CastRay({start + WorldUp, Normalize(leg)}, leg.Length(), MaskOf(Layer::Fences))) return false;
    }
    return true;
}

// The navigation mesh ignores the gates of closed districts. The detour is the shortest way via one point of a coarse grid.
Vector3 Walker::NextStop(Vector3 here, Vector3 goal) {
    constexpr float reach = 120, spacing = 8, replanAfter = 2; // m, m, s
    if (Distance(std::exchange(_lastGoal, goal), goal) < spacing && Clock::Time() - _plannedAt < replanAfter &&
        !(_detour && Distance(ToXZ(here), ToXZ(*_detour)) < 1))
        return _detour.value_or(goal);
    _plannedAt = Clock::Time();
    if (IsOpen(here, goal))
        _detour.reset();
    else if (!_detour || Distance(ToXZ(here), ToXZ(*_detour)) < 1 || !IsOpen(*_detour, goal)) {
        std::vector<Vector3> places;
        for (float x = -reach; x <= reach; x += spacing)
            for (float z = -reach; z <= reach; z += spacing)
                if (auto place = Navigation::Nearest({x, 0, z}, 1)) places.push_back(*place);
        std::ranges::sort(places, {}, [&](Vector3 place) { return Distance(here, place) + Distance(place, goal); });
        auto isWayRound = [&](Vector3 place) { return IsOpen(here, place) && Distance(_corners.back(), place) < 1 && IsOpen(place, goal); };
        auto found = std::ranges::find_if(places, isWayRound);
        _detour = found == places.end() ? std::nullopt : std::optional(*found);
    }
    return _detour.value_or(goal);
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
    constexpr float stuckAfter = 1.5f, sidestepTime = 0.7f; // s
    Vector3 here = ThePlayer().GetObject().Position();
    double now = Clock::Time();
    if (!_finger.IsDown() || Distance(here, _lastPlace) > 0.7f) {
        _lastPlace = here;
        _movedAt = now;
    } else if (now - _movedAt > stuckAfter) {
        _movedAt = _sidestepEnd = now + sidestepTime;
        _sidestepAngle = std::fmod(_sidestepAngle + 137, 360.f); // another way each time
        return Stand(); // the game may have dropped this touch, as it does for an ad
    }

    Vector2 way = ToXZ(CornerTowards(NextStop(here, goal), here) - here);
    Vector2 stick = StickTowards(now < _sidestepEnd ? Rotate(way, _sidestepAngle) : way);
    _finger.Hold(_isPerson ? _thumb.Aim(stick) : stick);
}

void Walker::Stand() { _finger.Hold({}); }

Routine Walker::Walk(Vector3 place, float arrived) {
    for (double end = Clock::RealTime() + Moment; Clock::RealTime() < end; co_await NextFrame()) {
        if (!Services::Get<PlayerService>().HasPlayer() || FlatDistanceTo(place) < arrived)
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
