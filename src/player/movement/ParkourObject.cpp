#include "player/movement/ParkourObject.h"

namespace Vantor {

float Ladder::InverseLerp(float y) const {
    float bottom = _bottomPoint->Position().y, height = _topPoint->Position().y - bottom;
    return height == 0 ? 0 : Clamp01((y - bottom) / height);
}

} // namespace Vantor
