/*
 * Walks a character along the route of its spawn point, back and forth or in a loop, with pauses,
 * and around cars and people. Enter reads the route, finds the nearest segment and starts one
 * routine, which owns the progress in _currentWalkState until Exit stops it. The helpers that wait
 * for a car or step around a person run inside that routine, so the walk stands still in its own
 * loop while they work.
 */
#include "bandits/behaviour/PointsWalkNpcState.h"

#include "bandits/behaviour/perks/NpcModifiersService.h"
#include "core/geometry/DDraw.h"
#include "core/geometry/VectorExtensions.h"
#include "core/services/Services.h"
#include "core/utility/Helper.h"
#include "core/utility/LayerMasks.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "units/character/CharacterAnimator.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

// Casts start above the feet: the colliders of cars and people begin a step's height above the ground.
static constexpr Vector3 WalkerCastLift{0, 0.6f, 0};

PointsWalkNpcState::PointsWalkNpcState(Character& character, const PointsWalkConfig& config, Object* spawnPointTransform)
    : _character(character), _agent(character.Agent()), _config(config), _spawnPointTransform(spawnPointTransform) {}

void PointsWalkNpcState::Init() { _moveSpeedMultiplier = Services::Get<NpcModifiersService>().GetWalkSpeedMultiplier(*_character); }

// Without a spawn point the route is empty, and Enter then leaves the character standing.
std::span<const Ref<WalkPoint>> PointsWalkNpcState::Route() const {
    return _spawnPointTransform ? WalkPointService::GetPointsStatic(*_spawnPointTransform) : std::span<const Ref<WalkPoint>>();
}

void PointsWalkNpcState::SetState(WalkState state) {
    // On a route of 5 points, a point of 7 becomes 4. The max keeps the upper bound at 0 for an
    // empty route, since clamp needs bounds in order.
    int last = std::max(0, static_cast<int>(Route().size()) - 1);
    _currentWalkState = {std::clamp(state.CurrentPoint, 0, last), state.Direction};
}

void PointsWalkNpcState::Enter() {
    // A second routine would steer the same agent and progress.
    if (_runRoutine.IsRunning()) throw InvalidOperation("The walk state was entered twice");
    _walkPoints = Route();
    if (_walkPoints.empty()) {
        _agent->SetEnabled(false);
        _character->Animator().SetRunValue(0, false);
        return;
    }
    // The walk resumes at the segment nearest to where the character stands now; the direction is
    // kept.
    _currentWalkState.CurrentPoint = CalcClosestPointIndex();
    _runRoutine = _character->StartRoutine(MoveByPointsRoutine());
}

void PointsWalkNpcState::Exit() {
    _runRoutine.Stop();
    // A turn still under way would otherwise go on rotating the body in the next state.
    _facing.Kill();
    if (_agent) _agent->Stopped = false; // or the next state could not move it after a pause
}

// The start of the nearest segment. A route of one point has none: that point is walked to.
int PointsWalkNpcState::CalcClosestPointIndex() const {
    int count = static_cast<int>(_walkPoints.size()), closest = 0;
    float least = INFINITY;
    // A loop adds the closing segment: with 4 points, i = 3 pairs point 3 with point 0. A single
    // point without a loop skips the body and gives index 0.
    for (int i = 0; i < (_walkPoints.back()->Loop() ? count : count - 1); ++i) {
        // Measured on the ground plane, so height differences don't count.
        float distance = CalcPointToLineDistance(
            ToXZ(_walkPoints[i]->Position()), ToXZ(_walkPoints[(i + 1) % count]->Position()), ToXZ(_character->GetObject().Position()));
        if (distance >= least) continue;
        least = distance;
        closest = i;
    }
    return closest;
}

void PointsWalkNpcState::UpdateMoveDirection() {
    auto& [current, direction] = _currentWalkState;
    // With 4 points, going from 3 in direction 1 would reach 4: the direction flips and point 2 is
    // next. On a loop the direction stays, and the caller wraps 4 round to 0.
    bool isAtEnd = current + direction < 0 || current + direction >= std::ssize(_walkPoints);
    if (isAtEnd && !_walkPoints[current]->Loop()) direction = -direction;
}

