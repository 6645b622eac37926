/*
 * Turns the checker's transform into plan values for DirectionAreaService; the size drops its
 * signs, since a turned checker can give negative ones.
 */
#include "cameras/scripted/DirectionArea.h"

#include "core/geometry/VectorExtensions.h"

namespace Vantor {

Vector2 DirectionArea::GetDirectionXZ() const { return Rotate(ToXZ(_areaChecker->GetObject().Forward()), _angleOffsetY); }

Vector2 DirectionArea::GetWorldSize() const {
    Vector3 size = _areaChecker->TransformPoint(Vector3(1)) - _areaChecker->GetObject().Position();
    return {std::abs(size.x), std::abs(size.z)};
}

} // namespace Vantor
