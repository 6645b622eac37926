#include "vehicles/drive/CarWayBack.h"

#include "vehicles/body/CarSurroundings.h"

namespace Vantor {

bool CarWayBack::Update(Car& car, bool isPushing, bool isOnWheels, float deltaTime) {
    constexpr float samePlace = 3, sameHeading = 60; // m, degrees
    constexpr float hardlyMoved = 0.5f, hardlyTurned = 15; // m, degrees; such a car is soon given up
    constexpr float patience = 4; // s
    constexpr float pushedAside = 1; // m in a step; what goes further was put elsewhere meanwhile
    Pose pose = car.BaseTransform().GetPose();
    if (car.IsKinematic() || Distance(pose.Position, _drawnTo.Position) > pushedAside) _isDrawingBack = false;
    if (_isDrawingBack) {
        _isLetGo |= !isPushing;
        _isDrawingBack = !(_isLetGo && HasRoom(car)) && DrawBack(car, deltaTime);
        car.StopRigidBody(); // or the walls that it passes through would push it away
        return true;
    }

    if (isOnWheels) Remember(pose);
    if (Distance(pose.Position, _triedFrom.Position) > samePlace || Angle(pose.Rotation, _triedFrom.Rotation) > sameHeading) {
        _triedFrom = pose;
        _tryingTime = 0;
    }
    bool isWedged = Distance(pose.Position, _triedFrom.Position) < hardlyMoved && Angle(pose.Rotation, _triedFrom.Rotation) < hardlyTurned;
    float pace = !isPushing ? -4 : isWedged ? 1.6f : 1; // a rest ends the attempt
    _tryingTime = std::max(_tryingTime + pace * deltaTime, 0.0f);
    _isDrawingBack = _tryingTime > patience;
    if (_isDrawingBack) _tryingTime = 0;
    _isLetGo = false;
    _drawnTo = pose;
    return false;
}

// Says whether a player who has lifted the thumb meanwhile can drive on from here.
bool CarWayBack::HasRoom(const Car& car) const {
    constexpr float height = 0.4f, aboveKerb = 0.35f, aside = 0.3f; // m
    Vector2 size = car.CollisionShape().Size;
    Pose middle = _drawnTo;
    middle.Position += WorldUp * (aboveKerb + height / 2);
    Shape box = Shape::Box({size.x / 2 + aside, height / 2, size.y / 2 + aside});
    return !TouchesOthers(car, box, middle, HoldsCars);
}

void CarWayBack::Remember(const Pose& pose) {
    constexpr float step = 0.5f, turn = 15, jump = 3; // m, degrees, m
    constexpr size_t longest = 40;
    if (!_way.empty() && Distance(_way.back().Position, pose.Position) > jump) _way.clear(); // it was put elsewhere
    auto known = std::ranges::find_if(_way, [&](const Pose& passed) {
        return Distance(passed.Position, pose.Position) < step && Angle(passed.Rotation, pose.Rotation) < turn;
    });
    if (known != _way.end()) { // rocking to and fro adds nothing to the way
        _way.erase(known + 1, _way.end());
        return;
    }
    if (_way.size() == longest) _way.erase(_way.begin());
    _way.push_back(pose);
}

// Moves the car through walls, since it came through there. They push it aside in each physics step, so _drawnTo keeps its place.
bool CarWayBack::DrawBack(Car& car, float deltaTime) {
    constexpr float speed = 4, turning = 120, farEnough = 6; // m/s, degrees per second, m
    if (_way.empty() || Distance(_drawnTo.Position, _triedFrom.Position) > farEnough) return false;
    const Pose& target = _way.back();
    float seconds = std::max(Distance(_drawnTo.Position, target.Position) / speed, Angle(_drawnTo.Rotation, target.Rotation) / turning);
    float share = seconds > deltaTime ? deltaTime / seconds : 1;
    _drawnTo = {Lerp(_drawnTo.Position, target.Position, share), Slerp(_drawnTo.Rotation, target.Rotation, share)};
    car.BaseTransform().SetPose(_drawnTo);
    if (share == 1) _way.pop_back();
    return true;
}

} // namespace Vantor
