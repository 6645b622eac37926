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

// Coins, crowns and tokens that burst out of something and fly, one after another, to where they are counted. Whoever starts one of these
// routines may wait for the last to arrive.
struct UIAnimations {
    using Points = std::vector<Ref<Rectangle>>;
    using FlyCall = std::function<void(int index)>; // may be none

    static Routine CircleAnim2d(Points points, Vector3 destination, CircleAnimationConfig config, FlyCall flyOut, FlyCall flyIn);

    // From a point of the canvases' world, in curves. Those that have arrived are destroyed; with a middle point they are switched off.
    static Routine CircleAnim3d(
        Points points, Vector3 startPos, Vector3 destination, FlyCall flyOut, FlyCall flyIn, float scatterMagnitude);
    static Routine CircleAnim3d(
        Points points, Vector3 startPos, Vector3 midPos, Vector3 destination, FlyCall flyOut, FlyCall flyIn, float scatterMagnitude);

    static Routine ChestTokenAnim3d(Points points, Vector3 destination, FlyCall flyOut, FlyCall flyIn);
    static Routine RotateAnim(Points points); // each flips once
};

struct WorldToastUtility {
    // Where, on a part of the screen, a point of the world is seen; one beside it: at the edge.
    static Vector3 CalculateToastPosition(const GameplayCameraWrapper& gameplayCamera, const Rectangle& toastParent, Vector3 worldPoint);
};

} // namespace Vantor
