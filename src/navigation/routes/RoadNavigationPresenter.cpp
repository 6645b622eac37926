#include "navigation/routes/RoadNavigationPresenter.h"

#include "navigation/routes/RoadNavigationService.h"
#include "platform/time/Clock.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Character.h"

#include <utility>

namespace Vantor {

static constexpr float Elsewhere = 30; // m; a target that moves on its own does not get so far while a route is built

RoadNavigationPresenter::RoadNavigationPresenter(MinimapPathView& minimapPathView, Character& player)
    : _minimapPathView(minimapPathView), _player(player) {}

// Also a player who stands still sees the new route. No route at all is better than one that leads elsewhere until the new one is built.
void RoadNavigationPresenter::SetTarget(Vector3 target) {
    if (Distance(target, _target) > Elsewhere) _minimapPathView->SetPath({}, {}, {});
    _target = target;
    _isOutdated = true;
}

void RoadNavigationPresenter::AnimateActivation(bool isActive, float duration) {
    if (isActive) StartRoutine(RefreshPath());
    _isActive = isActive;
    _minimapPathView->AnimateActivation(isActive, duration);
}

std::vector<Vector3> RoadNavigationPresenter::ShownRoute() const {
    std::vector<Vector3> route, road, end;
    if (!_isActive) return route;
    _minimapPathView->GetPoints(route, road, end);
    route.insert(route.end(), road.begin(), road.end());
    route.insert(route.end(), end.begin(), end.end());
    return route;
}

void RoadNavigationPresenter::Update() {
    constexpr float distanceChangeForRefreshPath = 1.5f; // m
    if (!_isActive) return;
    bool isInCar = IsPlayerInCar();
    if (std::exchange(_wasInCar, isInCar) != isInCar) _isOutdated = true;
    if (!_isOutdated && (Clock::Frame() % 10 != 0 || Distance(_player->Position(), _prevPlayerPosition) <= distanceChangeForRefreshPath))
        return;
    _isOutdated = false;
    StartRoutine(RefreshPath());
    _prevPlayerPosition = _player->Position();
}

Routine RoadNavigationPresenter::RefreshPath() {
    RoadNavigationPathBuildResult result;
    int request = ++_requests;
    Vector3 target = _target;
    Vector3 feet = _player->GetObject().Position(); // the hips are too high to count as on the road
    // On foot the line leads the same way as the arrow: along the roads, the two would often set out in opposite directions.
    if (IsPlayerInCar())
        co_await Services::Get<RoadNavigationService>().BuildPath(feet, target, result);
    else
        RoadNavigationService::BuildWalkedPath(feet, target, result.RoadPoints); // drawn as wide as a road
    co_await NextFrame();
    if (request < _shownRequest || Distance(target, _target) > Elsewhere) co_return; // a later request took fewer frames, or is on its way
    _shownRequest = request;
    _minimapPathView->SetPath(result.StartOffRoadPoints, result.RoadPoints, result.EndOffRoadPoints);
}

} // namespace Vantor
