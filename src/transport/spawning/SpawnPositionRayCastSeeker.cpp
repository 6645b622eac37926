#include "transport/spawning/SpawnPositionRayCastSeeker.h"

#include "core/utility/GameplayUtility.h"
#include "core/utility/LayerMasks.h"

namespace Vantor {

RoutineOf<std::optional<Vector3>> SeekBoxPosition(SpawnPositionRayCastSeeker seeker, Vector3 halfSize) {
    constexpr float height = 25, waist = 0.6f; // m
    constexpr LayerMask walls = LayerMasks::Walls | MaskOf(Layer::Fences), fixed = walls | MaskOf(Layer::Default);
    auto isAshore = [&](Vector3 spot) { // with all four corners, or the car would slide off a quay
        for (float x : {-halfSize.x, halfSize.x})
            for (float z : {-halfSize.z, halfSize.z})
                if (IsAtWater(spot + seeker.Heading * Vector3(x, 0, z))) return false;
        return true;
    };
    auto isFree = [&](Vector3 offset, LayerMask layers) {
        Pose above{seeker.Center + offset + WorldUp * height, seeker.Heading};
        return isAshore(seeker.Center + offset) &&
               !Physics::CastRay({seeker.Center + WorldUp * waist, offset}, offset.Length(), walls, Triggers::Skip) &&
               !Physics::Sweep(Shape::Box(halfSize), above, -WorldUp, 2 * height, layers | fixed, Triggers::Skip);
    };
    for (Vector3 offset : seeker.PossibleOffsets) {
        Vector3 turned = seeker.Heading * offset;
        if (isFree(turned, seeker.AvoidPhysicLayers)) co_return seeker.Center + turned;
        co_await NextFrame();
    }
    // Props, people and cars give way to a car that is put among them. Walls, containers and stalls do not.
    Vector3 first = seeker.PossibleOffsets.front();
    co_return isFree(first, 0) ? std::optional(seeker.Center + first) : std::nullopt;
}

} // namespace Vantor
