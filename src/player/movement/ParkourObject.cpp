/*
 * Measures where a point lies on a ladder, in height and to the side.
 */
#include "player/movement/ParkourObject.h"

#include "core/geometry/VectorExtensions.h"

#include <cmath>

namespace Vantor {

float Ladder::InverseLerp(float y) const { return ShareBetween(_bottomPoint->Position().y, _topPoint->Position().y, y); }

float Ladder::Aside(Vector3 point) const { return Dot(point - GetObject().Position(), GetObject().Right()); }

bool Ladder::IsReached(Vector3 feet) const {
    constexpr float gap = 0.6f; // m to each side
    // Only the top end needs the feet within 0.6 m of its middle.
    return _isBottomEnter || std::abs(Aside(feet)) < gap;
}

} // namespace Vantor
