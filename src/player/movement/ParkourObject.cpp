#include "player/movement/ParkourObject.h"

#include "core/geometry/VectorExtensions.h"

#include <cmath>

namespace Vantor {

float Ladder::InverseLerp(float y) const { return ShareBetween(_bottomPoint->Position().y, _topPoint->Position().y, y); }

float Ladder::Aside(Vector3 point) const { return Dot(point - GetObject().Position(), GetObject().Right()); }

bool Ladder::IsReached(Vector3 feet) const {
    constexpr float gap = 0.6f; // m to each side
    return _isBottomEnter || std::abs(Aside(feet)) < gap;
}

std::optional<Vector3> Ladder::FindWayDown(Vector3 feet, Vector3 goal) {
    constexpr float largestRoof = 15, step = 0.7f, beyond = 1.5f; // m
    std::optional<Vector3> nearest;
    float away = largestRoof;
    for (const Ladder* ladder : Active()) {
        float roof = ladder->_topPoint->Position().y, above = feet.y - ladder->_bottomPoint->Position().y;
        Vector3 foot = ladder->GetObject().Position(), way = Flat(foot - feet), forward = ladder->GetForward();
        bool isOnRoof = std::abs(feet.y - roof) < step && Dot(way, forward) < 0, isOnLadder = above > 0.1f && way.Length() < step;
        if (ladder->IsBottomEnter() || !(isOnRoof || isOnLadder) || goal.y > roof - step || way.Length() >= away) continue;
        nearest = foot - forward * beyond;
        away = way.Length();
    }
    return nearest;
}

} // namespace Vantor
