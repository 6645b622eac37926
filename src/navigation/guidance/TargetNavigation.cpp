#include "navigation/guidance/TargetNavigation.h"

#include "navigation/guidance/WayAhead.h"
#include "platform/data/Content.h"
#include "platform/time/Clock.h"
#include "units/character/Character.h"

#include <utility>

namespace Vantor {

TargetNavigation::TargetNavigation(Object& viewsParent, Character& player)
    : _assets(Content::Only<NavigationAssets>()),
      _player(player),
      _points(viewsParent),
      _minimapPathView(Clone(*_assets.MinimapPathView, &viewsParent)),
      _roadNavigationPresenter(Make<RoadNavigationPresenter>(*_minimapPathView, player)),
      _arrowPresenter(Make<NavigationArrowPresenter>(viewsParent, player, *_roadNavigationPresenter)) {}

void TargetNavigation::AddTarget(
    Object& root, NavigationType type, NavigationPointConfig pointConfig, bool isNavigationIgnored, bool showArrow) {
    AddTarget(root, _assets.GetVisualData(type), pointConfig, isNavigationIgnored);
    if (showArrow) _arrowPresenter->Present(type, root);
}

void TargetNavigation::AddTarget(
    Object& root, const NavigationVisualData& visualData, NavigationPointConfig pointConfig, bool isNavigationIgnored) {
    _changed = true;
    _points.AddPoint(root, visualData, isNavigationIgnored);
    if (pointConfig.IsVisible) {
        if (!pointConfig.IsActivatedAlways) _activeRoots.emplace_back(root);
        if (pointConfig.IsActivatedAlways || !_roadNavigationPresenter->Active()) _points.SetPointVisibleAnimated(true, root, SwitchTime);
    }
    if (!isNavigationIgnored) _minimapPathView->SetColors(visualData.RoadColor, visualData.RoadColor);
}

void TargetNavigation::RemoveTarget(const Ref<Object>& root) {
    _changed = true;
    _points.ClearPoint(root);
    std::erase_if(_activeRoots, [&](const Ref<Object>& active) { return !active || active == root; });
    _arrowPresenter->Stop();
}

void TargetNavigation::GetNavigationTargetPoints(std::vector<Vector3>& buffer) const {
    _points.GetNavigationTargetPoints(buffer);
    if (const Object* led = _arrowPresenter->Target(); led && buffer.empty()) buffer.push_back(led->Position());
}

void TargetNavigation::ClearAll() {
    _points.ClearAll(0.1f);
    _activeRoots.clear();
    _roadNavigationPresenter->AnimateActivation(false, SwitchTime);
    _arrowPresenter->Stop();
}

Vector3 TargetNavigation::FindRouteGoal() const {
    // The route must not end between the targets while the arrow leads to one of them.
    const Object* led = _arrowPresenter->Target();
    return led && _points.IsGuidedTo(*led) ? led->Position() : _points.CalculateActiveNavigationPointsAveragePosition();
}

void TargetNavigation::Update() {
    constexpr float routeFrom = 25, debounce = 0.6f, detour = 3, followFrom = 5; // m, s, m, m
    constexpr int framesBetweenLooks = 10;
    RoadNavigationPresenter& route = *_roadNavigationPresenter;
    route.Update();
    _points.Update();
    if (!_points.IsAnyNavigationPointActive()) {
        if (route.Active()) route.AnimateActivation(false, SwitchTime);
        return;
    }
    if (_changed || Clock::Frame() % framesBetweenLooks == 0) { // a target may move: a car, a person
        Vector3 goal = FindRouteGoal();
        if (std::exchange(_changed, false) || Distance(goal, _center) > followFrom) route.SetTarget(_center = goal);
    }
    float distance = Distance(_center, _player->Position());
    if (distance > routeFrom)
        _isNear = false;
    else if (Clock::Frame() % framesBetweenLooks == 0)
        _isNear = WayAhead::OnFoot(_player->Position(), _center).Length < distance + detour;
    bool isWanted = _isPathActivationAllowed && !_isNear;
    if (isWanted == route.Active()) return;
    _delayTimer += Clock::RealDelta();
    if (_delayTimer <= debounce) return;
    for (const Ref<Object>& root : _activeRoots) _points.SetPointVisibleAnimated(isWanted, root, SwitchTime);
    route.AnimateActivation(isWanted, SwitchTime);
    _delayTimer = 0;
}

} // namespace Vantor
