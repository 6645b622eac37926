#pragma once

#include "core/Core.h"
#include "platform/ui/Rectangle.h"

#include <functional>
#include <vector>

namespace Vantor {

class GameplayCameraWrapper;

struct CircleAnimationConfig { // seconds
    float ScatterDuration = 0, BackFlightDuration = 0, ForwardFlightDuration = 0;
    float FlightInterval = 0; // from one start to the next

    static constexpr CircleAnimationConfig CreateDefault() { return {1.2f, 0.2f, 0.7f, 0.08f}; }
};

// Animations of coins, crowns and tokens that burst out and fly to their counter, one after another. Each routine ends when the last
// arrives.
struct UIAnimations {
    using Points = std::vector<Ref<Rectangle>>;
    using FlyCall = Function<void(int index)>; // may be null

    // Not used in this city.
    static Routine CircleAnim2d(Points points, Vector3 destination, CircleAnimationConfig config, FlyCall flyOut, FlyCall flyIn);

    // These fly in curves from a point in the canvases' world. Arrived items are destroyed; the form with midPos deactivates them instead.
    static Routine CircleAnim3d(
        Points points, Vector3 startPos, Vector3 destination, FlyCall flyOut, FlyCall flyIn, float scatterMagnitude);
    static Routine CircleAnim3d(
        Points points, Vector3 startPos, Vector3 midPos, Vector3 destination, FlyCall flyOut, FlyCall flyIn, float scatterMagnitude);

    static Routine ChestTokenAnim3d(Points points, Vector3 destination, FlyCall flyOut, FlyCall flyIn); // not used in this city
    static Routine RotateAnim(Points points); // each flips once; not used in this city
};

struct WorldToastUtility {
    // The position in toastParent at which a world point is seen, clamped to its edges.
    static Vector3 CalculateToastPosition(const GameplayCameraWrapper& gameplayCamera, const Rectangle& toastParent, Vector3 worldPoint);
};

} // namespace Vantor
