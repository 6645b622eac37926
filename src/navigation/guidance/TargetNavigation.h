#pragma once

#include "navigation/guidance/MinimapPointsSystem.h"
#include "navigation/guidance/NavigationArrowPresenter.h"
#include "navigation/guidance/NavigationLayer.h"
#include "navigation/routes/MinimapPathView.h"
#include "navigation/routes/RoadNavigationPresenter.h"

#include <vector>

namespace Vantor {

// The guidance of one layer: a minimap point for each target, one arrow, and a route that leads to the arrow's target, or else to the
// middle of all.
class TargetNavigation final : public Owner {
public:
    TargetNavigation(Object& viewsParent, Character& player);

    void Update();

    void AddTarget(Object& root, NavigationType type, NavigationPointConfig pointConfig, bool isNavigationIgnored, bool showArrow);
    void AddTarget(Object& root, const NavigationVisualData& visualData, NavigationPointConfig pointConfig, bool isNavigationIgnored);
    void RemoveTarget(const Ref<Object>& root); // also stops the arrow, whichever target it points at
    void ClearAll();

    void SetArrowActive(bool isActive) { _arrowPresenter->SetActive(isActive); }

    void PointOutArrow() { _arrowPresenter->PointOut(); }

    bool IsPathActivationAllowed() const { return _isPathActivationAllowed; }

    void SetPathActivationAllowed(bool isAllowed) { _isPathActivationAllowed = isAllowed; }

    void SetPointsFocused(bool isFocused) { _points.SetFocused(isFocused); }

    bool IsRouteShown() const { return _roadNavigationPresenter->Active(); } // else its view keeps an old path

    void GetNavigationTargetPoints(std::vector<Vector3>& buffer) const; // those that the route may lead to, or else the arrow's

    void GetNavigationTargetPoints(NavigationType type, std::vector<Vector3>& buffer) const {
        _points.GetNavigationTargetPoints(buffer, &_assets.GetVisualData(type));
    }

    const MinimapPathView& PathView() const { return *_minimapPathView; }

private:
    static constexpr float SwitchTime = 0.5f; // s

    Vector3 FindRouteGoal() const;

    const NavigationAssets& _assets;
    Ref<Character> _player;
    MinimapPointsSystem _points;
    Ref<MinimapPathView> _minimapPathView;
    Own<RoadNavigationPresenter> _roadNavigationPresenter;
    Own<NavigationArrowPresenter> _arrowPresenter;
    std::vector<Ref<Object>> _activeRoots; // the targets whose points fade in and out with the route
    Vector3 _center; // where the route ends
    float _delayTimer = 0; // s for which the route's visibility has differed from the wanted one
    bool _isPathActivationAllowed = false, _changed = false;
    bool _isNear = true; // with nothing in between: the route stays on up to the gate or corner
};

} // namespace Vantor
