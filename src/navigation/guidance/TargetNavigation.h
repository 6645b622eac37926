#pragma once

#include "navigation/guidance/MinimapPointsSystem.h"
#include "navigation/guidance/NavigationArrowPresenter.h"
#include "navigation/guidance/NavigationLayer.h"
#include "navigation/routes/MinimapPathView.h"
#include "navigation/routes/RoadNavigationPresenter.h"

#include <vector>

namespace Vantor {

// The guidance of one layer: a minimap point for each target, one arrow, and a route to the middle of all targets.
class TargetNavigation final : public Owner {
public:
    TargetNavigation(Object& viewsParent, Character& player);

    void Update();

    void AddTarget(Object& root, NavigationType type, NavigationPointConfig pointConfig, bool isNavigationIgnored, bool showArrow);
    void AddTarget(Object& root, const NavigationVisualData& visualData, NavigationPointConfig pointConfig, bool isNavigationIgnored);
    void RemoveTarget(const Ref<Object>& root); // also stops an arrow that points at it
    void ClearAll();

    void SetArrowActive(bool isActive) { _arrowPresenter->SetActive(isActive); }

    bool IsPathActive() const { return _roadNavigationPresenter->Active(); } // the minimap shows the route

    bool IsPathActivationAllowed() const { return _isPathActivationAllowed; }

    void SetPathActivationAllowed(bool isAllowed) { _isPathActivationAllowed = isAllowed; }

    void SetPointsFocused(bool isFocused) { _points.SetFocused(isFocused); }

    void GetNavigationTargetPoints(std::vector<Vector3>& buffer) const { _points.GetNavigationTargetPoints(buffer); }

    void GetNavigationTargetPoints(NavigationType type, std::vector<Vector3>& buffer) const {
        _points.GetNavigationTargetPoints(buffer, &_assets.GetVisualData(type));
    }

    const MinimapPathView& PathView() const { return *_minimapPathView; }

private:
    static constexpr float SwitchTime = 0.5f; // s

    const NavigationAssets& _assets;
    Ref<Character> _player;
    MinimapPointsSystem _points;
    Ref<MinimapPathView> _minimapPathView;
    Own<RoadNavigationPresenter> _roadNavigationPresenter;
    Own<NavigationArrowPresenter> _arrowPresenter;
    std::vector<Ref<Object>> _activeRoots; // the targets whose points fade in and out with the route
    Vector3 _center; // of the targets when one was last added or removed; the route leads there
    float _delayTimer = 0; // s for which the route's visibility has differed from the wanted one
    bool _isPathActivationAllowed = false, _changed = false;
};

} // namespace Vantor
