#include "city_life/driving/DriveThroughObstacleState.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"
#include "core/utility/NavMeshAreas.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "transport/service/TransportService.h"

namespace Vantor {

// The pavements belong to those who walk there.
static Vector3 PlacePosAtNavMesh(Vector3 position) {
    return Navigation::Nearest(position, 1000, {NavMeshAreaMasks::Roads}).value_or(position);
}

void DriveThroughObstacleState::Start() {
    constexpr int attempts = 5;
    _currentPathPoint = 0;
    _startTime = Clock::Time();
    auto& transport = Services::Get<TransportService>();
    transport.SetWheelFxEnabled(*_car, true);
    transport.SetSoftStop(*_car, false); // beside an obstacle people come into view late

    auto randomSide = [this] { return RandomChoose(0.5f) ? -_car->Right() : _car->Right(); };
    Vector3 ahead = _car->GetPosition() + _car->Forward() * _config.TargetPointForwardShift;
    for (int i = 0; i < attempts; ++i) {
        Vector3 aside = ToXZ(GameRandom().InUnitCircle(), 0) * _config.RandomCircle + randomSide() * GameRandom().Between(0.2f, 0.5f);
        Vector3 toOtherSide = aside - _car->Right() * (2 * Dot(_car->Right(), aside));
        if (TrySetDrivePath(ahead + aside) || TrySetDrivePath(ahead + toOtherSide)) return;
    }
    Vector3 aside = randomSide() * _config.SideMaxOffset;
    if (!HasRoomOnRoad(_car->GetPosition() + aside)) aside = -aside;
    _currentPath.assign({PlacePosAtNavMesh(_car->GetPosition() + aside)});
}

bool DriveThroughObstacleState::TrySetDrivePath(Vector3 target) {
    Vector3 position = _car->GetPosition(), goal = PlacePosAtNavMesh(target), nose = position + _car->Forward() * 2;
    bool isRightSide = Dot(_car->Right(), goal - position) >= 0;
    Vector3 offset = _car->Right() * (isRightSide ? _config.SideOffset : -_config.SideOffset);
    NavFilter roads{NavMeshAreaMasks::Roads, _car->NavMeshObstacle()};
    if (Navigation::FindPath(PlacePosAtNavMesh(nose + offset), goal, roads, _currentPath) != PathStatus::Complete || _currentPath.empty())
        return false;
    if (_currentPath.size() > 1 && IsRightSidePath() != isRightSide) {
        offset = -offset;
        _currentPath.front() = nose + offset;
    }
    for (Vector3& corner : _currentPath) corner = PlacePosAtNavMesh(corner + offset);
    return std::ranges::all_of(_currentPath, [this](Vector3 corner) { return HasRoomOnRoad(corner); });
}

bool DriveThroughObstacleState::HasRoomOnRoad(Vector3 position) const {
    std::optional<NavStop> border = Navigation::ClosestBoundary(position, {NavMeshAreaMasks::Roads});
    return border && border->Distance > _car->CollisionShape().Size.x / 2;
}

bool DriveThroughObstacleState::IsRightSidePath() const {
    Vector3 sum;
    for (size_t i = 1; i < _currentPath.size(); ++i) sum += _currentPath[i] - _car->GetPosition();
    return (Dot(_car->Right(), sum) >= 0 ? _config.SideOffset : -_config.SideOffset) > 1;
}

CarControlTargets DriveThroughObstacleState::GetTargets(float) {
    Vector3 position = _car->GetPosition(), way = _currentPath[_currentPathPoint] - position;
    if (_currentPathPoint + 1 < _currentPath.size() && Dot(way, way) < _config.MinDistanceToPoint) ++_currentPathPoint;
    _targetsProvider.SetPoint(_currentPath[_currentPathPoint]);
    return _targetsProvider.CalculateControlTargets(position);
}

bool DriveThroughObstacleState::IsFinished() const {
    return _currentPath.empty() || Clock::Time() > _startTime + _config.MaxStateTime ||
           Distance(_car->GetPosition(), _currentPath.back()) <= _config.MinDistanceToPoint;
}

void DriveThroughObstacleState::Stop() {
    _angerTimer = 0;
    auto& transport = Services::Get<TransportService>();
    if (transport.IsValid(_car.Get())) transport.SetWheelFxEnabled(*_car, false);
}

} // namespace Vantor
