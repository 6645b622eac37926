/*
 * Runs the guidance of one layer from Update. Adding or removing a target only sets a flag; the
 * next Update that finds an active point moves the route to the new middle. The same Update
 * decides by the player's distance from that middle whether the route is wanted, and switches it
 * after a delay.
 */
#include "navigation/guidance/TargetNavigation.h"

#include "platform/content/Content.h"
#include "platform/time/Clock.h"
#include "units/character/Character.h"

#include <utility>

namespace Vantor {

// Fields are initialised in the order of their declaration, not of this list. The path view must
// stay declared after the assets and before the route presenter, which takes a reference to it.
TargetNavigation::TargetNavigation(Object& viewsParent, Character& player)
    : _assets(Content::Only<NavigationAssets>()),
      _player(player),
      _points(viewsParent),
      _minimapPathView(Clone(*_assets.MinimapPathView, &viewsParent)),
      _roadNavigationPresenter(Make<RoadNavigationPresenter>(*_minimapPathView, player)),
      _arrowPresenter(Make<NavigationArrowPresenter>(viewsParent, player)) {}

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
    // The target added last gives the route its colour, and RemoveTarget does not change it back.
    if (!isNavigationIgnored) _minimapPathView->SetColors(visualData.RoadColor, visualData.RoadColor);
}

void TargetNavigation::RemoveTarget(const Ref<Object>& root) {
    _changed = true;
    _points.ClearPoint(root);
    // Targets that were destroyed without being removed are dropped here too.
    std::erase_if(_activeRoots, [&](const Ref<Object>& active) { return !active || active == root; });
    if (_arrowPresenter->Target() == root.Get()) _arrowPresenter->Stop();
}

void TargetNavigation::ClearAll() {
    _points.ClearAll(0.1f);
    _activeRoots.clear();
    _roadNavigationPresenter->AnimateActivation(false, SwitchTime);
    _arrowPresenter->Stop();
}

void TargetNavigation::Update() {
    constexpr float routeFrom = 25, debounce = 0.6f; // m, s
    RoadNavigationPresenter& route = *_roadNavigationPresenter;
    route.Update();
    _points.Update();
    if (!_points.IsAnyNavigationPointActive()) {
        if (route.Active()) route.AnimateActivation(false, SwitchTime);
        return;
    }
    // The middle is taken only after a change, so a target that moves does not pull the route
    // along. The early return above leaves the flag set for a later update.
    if (std::exchange(_changed, false)) route.SetTarget(_center = _points.CalculateActiveNavigationPointsAveragePosition());
    bool isWanted = _isPathActivationAllowed && Distance(_center, _player->Position()) > routeFrom;
    if (isWanted == route.Active()) return;
    _delayTimer += Clock::RealDelta();
    // Near 25 m the wanted state can flip often, so the route switches only once more than 0.6 s
    // of difference have added up.
    if (_delayTimer <= debounce) return;
    for (const Ref<Object>& root : _activeRoots) _points.SetPointVisibleAnimated(isWanted, root, SwitchTime);
    route.AnimateActivation(isWanted, SwitchTime);
    _delayTimer = 0;
}

} // namespace Vantor
