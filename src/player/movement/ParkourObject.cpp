#include "player/movement/ParkourObject.h"

namespace Vantor {

float Ladder::InverseLerp(float y) const { return ShareBetween(_bottomPoint->Position().y, _topPoint->Position().y, y); }

} // namespace Vantor
