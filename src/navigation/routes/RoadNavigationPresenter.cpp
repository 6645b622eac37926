/*
 * Keeps the minimap route up to date while it is switched on: Update watches how far the player
 * has moved, and RefreshPath has the service build a path and hands its points to the view.
 */
#include "navigation/routes/RoadNavigationPresenter.h"

#include "navigation/routes/RoadNavigationService.h"
#include "platform/time/Clock.h"
#include "units/character/Character.h"

namespace Vantor {

void RoadNavigationPresenter::AnimateActivation(bool isActive, float duration) {
    if (isActive) StartRoutine(RefreshPath());
    _isActive = isActive;
    _minimapPathView->AnimateActivation(isActive, duration);
}

void RoadNavigationPresenter::Update() {
    constexpr float distanceChangeForRefreshPath = 1.5f; // m
    if (!_isActive || Clock::Frame() % 10 != 0) return;
    if (Distance(_player->Position(), _prevPlayerPosition) <= distanceChangeForRefreshPath) return;
    StartRoutine(RefreshPath());
    // Measured from where the last rebuild by Update began, so slow walking adds up until it
    // passes the limit.
    _prevPlayerPosition = _player->Position();
}

Routine RoadNavigationPresenter::RefreshPath() {
    RoadNavigationPathBuildResult result;
    Vector3 feet = _player->GetObject().Position(); // the hips are too high to count as on the road
    co_await Services::Get<RoadNavigationService>().BuildPath(feet, _target, result);
    co_await NextFrame();
    _minimapPathView->SetPath(result.StartOffRoadPoints, result.RoadPoints, result.EndOffRoadPoints);
}

} // namespace Vantor
