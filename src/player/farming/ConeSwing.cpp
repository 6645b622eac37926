/*
 * Spreads the hits of a swing over time by testing, frame by frame, which targets lie in the slice
 * the angle has just crossed. A flag per target keeps it from being reported twice.
 */
#include "player/farming/ConeSwing.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"
#include "core/utility/NumberExt.h"
#include "platform/time/Clock.h"

namespace Vantor {

bool ConeSwing::IsInSegment(Vector2 deltaPos, Vector2 forward, float angleStart, float angleEnd) {
    float size = Angle(ToXZ(deltaPos, 0), ToXZ(forward, 0));
    // The angle between two vectors has no sign; the cross product gives it, positive to the left.
    // So 30 degrees to the right becomes 330.
    float angle = To360(Cross(forward, deltaPos) >= 0 ? size : -size);
    float start = To360(angleStart), end = To360(angleEnd);
    // A start above the end means the segment crosses 0: from -30 to 30 becomes 330 to 30, which
    // takes in 350 and 10 but not 100.
    return start > end ? (angle > start && angle < 360) || angle < end : angle > start && angle < end;
}

Routine ConeSwing::Strike(Ref<Character> player, Context context) {
    std::vector<bool> isHit(context.Targets.size());
    auto hitThose = [&](auto isDue) {
        for (size_t i = 0; i < isHit.size(); ++i) {
            if (isHit[i] || !isDue(context.Targets[i])) continue;
            isHit[i] = true;
            if (context.OnHit) context.OnHit(static_cast<int>(i));
        }
    };
    Vector2 forward = ToXZ(player->GetObject().Forward());
    auto hitBetween = [&](float from, float to) {
        hitThose([&](const Ref<Object>& target) {
            return target && IsInSegment(ToXZ(target->Position() - player->Position()), forward, from, to);
        });
    };
    auto angleAt = [&](float time) {
        return context.HitAngleStart + Clamp01(time / context.HitTime) * ShorterTurn(context.HitAngleStart, context.HitAngleEnd);
    };

    hitBetween(-180, context.HitAngleStart);
    for (float elapsed = 0; elapsed < context.HitTime; co_await NextFrame()) {
        float from = angleAt(elapsed);
        elapsed += Clock::Delta();
        hitBetween(from, angleAt(elapsed));
        if (context.ShouldBreak && context.ShouldBreak()) break;
    }
    // Picks up what the sweep left: targets exactly on a slice's edge, those outside the cone, and
    // all remaining ones after a break or with a HitTime of 0. Destroyed targets are reported too,
    // so OnHit must check.
    hitThose([](const Ref<Object>&) { return true; });
}

} // namespace Vantor
