/*
 * Joins the three parts of a route into one list of points and, on each update, rebuilds the
 * stretch drawn ahead of the player's car. SetPath stores the points and updates at once; Update
 * then measures from the car's current position, cuts the result to length and hands it to the
 * view. Init has to come first, because the other instance methods use the cloned view.
 */
#include "navigation/routes/WorldRoadNavigationPresenter.h"

#include "core/services/Services.h"
#include "core/utility/Helper.h"
#include "navigation/guidance/NavigationAssets.h"
#include "platform/content/Content.h"
#include "platform/tweens/Tween.h"
#include "transport/seats/CharacterTransportService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

void WorldRoadNavigationPresenter::Init() { _pathView = Clone(*Content::Only<NavigationAssets>().RoadPathView); }

void WorldRoadNavigationPresenter::SetPath(
    std::span<const Vector3> startOffRoadPoints, std::span<const Vector3> roadPoints, std::span<const Vector3> endOffRoadPoints) {
    _pathPoints.clear();
    for (std::span<const Vector3> part : {startOffRoadPoints, roadPoints, endOffRoadPoints})
        _pathPoints.insert(_pathPoints.end(), part.begin(), part.end());
    Update();
}

void WorldRoadNavigationPresenter::Update() {
    constexpr float shownLength = 30; // m
    _ahead.clear();
    if (Car* car = Services::Get<CharacterTransportService>().TryGetPlayerCar())
        BuildPathViewPoints(_pathPoints, car->GetPosition(), _ahead);
    // Without a player car the list is still empty here, so no route is passed on to be drawn.
    float culledLength = CullPath(_ahead, shownLength, _shown);
    _pathView->SetPoints(_shown, culledLength);
}

void WorldRoadNavigationPresenter::BuildPathViewPoints(
    std::span<const Vector3> pathPoints, Vector3 carPosition, std::vector<Vector3>& buffer) {
    buffer.clear();
    int closest = FindClosestSegmentIndex(pathPoints, carPosition);
    // With no segment to join, the buffer stays empty.
    if (closest < 0) return;
    size_t next = closest + 1;
    Vector3 joint = CalculateClosestPointOnSegment(pathPoints[closest], pathPoints[next], carPosition);
    // Walks the joint 10 m along the route. If the next point is 4 m away, the joint lands on it
    // with 6 m left; on a following 8 m segment it stops 6 m in. A route that ends sooner leaves
    // the joint at its last point.
    for (float remaining = 10;; ++next) { // m ahead at which the route is joined
        float length = Distance(joint, pathPoints[next]);
        joint = MoveTowards(joint, pathPoints[next], remaining);
        remaining -= length;
        if (remaining <= 0.01f || next + 1 == pathPoints.size()) break;
    }
    buffer.assign({carPosition, joint});
    // Here next is the end of the segment the joint stopped on, so points already passed are left
    // out.
    buffer.insert(buffer.end(), pathPoints.begin() + static_cast<ptrdiff_t>(next), pathPoints.end());
}

void WorldRoadNavigationPresenter::AnimateActivation(bool isActive, float duration) {
    // An earlier fade would otherwise go on changing the same alpha.
    KillTweens(*_pathView);
    To(*_pathView, &SpritePathView::Alpha, &SpritePathView::SetAlpha, isActive ? 1 : 0, duration);
}

} // namespace Vantor
