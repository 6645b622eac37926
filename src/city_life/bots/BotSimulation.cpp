/*
 * Moves rival players as snapshots of position, rotation and run animation. A standing bot gets a
 * place and a time to finish; a walking one runs a routine that waits, visits some interest areas
 * and then heads for an exit. ReachRoutine follows a navigation path corner by corner, with
 * StepTowards for each frame's move and ShouldPauseMovement to stop for cars. Waits and steps go
 * by real time, not game time.
 */
#include "city_life/bots/BotSimulation.h"

#include "core/random/RandomExtensions.h"
#include "core/random/WeightedEnumerableExtensions.h"
#include "core/utility/LayerMasks.h"
#include "platform/navigation/Navigation.h"
#include "platform/physics/Physics.h"
#include "vehicles/body/Car.h"
#include "vehicles/drive/CarDriver.h"

namespace Vantor {

// The search has no distance limit; a point for which it finds nothing is used as it is.
static Vector3 OnNavMesh(Vector3 point) { return Navigation::Nearest(point, INFINITY).value_or(point); }

static Vector3 PointIn(const BotArea& area, RandomSource& random) { return OnNavMesh(area.YieldRandomPoint(random)); }

void StandingBotSimulation::Start() {
    _snapshot.Position = PointIn(*Next(_random, _areaStorage.GetAreas(BotAreaKind::Interest)), _random);
    _snapshot.Rotation = FromEuler({0, Next(_random, 0, 360), 0});
    // Due 20 to 30 real seconds from now.
    _completionRealtimeSinceStartup = Clock::RealTime() + Next(_random, 20, 30);
}

void WalkingBotSimulation::Start() {
    _snapshot.Position = PointIn(*_interestAreas.Yield(), _random);
    _snapshot.Rotation = FromEuler({0, GameRandom().Between(0, 360), 0});
    StartRoutine(RunRoutine());
}

Routine WalkingBotSimulation::RunRoutine() {
    // Pairs of visit count and weight. The weights add up to 3, so two bots in three go straight
    // to an exit, and one in six makes one visit, as does one in six for two.
    static constexpr std::array<WeightedValue<int>, 3> interestAreaVisitCountWeights{{{0, 2}, {1, 0.5f}, {2, 0.5f}}};
    co_await Seconds(Next(_random, 5, 10), TimeKind::Real);
    for (int visits = GetRandomElement(interestAreaVisitCountWeights); visits > 0; --visits) {
        co_await ReachRoutine(_interestAreas.Yield());
        co_await Seconds(Next(_random, 5, 10), TimeKind::Real);
    }
    co_await ReachRoutine(Next(_random, _areaStorage.GetAreas(BotAreaKind::Exit)));
    _isCompleted = true;
    for (;;) { // until the player looks away and it is removed: at the exit it would join all others that wait for that
        co_await ReachRoutine(_interestAreas.Yield());
        co_await Seconds(Next(_random, 5, 10), TimeKind::Real);
    }
}

Routine WalkingBotSimulation::ReachRoutine(Ref<BotArea> area) {
    constexpr int mostSearches = 10;
    _snapshot.IsRunAnimationActive = true;
    Vector3 source = OnNavMesh(_snapshot.Position), target = PointIn(*area, _random);
    std::vector<Vector3> corners;
    // Tries once a frame. After the tenth invalid result the bot takes the straight line to its
    // target, so that it can't be stuck here.
    for (int searches = 1; Navigation::FindPath(source, target, {}, corners) == PathStatus::Invalid; ++searches) {
        if (searches == mostSearches) {
            corners = {source, target};
            break;
        }
        co_await NextFrame();
    }
    Vector3 segmentStart = source;
    for (Vector3 corner : corners) {
        // The exchange yields the previous corner and stores this one for the next turn. A corner
        // equal to the one before, such as the source at the head of {source, target}, has no
        // direction and counts as reached.
        Vector3 direction = Normalize(corner - std::exchange(segmentStart, corner));
        for (bool isReached = direction == Vector3(); !isReached;) {
            co_await NextFrame();
            isReached = StepTowards(corner, direction);
            // Looks again after each wait of 0.5 to 1 s, and the bot stays where it is until the
            // way is free.
            while (ShouldPauseMovement(_snapshot.Position, direction)) {
                _snapshot.IsRunAnimationActive = false;
                co_await Seconds(Next(_random, 0.5f, 1), TimeKind::Real);
                _snapshot.IsRunAnimationActive = true;
            }
        }
    }
    _snapshot.IsRunAnimationActive = false;
}

// Moves along the bot's facing, which turns towards the line by at most 360 degrees a second, or
// 18 in a frame of 0.05 s. Once the step crosses the plane through the corner, the bot is put on
// the corner itself, so sideways drift does not add up over the path.
bool WalkingBotSimulation::StepTowards(Vector3 corner, Vector3 direction) {
    constexpr float turnSpeed = 360; // degrees/s
    Vector3 position = _snapshot.Position;
    _snapshot.Rotation = TurnTowards(_snapshot.Rotation, LookRotation(direction), turnSpeed * Clock::RealDelta());
    Vector3 candidate = position + _snapshot.Rotation * Vector3(0, 0, _runSpeed * Clock::RealDelta());
    // Turning carries the bot beside its line, so that it may pass the corner without touching it.
    bool isReached = Dot(corner - candidate, direction) <= 0;
    _snapshot.Position = PlaceOnGround(isReached ? corner : candidate);
    return isReached;
}

// Not for a parked car, which would hold the bot up for ever: the way leads around it.
bool WalkingBotSimulation::ShouldPauseMovement(Vector3 position, Vector3 lookDirection) {
    constexpr float sight = 4; // m
    // Raised by WorldUp, so that the sweep starts above the bot's feet.
    Pose start{position + WorldUp, LookRotation(lookDirection)};
    std::optional<Hit> hit = Physics::Sweep(Shape::Box(Vector3(1)), start, lookDirection, sight, LayerMasks::Cars);
    const Car* car = hit ? hit->Find<Car>() : nullptr;
    return car && DriverOf(*car);
}

Vector3 WalkingBotSimulation::PlaceOnGround(Vector3 worldPoint) {
    // The upward ray goes first and wins if both would hit, which lifts a bot whose step ended
    // under the ground. With no ground either way the point is kept.
    for (Vector3 direction : {WorldUp, -WorldUp})
        if (auto hit = Physics::CastRay({worldPoint, direction}, INFINITY, LayerMasks::Ground)) return hit->Point;
    return worldPoint;
}

} // namespace Vantor
