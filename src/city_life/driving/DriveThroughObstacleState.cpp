/*
 * Finds a way around an obstacle on the road's navigation mesh and steers the car along it, corner
 * by corner. Plan fills the path and has to run before HasOncomingTraffic and GetTargets, which
 * read it without checking for an empty one. Start only sets the clock and the wheel effects, so a
 * new plan may also be made while the state is running. The state finishes near the last corner or
 * when its time is up.
 */
#include "city_life/driving/DriveThroughObstacleState.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"
#include "core/utility/NavMeshAreas.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "transport/service/TransportService.h"
#include "vehicles/drive/CarSplineTracker.h"

namespace Vantor {

// The pavements belong to those who walk there.
static Vector3 PlacePosAtNavMesh(Vector3 position) {
    return Navigation::Nearest(position, 1000, {NavMeshAreaMasks::Roads}).value_or(position);
}

void DriveThroughObstacleState::Start() {
    _startTime = Clock::Time();
    Services::Get<TransportService>().SetWheelFxEnabled(*_car, true);
}

bool DriveThroughObstacleState::Plan() {
    constexpr int attempts = 5;
    constexpr float swingingOut = 7; // m; a car that turned more sharply would face the pavement, and stop for those who walk there
    // A new path may have fewer corners than the old one, so the index must not carry over.
    _currentPathPoint = 0;
    const CarSplineTracker* lane = Services::Get<TransportService>().TryGetSplineTracker(*_car);
    Vector3 forward = lane ? Normalize(Flat(lane->CurrentTangent)) : _car->Forward(); // the car may stand askew from an earlier try
    Vector3 toSide = Cross(WorldUp, forward) * (RandomChoose(0.5f) ? -1.0f : 1.0f);
    Vector3 start = _car->GetPosition() + forward * swingingOut, end = _car->GetPosition() + forward * _config.TargetPointForwardShift;
    // The way begins and ends beside the lane. Otherwise the shortest one may lead through a narrow gap between a parked car and the kerb.
    for (int i = 1; i <= attempts; ++i) {
        // Each attempt tries both sides at the same distance before going wider: with SideOffset 2
        // that is 2 m on either side, then 4, and up to 10.
        Vector3 aside = toSide * (_config.SideOffset * static_cast<float>(i));
        Vector3 target = end + ToXZ(GameRandom().InUnitCircle(), 0) * _config.RandomCircle;
        if (TrySetDrivePath(start + aside, target + aside) || TrySetDrivePath(start - aside, target - aside)) return true;
    }
    Vector3 aside = toSide * _config.SideMaxOffset;
    if (!HasRoomOnRoad(_car->GetPosition() + aside)) aside = -aside;
    // Replaces whatever the rejected attempts left in the path with a single point beside the car.
    _currentPath.assign({PlacePosAtNavMesh(_car->GetPosition() + aside)});
    return false;
}

// A driver who pulls out in front of another car ends nose to nose with it, and both lanes are blocked.
bool DriveThroughObstacleState::HasOncomingTraffic() const {
    constexpr float view = 45, room = 2.3f; // m
    Vector3 from = _currentPath.front(), way = Normalize(Flat(_currentPath.back() - from));
    static std::vector<Car*> cars;
    Services::Get<TransportService>().GetCarsInRadius(_car->GetPosition(), view, cars);
    return std::ranges::any_of(cars, [&](const Car* car) {
        Vector3 there = Flat(car->GetPosition() - from);
        // A car counts if it comes against the way at more than 1 m/s, is ahead of the path's
        // first point and passes close to its line. As the way has length 1, the cross product is
        // the sideways distance: a car 30 m ahead, 2 m aside, at 8 m/s counts.
        return Dot(car->Velocity(), way) < -1 && Dot(there, way) > 0 && Cross(way, there).Length() < room;
    });
}

bool DriveThroughObstacleState::HasLeftLane() const {
    constexpr float beside = 3; // m
    const CarSplineTracker* lane = Services::Get<TransportService>().TryGetSplineTracker(*_car);
    // Without a lane the answer is false, so such a driver never starts a retreat.
    return lane && Flat(lane->CurrentPoint() - _car->GetPosition()).Length() > beside;
}

bool DriveThroughObstacleState::HasRoomBehind() const {
    constexpr float room = 2; // m
    return HasRoomOnRoad(_car->GetPosition() - _car->Forward() * (_car->CollisionShape().Size.y / 2 + room));
}

bool DriveThroughObstacleState::TrySetDrivePath(Vector3 start, Vector3 target) {
    NavFilter roads{NavMeshAreaMasks::Roads, _car->NavMeshObstacle()};
    return Navigation::FindPath(PlacePosAtNavMesh(start), PlacePosAtNavMesh(target), roads, _currentPath) == PathStatus::Complete &&
           HasRoomOnPath();
}

bool DriveThroughObstacleState::HasRoomOnPath() const {
    constexpr float step = 1; // m
    for (size_t i = 1; i < _currentPath.size(); ++i) {
        Vector3 from = _currentPath[i - 1], to = _currentPath[i];
        float length = Distance(from, to);
        // A stretch of 2.5 m is tested at 0, 1 and 2 m. Its end is the start of the next stretch,
        // and the last corner is tested after the loop. A stretch of no length is skipped, which
        // also avoids dividing by zero.
        for (float done = 0; done < length; done += step)
            if (!HasRoomOnRoad(Lerp(from, to, done / length))) return false;
    }
    return !_currentPath.empty() && HasRoomOnRoad(_currentPath.back());
}

bool DriveThroughObstacleState::HasRoomOnRoad(Vector3 position) const {
    std::optional<NavStop> border = Navigation::ClosestBoundary(position, {NavMeshAreaMasks::Roads});
    // A car 2 m wide needs more than 1 m to the nearest edge of the road. If no edge is found, the
    // place counts as too narrow.
    return border && border->Distance > _car->CollisionShape().Size.x / 2;
}

CarControlTargets DriveThroughObstacleState::GetTargets(float) {
    Vector3 position = _car->GetPosition(), way = _currentPath[_currentPathPoint] - position;
    // The squared distance is compared here: with a setting of 4, corners are passed at 2 m, while
    // the state ends within 4 m of the last one.
    if (_currentPathPoint + 1 < _currentPath.size() && Dot(way, way) < _config.MinDistanceToPoint) ++_currentPathPoint;
    _targetsProvider.SetPoint(_currentPath[_currentPathPoint]);
    return _targetsProvider.CalculateControlTargets(position);
}

bool DriveThroughObstacleState::IsFinished() const {
    return _currentPath.empty() || Clock::Time() > _startTime + _config.MaxStateTime ||
           Distance(_car->GetPosition(), _currentPath.back()) <= _config.MinDistanceToPoint;
}

void DriveThroughObstacleState::Stop() {
    // The driver must be held up for the full time again before the next bypass.
    _angerTimer = 0;
    auto& transport = Services::Get<TransportService>();
    if (transport.IsValid(_car.Get())) transport.SetWheelFxEnabled(*_car, false);
}

} // namespace Vantor
