/*
 * Steers a rival's car along the streets to its target while a race runs, and frees it when it
 * gets stuck. MoveByPathState plans a line of corners, follows it, and plans again once a turn is
 * passed. RaceCarControlBehaviour watches the car's speed in Update; when the car is held up, it
 * asks for a new plan and starts a spell of backing, which TryModifyTargets turns into a negative
 * speed. A target has to be set before the path means anything.
 */
#include "activities/races/RaceCarControlBehaviour.h"

#include "activities/races/CompetitiveRaceService.h"
#include "city_life/driving/LineCarControlTargetsProvider.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/NavMeshAreas.h"
#include "platform/base/Random.h"
#include "platform/navigation/Navigation.h"
#include "vehicles/body/Car.h"
#include "world/culling/UpdatesCullingService.h"

namespace Vantor {

void FindRoadPath(const Car& car, Vector3 target, std::vector<Vector3>& corners) {
    constexpr float reach = 20; // m; a car may have slid off the street
    constexpr size_t mostCorners = 2047;
    NavFilter roads{NavMeshAreaMasks::Roads, car.NavMeshObstacle()};
    auto from = Navigation::Nearest(car.GetPosition(), reach, roads), to = Navigation::Nearest(target, reach, roads);
    // The straight line also replaces a path of fewer than two corners, so callers can count on at
    // least one segment.
    if (!from || !to || Navigation::FindPath(*from, *to, roads, corners, mostCorners) == PathStatus::Invalid || corners.size() < 2)
        corners.assign({car.GetPosition(), target});
}

float GetRoadPathLength(const Car& car, Vector3 target) {
    std::vector<Vector3> corners;
    FindRoadPath(car, target, corners);
    return PathLength(corners);
}

static bool IsRaceRunning() { return Services::Get<CompetitiveRaceService>().Status() == QuestStatus::Running; }

MoveByPathState::MoveByPathState(Car& car) : _car(car) {}

float MoveByPathState::GetPathLength() const { return GetRoadPathLength(*_car, _targetPoint); }

Vector2 MoveByPathState::GetDirection(Vector3 position) const {
    std::vector<Vector3> corners;
    FindRoadPath(*_car, _targetPoint, corners);
    return GetPolylineDirection(corners, position);
}

// Makes the next GetTargets call search for a path: the corner counts as passed, and the counter
// drops from 0 to -1 there.
void MoveByPathState::PlanAnew() {
    _cornerCompleted = true;
    _stepsUntilReplan = 0;
}

bool MoveByPathState::IsUnderWay() const { return IsRaceRunning() && !_pathCompleted; }

// A car that slides past beside the target must not turn round: it would end up behind the track's borders.
bool MoveByPathState::HasPassedTarget() const {
    constexpr float reach = 9; // m
    Vector3 way = _targetPoint - _car->GetPosition();
    // All three must hold. A car that backs away with its nose towards the target has not passed
    // it.
    return way.Length() < reach && Dot(way, _car->Velocity()) < 0 && Dot(way, _car->Forward()) < 0;
}

void MoveByPathState::SetTargetPoint(Vector3 position, bool withMoveAfterFinish) {
    _targetPoint = position;
    // Cleared so that the same state can be sent to one target after another.
    _pathCompleted = false;
    PlanAnew();
    _moveAfterFinishTimer = withMoveAfterFinish ? MoveAfterFinishTime : 0;
}

CarControlTargets MoveByPathState::GetTargets(float deltaTime) {
    constexpr float arrivalDistance = 3; // m
    if (!IsRaceRunning()) return {};
    Vector3 position = _car->GetPosition();
    if (!_cornerCompleted) {
        Vector3 beyond = position - _currentCorner;
        // Tells whether the car has crossed the line through the corner, square to the way in.
        // Driving along +z, the left normal is (-1, 0, 0) and the expression comes down to
        // beyond.z, which turns positive behind the corner.
        _cornerCompleted = _currentCornerLeftNormal.z * beyond.x - _currentCornerLeftNormal.x * beyond.z > 0;
    } else if (!_pathCompleted && --_stepsUntilReplan < 0) {
        Replan();
    }
    // Once set, this stays set until SetTargetPoint, even if the car rolls away from the target.
    _pathCompleted |= Distance(position, _targetPoint) < arrivalDistance || HasPassedTarget();
    if (!_pathCompleted) return {GetPolylineDirection(_corners, position), Speed * _speedMultiplier};
    if (_moveAfterFinishTimer <= 0) return {ToXZ(_car->Forward()), 0};
    _moveAfterFinishTimer -= deltaTime;
    return {ToXZ(_car->Forward()), Speed * _speedMultiplier};
}

void MoveByPathState::Replan() {
    constexpr float mostWidening = 7; // m
    constexpr int stepsBetweenPlans = 2; // without a turn ahead there would be a path search in every step
    FindRoadPath(*_car, _targetPoint, _corners);
    // Only a turn at least 10 m ahead is widened and waited for. A nearer one is driven as
    // planned, with a new search soon after.
    _cornerCompleted = _corners.size() < 3 || Distance(_car->GetPosition(), _corners[1]) < MaxDistance;
    _stepsUntilReplan = _cornerCompleted ? stepsBetweenPlans : 0;
    if (_cornerCompleted) return;
    Vector3 left = Normalize(Cross(Normalize(_corners[1] - _corners[0]), WorldUp));
    // Points away from the turn. Coming along +z and turning towards +x, the angle to the left
    // normal is 180 degrees, so the corner moves left, to the outside of the bend.
    Vector3 outward = Angle(_corners[2] - _corners[1], left) < 90 ? -left : left;
    _corners[1] += outward * GameRandom().Between(0, mostWidening);
    _currentCorner = _corners[1];
    _currentCornerLeftNormal = left;
}

Vector2 MoveByPathState::GetPolylineDirection(std::span<const Vector3> corners, Vector3 position) {
    constexpr int samples = 30;
    // The square of 100 m; samples farther away than that are ignored.
    float nearest = 10000; // square metres
    Vector3 closest;
    Vector2 tangent;
    for (size_t corner = 1; corner < corners.size(); ++corner)
        for (int sample = 0; sample < samples; ++sample) {
            // Dividing by 29 puts a sample on both ends of the segment. A segment of 58 m is
            // sampled every 2 m.
            Vector3 point = Lerp(corners[corner - 1], corners[corner], float(sample) / (samples - 1));
            float distance = Dot(point - position, point - position);
            if (distance >= nearest) continue;
            nearest = distance;
            closest = point;
            tangent = Normalize(ToXZ(corners[corner] - corners[corner - 1]));
        }
    return SteerBackToLine(tangent, Dot(Ortho(tangent), ToXZ(closest - position)), MaxDistance, MinReturningAng, MaxReturningAng);
}

RaceCarControlBehaviour::RaceCarControlBehaviour(Car& car) : _car(car), _moveByPathState(car) {}

void RaceCarControlBehaviour::Update(const ICarNpcState&, float elapsed) {
    constexpr float patience = 0.7f, shortestBacking = 1.3f, longestBacking = 2; // s
    constexpr float crawling = 1.5f; // m/s
    constexpr float room = 6, samePlace = 8; // m
    constexpr int mostTries = 2;
    if (_backingTime > 0) {
        // Backing ends early once the car has gained 6 m, or else when its time is up.
        _backingTime = Distance(_car->GetPosition(), _heldUpPlace) > room ? 0 : _backingTime - elapsed;
        return;
    }
    bool isHeldUp = _moveByPathState.IsUnderWay() && _car->Velocity().Length() < crawling;
    // The car has to crawl without a break; one faster step starts the count again.
    _heldUpTime = isHeldUp ? _heldUpTime + elapsed : 0;
    if (_heldUpTime < patience) return;
    _heldUpTime = 0;
    Vector3 place = _car->GetPosition();
    // Counts hold-ups within 8 m of the previous one. The first two lead to backing, and the third
    // tries to put the car back on the road; if that is refused, the car backs off again.
    _tries = Distance(place, _heldUpPlace) < samePlace ? _tries + 1 : 1;
    _heldUpPlace = place;
    if (_tries > mostTries && TryPutBackOnRoad()) return;
    _moveByPathState.PlanAnew(); // the last way may lead through a border, where its turn was widened
    _backingTime = GameRandom().Between(shortestBacking, longestBacking);
}

// For a car on its roof, or one that has slid behind the track's borders. The player must not see it.
bool RaceCarControlBehaviour::TryPutBackOnRoad() {
    constexpr float reach = 20, leastDistanceToPlayer = 10; // m
    const auto& culling = Services::Get<UpdatesCullingService>();
    NavFilter roads{NavMeshAreaMasks::Roads, _car->NavMeshObstacle()};
    std::optional<Vector3> place = Navigation::Nearest(_car->GetPosition(), reach, roads);
    auto isSeen = [&](Vector3 point) {
        bool isInView = culling.IsVisibleToCameraByAngle(point) && culling.IsInPlayerRange(point, culling.VisionRange());
        return isInView || culling.IsInPlayerRange(point, leastDistanceToPlayer);
    };
    // Both places are checked, since the car vanishes from one and appears at the other.
    if (!place || isSeen(*place) || isSeen(_car->GetPosition())) return false;
    _car->BaseTransform().SetPose({*place, LookRotation(ToXZ(_moveByPathState.GetDirection(*place), 0))});
    _car->StopRigidBody();
    return true;
}

bool RaceCarControlBehaviour::TryModifyTargets(CarControlTargets& targets, const ICarNpcState&, float) {
    constexpr float reverseSpeed = 7; // m/s
    // Only the speed is replaced; the direction stays the one the state gave.
    if (_backingTime > 0) targets.Speed = -reverseSpeed;
    return _backingTime > 0;
}

} // namespace Vantor
