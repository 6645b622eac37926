#include "playtest/player/Driving.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/NavMeshAreas.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "playtest/player/Gestures.h"
#include "playtest/player/Walker.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/words/PlayerWords.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "units/character/Player.h"
#include "vehicles/body/Car.h"

#include <array>

namespace Vantor {

static Vector3 PointAlong(std::span<const Vector3> path, float distance) {
    for (size_t i = 1; i < path.size(); ++i) {
        float length = Distance(path[i - 1], path[i]);
        if (distance < length) return Lerp(path[i - 1], path[i], distance / length);
        distance -= length;
    }
    return path.back();
}

// A path hugs the inner kerb of every bend; a driver keeps to the right lane.
static Vector3 InRightLane(Vector3 point, Vector3 direction, const NavFilter& road) {
    constexpr float streetWidth = 13, fromKerb = 2.8f; // m
    Vector3 right = Normalize(Cross(WorldUp, direction));
    auto kerb = Navigation::WalkStraight(point, point + right * streetWidth, road);
    return kerb ? kerb->Point - right * fromKerb : point;
}

// The point to steer at, `ahead` metres on. The route follows the streets, and leaves them where they are nearest to the goal.
static Vector3 AimOnWayTo(const Car& car, Vector3 goal, float ahead, std::vector<Vector3>& path, bool isGapAhead) {
    constexpr float anywhere = 200, offRoad = 5; // m
    NavFilter road{NavMeshAreaMasks::Roads, car.NavMeshObstacle()};
    Vector3 here = car.GetPosition();
    auto from = Navigation::Nearest(here, anywhere, road), to = Navigation::Nearest(goal, anywhere, road);
    NavFilter anyGround{.Ignore = car.NavMeshObstacle()};
    bool isWalledIn = from && Navigation::WalkStraight(here, *from, anyGround); // as in a yard: the arrow leads out, towards the goal
    if (isWalledIn && isGapAhead && Navigation::FindPath(here, *from, anyGround, path) == PathStatus::Complete)
        return PointAlong(path, ahead);
    if (isWalledIn && Navigation::FindPath(here, goal, anyGround, path) == PathStatus::Complete) return PointAlong(path, ahead);
    if (!from || !to || Navigation::FindPath(*from, *to, road, path) == PathStatus::Invalid) return goal;
    if (PathLength(path) < ahead + offRoad || Distance(here, goal) < Distance(*to, goal)) return goal;
    Vector3 point = PointAlong(path, ahead);
    return InRightLane(point, PointAlong(path, ahead + 1) - PointAlong(path, ahead - 1), road);
}

// Moves the aim to the left of a car that drives the same way in the same lane: there is room to overtake down the middle of a street.
static Vector3 PastTraffic(const Car& car, Vector3 aim) {
    constexpr float sight = 22, passed = -4, berth = 3; // m
    std::vector<Car*> others;
    Services::Get<TransportService>().GetCarsInRadius(car.GetPosition(), sight, others);
    for (const Car* other : others) {
        if (other == &car || Angle(other->Forward(), car.Forward()) > 45) continue;
        float ahead = Dot(other->GetPosition() - car.GetPosition(), car.Forward()), aside = Dot(aim - other->GetPosition(), other->Right());
        if (ahead > passed && std::abs(aside) < berth) return aim - other->Right() * (aside + berth);
    }
    return aim;
}

// The stick that backs up with the nose swinging towards the goal; none once the car faces it.
static std::optional<Vector2> StickToBackRound(const Car& car, Vector3 goal) {
    constexpr float facing = 20; // degrees
    float turn = ShorterTurn(Yaw(car.Forward()), Yaw(goal - car.GetPosition()));
    if (std::abs(turn) < facing) return std::nullopt;
    bool isReversing = Dot(car.Velocity(), car.Forward()) < -0.5f;
    return isReversing ? Rotate({0, -1}, turn > 0 ? -50.f : 50.f) : Vector2(0, -1);
}

// A car that pushes against something stands there until its driver reverses. Its nose then swings to the side of the way on; where that
// has not helped, the car backs off further, every third time straight, as out of a gap.
static std::array<std::pair<Vector2, float>, 3> SticksToBackOff(bool isWayRight, int tries) { // each with its seconds
    constexpr float fullLock = 50; // degrees
    bool isInGap = tries % 3 == 0;
    Vector2 back = isInGap ? Vector2(0, -1) : Rotate({0, -1}, isWayRight ? -fullLock : fullLock);
    float seconds = isInGap ? 3 : 0.7f + 0.3f * static_cast<float>(std::min(tries, 5));
    return {{{{0, -1}, 0.6f}, {back, seconds}, {{0, 1}, isInGap ? 0 : 1.2f}}};
}

// Pushing the stick up drives forward; releasing it brakes.
Routine DriveTo(Vector3 goal, float arrived, bool isPerson) {
    constexpr float patience = 120, bendSpeed = 9, stuckAfter = 2.5f, clearAt = 12; // s, m/s, s, m
    constexpr float circlingWithin = 10, circlingAfter = 5, longestBacking = 3; // m, s, s
    auto& seats = Services::Get<CharacterTransportService>();
    if (!IsPlayerInCar()) throw InvalidData("the player sits in no car");
    HeldStick finger;
    Thumb thumb;
    std::vector<Vector3> path;
    Vector3 stuckAt;
    int tries = 0; // to get clear of it
    double end = Clock::Time() + patience, movedAt = Clock::Time(), farAt = Clock::Time();
    auto isInCity = [] { return Services::TryGet<CharacterTransportService>() != nullptr; }; // the car may reach the vault
    for (; isInCity() && IsPlayerInCar(); co_await NextFrame()) { // the sea or an explosion may end the drive
        Car& car = seats.Get(ThePlayer());
        Vector3 here = car.GetPosition();
        if (Distance(ToXZ(here), ToXZ(goal)) < arrived) break;
        if (Clock::Time() > end) throw TimedOut("the car is held up at " + PlaceText(here) + " on its way to " + PlaceText(goal));

        // Driving forwards never reaches a goal inside the turning circle.
        if (Distance(ToXZ(here), ToXZ(goal)) > circlingWithin) farAt = Clock::Time();
        if (double backing = Clock::Time() - farAt - circlingAfter; backing > 0) {
            if (auto stick = StickToBackRound(car, goal); stick && backing < longestBacking) {
                finger.Hold(*stick);
                continue;
            }
            farAt = Clock::Time();
        }

        float speed = Flat(car.Velocity()).Length();
        auto turnTo = [&](float ahead) {
            return ShorterTurn(Yaw(car.Forward()), Yaw(PastTraffic(car, AimOnWayTo(car, goal, ahead, path, tries > 3)) - here));
        };
        float turn = turnTo(5 + speed * 0.45f);
        bool isTooFast = speed > bendSpeed && std::abs(turnTo(8 + speed)) > 22;
        float angle = std::abs(turn) < 1 ? 0 : std::clamp(turn * 2.5f + std::copysign(9.f, turn), -100.f, 100.f);
        Vector2 stick = isTooFast ? Vector2() : Rotate({0, 1}, -angle);
        finger.Hold(isPerson ? thumb.Aim(stick) : stick);

        if (speed > 1) movedAt = Clock::Time();
        if (Clock::Time() - movedAt < stuckAfter) continue;
        tries = Distance(here, stuckAt) < clearAt ? tries + 1 : 1;
        if (tries == 1) stuckAt = here;
        for (auto [held, seconds] : SticksToBackOff(turn > 20, tries)) {
            finger.Hold(held);
            co_await Seconds(seconds);
        }
        movedAt = Clock::Time();
    }
}

} // namespace Vantor