Routine PointsWalkNpcState::MoveByPointsRoutine() {
    constexpr float turnTime = 0.4f; // s
    _agent->SetEnabled(true);
    _agent->Speed = GetSpeed();
    bool isTurningBack = false; // to the last point, before a car that does not go away
    for (;; co_await Frames(2)) {
        UpdateMoveDirection();
        // Direction 0 makes the next point the current one, which is the point last reached.
        int direction = isTurningBack ? 0 : _currentWalkState.Direction;
        int nextPointIndex = Mod(_currentWalkState.CurrentPoint + direction, static_cast<int>(_walkPoints.size()));
        const WalkPoint& nextPoint = *_walkPoints[nextPointIndex];
        Vector3 target = nextPoint.Position();
        // Height is left out, so a point slightly above or below the feet can still be reached.
        bool shouldWalk = Flat(target - _character->GetObject().Position()).Length() >= nextPoint.EnoughRadius();

        if (IsCarInFront() && !co_await WaitUntilCarGoAway()) {
            // A toggle: if a car also blocks the way back, the walker turns to its former goal
            // again.
            isTurningBack = !isTurningBack;
            _agent->Stopped = true;
            _facing = TurnTo(*_character, LookRotation(-_character->GetObject().Forward()), turnTime);
            co_await Seconds(turnTime);
            // Starts the pass over, because the target chosen above belongs to the old heading.
            continue;
        }
        if (Character* other = shouldWalk ? CharacterInFront() : nullptr) {
            co_await WalkFromSide(other->GetObject().Position(), target);
            _agent->Speed = GetSpeed();
        }
        if (shouldWalk) {
            _agent->SetDestination(target);
            // Drops any leftover physical velocity, so that the agent alone moves the body.
            if (Body* body = _character->PhysicsBody()) body->SetVelocity({});
            RotateToMoveDirection();
        } else {
            if (nextPoint.PauseTime() > 0) {
                _character->Animator().SetRunValue(0, false);
                co_await Seconds(nextPoint.PauseTime());
            }
            // Progress advances here and nowhere else in the loop. After turning back, the index
            // stays the same and clearing the flag sends the walker onward again.
            _currentWalkState.CurrentPoint = nextPointIndex;
            isTurningBack = false;
        }
        _agent->Stopped = !shouldWalk;
        UpdateAnimatorSpeed();
    }
}

void PointsWalkNpcState::UpdateAnimatorSpeed() {
    // Uses the actual velocity, so a blocked walker shows no run: 1 m/s against a reference of 2
    // gives 0.5.
    _character->Animator().SetRunValue(Clamp01(_agent->Velocity().Length() / _config.AnimationReferenceSpeed), false);
}

void PointsWalkNpcState::RotateToMoveDirection() {
    Vector3 velocity = _agent->Velocity();
    // A nearly still agent has no useful direction, so the body keeps its heading.
    if (velocity.Length() < 0.1f) return;
    Object& walker = _character->GetObject();
    // A rotation speed of 5 and a frame of 0.02 s blend a tenth of the way. The clamp stops a long
    // frame from overshooting.
    walker.SetForward(Lerp(walker.Forward(), velocity, Clamp01(_config.RotationSpeed * Clock::Delta())));
}

bool PointsWalkNpcState::IsCarInFront() const {
    const Object& walker = _character->GetObject();
    // Cast along the facing and not the velocity, so it still works while the walker stands
    // waiting.
    return DDraw::Raycast(walker.Position() + WalkerCastLift, walker.Forward(), _config.CarDetectDistance, LayerMasks::Cars).has_value();
}

Character* PointsWalkNpcState::CharacterInFront() const {
    constexpr float radius = 0.5f, reach = 2; // m
    Vector3 from = _character->GetObject().Position() + WalkerCastLift;
    // Cast along the velocity, so it looks where the walker is really moving, with some width to
    // catch people slightly off the path.
    std::optional<Hit> hit = DDraw::SphereCast(from, radius, _agent->Velocity(), reach, LayerMasks::Characters);
    return hit ? hit->Find<Character>() : nullptr;
}

// False if it stays. Its driver may be waiting for the walker.
RoutineOf<bool> PointsWalkNpcState::WaitUntilCarGoAway() {
    constexpr float patience = 6; // s
    double start = Clock::Time();
    while (IsCarInFront()) {
        // A wait begun at second 10 is given up at the first test after second 16.
        if (Clock::Time() > start + patience) co_return false;
        _agent->Speed = 0;
        _agent->Stopped = true;
        UpdateAnimatorSpeed();
        co_await Seconds(0.5f);
        // Released before the car is tested again, so the loop leaves the agent able to move. No
        // frame passes before it is stopped once more if the car is still there.
        _agent->Speed = GetSpeed();
        _agent->Stopped = false;
        UpdateAnimatorSpeed();
    }
    co_return true;
}

Routine PointsWalkNpcState::WalkFromSide(Vector3 other, Vector3 nextPoint) {
    constexpr float arrived = 0.5f, mostSeconds = 3;
    // Falls back to the point itself if no walkable place is near.
    auto placeOnNavMesh = [](Vector3 point) { return Navigation::Nearest(point, 10).value_or(point); };
    Object& walker = _character->GetObject();
    Vector3 from = walker.Position(), right = walker.Right();
    // Picks the spot beside the other person on the side opposite to where they stand. With the
    // walker at the origin, right along x and the other at (0.3, 0, 2), the dot is 0.3 and the
    // spot is (-0.7, 0, 2). Someone straight ahead is passed on the left.
    Vector3 beside = Flat(other) - (Dot(Flat(other - from), right) >= 0 ? right : -right);

    _agent->Speed = GetSpeed();
    walker.SetPosition(placeOnNavMesh(from));
    // Pulled 5% back toward the start, so the goal lies slightly short of the other person.
    _agent->SetDestination(placeOnNavMesh(Lerp(beside, from, 0.05f)));
    for (double deadline = Clock::Time() + mostSeconds; _agent->RemainingDistance() > arrived; co_await Seconds(0.2f)) {
        // Gives up on a spot that can't be reached in time. The caller sets the route target right
        // afterwards, so the walk goes on.
        if (Clock::Time() > deadline) co_return;
        RotateToMoveDirection();
        UpdateAnimatorSpeed();
    }
    _agent->Speed = GetSpeed();
    _agent->SetDestination(nextPoint);
}

} // namespace Vantor
