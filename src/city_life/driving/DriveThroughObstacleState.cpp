#include "city_life/driving/DriveThroughObstacleState.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "transport/service/TransportService.h"

namespace Vantor {

static Vector3 PlacePosAtNavMesh(Vector3 position) { return Navigation::Nearest(position, 1000).value_or(position); }

void DriveThroughObstacleState::Start() {
    constexpr int attempts = 5;
    _currentPathPoint = 0;
    _startTime = Clock::Time();
    Services::Get<TransportService>().SetWheelFxEnabled(*_car, true);

    auto randomSide = [this] { return RandomChoose(0.5f) ? -_car->Right() : _car->Right(); };
    Vector3 ahead = _car->GetPosition() + _car->Forward() * _config.TargetPointForwardShift;
    for (int i = 0; i < attempts; ++i) {
        Vector3 scatter = ToXZ(GameRandom().InUnitCircle(), 0) * _config.RandomCircle;
        float aside = GameRandom().Between(0.2f, 0.5f);
        if (TrySetDrivePath(ahead + scatter + randomSide() * aside)) return;
    }
    _currentPath.assign({PlacePosAtNavMesh(_car->GetPosition() + randomSide() * _config.SideMaxOffset)});
}

bool DriveThroughObstacleState::TrySetDrivePath(Vector3 target) {
    Vector3 position = _car->GetPosition(), goal = PlacePosAtNavMesh(target), nose = position + _car->Forward() * 2;
    bool isRightSide = Dot(_car->Right(), goal - position) >= 0;
    Vector3 offset = _car->Right() * (isRightSide ? _config.SideOffset : -_config.SideOffset);
    if (Navigation::FindPath(nose + offset, goal, {.Ignore = _car->NavMeshObstacle()}, _currentPath) != PathStatus::Complete ||
        _currentPath.empty())
        return false;
    if (_currentPath.size() > 1 && IsRightSidePath() != isRightSide) {
        offset = -offset;
        _currentPath.front() = nose + offset;
    }
    for (Vector3& corner : _currentPath) corner = PlacePosAtNavMesh(corner + offset);
    return true;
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
