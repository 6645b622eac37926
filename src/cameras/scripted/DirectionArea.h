#pragma once

#include "world/buildings/AreaChecker.h"

namespace Vantor {

// Sets the camera's direction during a fight. It belongs to a battle area, which switches it on and off.
class DirectionArea final : public Component {
public:
    bool Active = false;

    bool Contains(Vector3 point) const { return _areaChecker->Contains(point); }

    Vector2 GetDirectionXZ() const; // the camera's direction
    Vector2 GetWorldSize() const;

    static void Describe(Describer<DirectionArea>& type) { type.Fields<&DirectionArea::_areaChecker, &DirectionArea::_angleOffsetY>(); }

private:
    Ref<AreaChecker> _areaChecker;
    float _angleOffsetY = 0; // degrees from the checker's forward axis, counter-clockwise
};

} // namespace Vantor
