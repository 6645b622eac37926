#pragma once

#include "navigation/routes/MinimapPathView.h"

namespace Vantor {

class Character;

// Switches a layer's minimap route on and off, and builds it anew as the player moves.
class RoadNavigationPresenter final : public Owner {
public:
    RoadNavigationPresenter(MinimapPathView& minimapPathView, Character& player) : _minimapPathView(minimapPathView), _player(player) {}

    bool Active() const { return _isActive; }

    void SetTarget(Vector3 target) { _target = target; } // the next build leads there

    void AnimateActivation(bool isActive, float duration);
    void Update();

private:
    Routine RefreshPath();

    Ref<MinimapPathView> _minimapPathView;
    Ref<Character> _player;
    Vector3 _target, _prevPlayerPosition;
    bool _isActive = false;
};

} // namespace Vantor
