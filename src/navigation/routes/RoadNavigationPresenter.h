#pragma once

#include "navigation/routes/MinimapPathView.h"

namespace Vantor {

class Character;

// Switches a layer's minimap route on and off, and builds it anew as the player moves.
class RoadNavigationPresenter final : public Owner {
public:
    RoadNavigationPresenter(MinimapPathView& minimapPathView, Character& player);

    bool Active() const { return _isActive; }

    std::vector<Vector3> ShownRoute() const; // from end to end; empty while it is off

    void SetTarget(Vector3 target);

    void AnimateActivation(bool isActive, float duration);
    void Update();

private:
    Routine RefreshPath();

    Ref<MinimapPathView> _minimapPathView;
    Ref<Character> _player;
    Vector3 _target, _prevPlayerPosition;
    bool _isActive = false, _isOutdated = false, _wasInCar = false;
    int _requests = 0, _shownRequest = 0;
};

} // namespace Vantor
