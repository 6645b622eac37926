/*
 * Finds one route from the car to the escape anchor, then redraws a guide line along it at the end
 * of every frame. The route stays fixed, while the line is rebuilt from the car's position,
 * heading and measured speed, then smoothed, cut to its visible length and colored by how well the
 * car follows.
 */
#include "app/escape/PrisonEscapePathUpdater.h"

#include "core/geometry/ChaikinPathSmoothing.h"
#include "core/utility/Helper.h"
#include "core/utility/NavMeshAreas.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"

namespace Vantor {

void PrisonEscapePathUpdater::Run() { _updateRoutine = _playerCar->StartRoutine(UpdateRoutine()); }

void PrisonEscapePathUpdater::Stop() { _updateRoutine.Stop(); }

Routine PrisonEscapePathUpdater::UpdateRoutine() {
    while (!FindRoute()) co_await Frames(3);
    Ref<SpritePathView> view = Clone(*_config.PathViewPrefab);
    // The loop below has no end of its own, so the view is removed when the routine is dropped. It
    // may already be gone by then, hence the test.
    Undo remove([view] {
        if (view) view->GetObject().Destroy();
    });
    Vector3 previous = _playerCar->GetObject().Position();
    for (float speed = 0;;) {
        co_await EndOfFrame();
        Vector3 place = _playerCar->GetObject().Position();
        // Moving 0.5 m in 0.02 s gives 25 m/s. While time stands still the last speed is kept,
        // which also avoids a division by zero.
        if (Clock::Delta() > 0) speed = Distance(place, previous) / Clock::Delta();
        UpdatePathView(*view, speed);
        previous = place;
    }
}

bool PrisonEscapePathUpdater::FindRoute() {
    constexpr float ahead = 4; // m
    constexpr NavFilter filter{NavMeshAreaMasks::Roads | NavMeshAreaMasks::Walkable};
    const Object& car = _playerCar->GetObject();
    std::optional<NavStop> start = Navigation::ClosestBoundary(car.Position() + car.Forward() * ahead, filter);
    if (!start) return false;
    // The methods below read _route[segment + 1], so a route needs at least two points.
    return Navigation::FindPath(start->Point, _escapeAnchor->Position(), filter, _route) != PathStatus::Invalid && _route.size() > 1;
}

void PrisonEscapePathUpdater::UpdatePathView(SpritePathView& view, float speed) {
    UpdatePathPoints(speed);
    ChaikinPathSmoothing::Run(_points, 3, 0.25f, _smooth);
    float culledLength = CullPath(_smooth, _config.MaxLength, _seen);
    view.SetPoints(_seen, culledLength);
    view.SetColorRgb(_config.ColorByFollowAccuracy.At(CalculateFollowAccuracy()));
}

// The line rejoins the route at twice the predicted distance.
void PrisonEscapePathUpdater::UpdatePathPoints(float speed) {
    constexpr float least = 0.1f; // m
    const Object& car = _playerCar->GetObject();
    Vector3 moveDelta = Normalize(Flat(car.Forward())) * _config.MoveDeltaPredictCurve.At(speed);
    Vector3 turnStart = car.Position() + moveDelta, probe = turnStart + moveDelta;
    _points = {car.Position()};
    // With a lead of 5 m the turn starts 5 m ahead and the probe lies at 10 m. Below 0.1 m the
    // turn point would almost coincide with the car, so it is left out.
    if (moveDelta.Length() >= least) _points.push_back(turnStart);
    int segment = FindClosestSegmentIndex(_route, probe);
    _points.push_back(CalculateClosestPointOnSegment(_route[segment], _route[segment + 1], probe));
    // Route points up to the start of the probe's segment are dropped, so the line doesn't lead
    // back to them.
    _points.insert(_points.end(), _route.begin() + segment + 1, _route.end());
}

float PrisonEscapePathUpdater::CalculateFollowAccuracy() const {
    const Object& car = _playerCar->GetObject();
    int segment = FindClosestSegmentIndex(_route, car.Position());
    Vector3 from = _route[segment], to = _route[segment + 1];
    float distance = Distance(car.Position(), CalculateClosestPointOnSegment(from, to, car.Position()));
    // The two accuracies multiply: 0.5 for distance and 0.8 for direction give 0.4, and a zero in
    // either gives zero.
    return _config.DistanceFollowAccuracy.At(distance) * _config.DirectionFollowAccuracy.At(Angle(Flat(car.Forward()), to - from));
}

} // namespace Vantor
