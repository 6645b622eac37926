/*
 * Tests spots for a box with a water check at its corners, a ray from the center and a sweep
 * downwards, all joined in IsFree. SeekBoxPosition spreads the spots over frames and has a
 * fallback. FindFreeBoxPosition tries them all within one call.
 */
#include "transport/spawning/SpawnPositionRayCastSeeker.h"

#include "core/utility/GameplayUtility.h"
#include "core/utility/LayerMasks.h"

namespace Vantor {

// With all four corners, or the car would slide off a quay.
static bool IsAshore(Vector3 spot, Quaternion heading, Vector3 halfSize) {
    for (float x : {-halfSize.x, halfSize.x})
        for (float z : {-halfSize.z, halfSize.z})
            if (IsAtWater(spot + heading * Vector3(x, 0, z))) return false;
    return true;
}

static bool IsFree(const SpawnPositionRayCastSeeker& seeker, Vector3 offset, LayerMask layers, Vector3 halfSize) {
    constexpr float height = 25, waist = 0.6f; // m
    constexpr LayerMask walls = LayerMasks::Walls | MaskOf(Layer::Fences), fixed = walls | MaskOf(Layer::Default);
    // The box starts 25 m above the center's height and travels 50 m, so it ends 25 m below.
    // Walls, fences and the default layer block it even when layers is 0.
    Pose above{seeker.Center + offset + WorldUp * height, seeker.Heading};
    return IsAshore(seeker.Center + offset, seeker.Heading, halfSize) &&
           !Physics::CastRay({seeker.Center + WorldUp * waist, offset}, offset.Length(), walls, Triggers::Skip) &&
           !Physics::Sweep(Shape::Box(halfSize), above, -WorldUp, 2 * height, layers | fixed, Triggers::Skip);
}

// The seeker is copied because the routine may outlive a caller's temporary. Its span is not a
// copy of the offsets: they must stay alive until the end, and there must be at least one.
RoutineOf<std::optional<Vector3>> SeekBoxPosition(SpawnPositionRayCastSeeker seeker, Vector3 halfSize) {
    for (Vector3 offset : seeker.PossibleOffsets) {
        Vector3 turned = seeker.Heading * offset;
        if (IsFree(seeker, turned, seeker.AvoidPhysicLayers, halfSize)) co_return seeker.Center + turned;
        co_await NextFrame();
    }
    // Props, people and cars give way to a car that is put among them. Walls, containers and stalls do not.
    Vector3 first = seeker.PossibleOffsets.front();
    co_return IsFree(seeker, first, 0, halfSize) ? std::optional(seeker.Center + first) : std::nullopt;
}

std::optional<Vector3> FindFreeBoxPosition(const SpawnPositionRayCastSeeker& seeker, Vector3 halfSize) {
    for (Vector3 offset : seeker.PossibleOffsets) {
        Vector3 turned = seeker.Heading * offset;
        if (IsFree(seeker, turned, seeker.AvoidPhysicLayers, halfSize)) return seeker.Center + turned;
    }
    return std::nullopt;
}

} // namespace Vantor
