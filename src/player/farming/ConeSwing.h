#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"
#include "units/character/Character.h"

#include <span>

namespace Vantor {

// Times the hits of one swing: an angle sweeps across the cone, and each target is reported once, when the sweep passes it. Angles are
// degrees from the character's forward direction, positive to the left.
struct ConeSwing {
    struct Context {
        std::span<const Ref<Object>> Targets; // must outlive the swing
        float HitTime = 0; // seconds
        float HitAngleStart = 0, HitAngleEnd = 0;
        Function<void(int targetIndex)> OnHit;
        Function<bool()> ShouldBreak; // true: all remaining targets are reported at once
    };

    static Routine Strike(Ref<Character> player, Context context);

    // Counter-clockwise from the first angle to the second, both excluded.
    static bool IsInSegment(Vector2 deltaPos, Vector2 forward, float angleStart, float angleEnd);
};

} // namespace Vantor
