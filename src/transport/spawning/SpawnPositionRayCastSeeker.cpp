#include "transport/spawning/SpawnPositionRayCastSeeker.h"

namespace Vantor {

RoutineOf<Vector3> SeekBoxPosition(SpawnPositionRayCastSeeker seeker, Vector3 halfSize) {
    constexpr float height = 25; // m
    for (Vector3 offset : seeker.PossibleOffsets) {
        Vector3 spot = seeker.Center + seeker.Heading * offset;
        if (!Physics::Sweep(Shape::Box(halfSize), {spot + WorldUp * height, seeker.Heading}, -WorldUp, 2 * height, seeker.AvoidPhysicLayers,
                Triggers::Skip))
            co_return spot;
        co_await NextFrame();
    }
    co_return seeker.Center + seeker.PossibleOffsets.front();
}

} // namespace Vantor
