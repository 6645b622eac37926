#pragma once

#include "core/Core.h"
#include "platform/physics/Physics.h"

#include <span>

namespace Vantor {

// Where a called car may stand, nearest first: x to the player's right, z ahead.
inline constexpr Vector3 SpawnPossiblePositions[] = {{1.5f, 0, 0}, {-1.5f, 0, 0}, {1.5f, 0, 2}, {1.5f, 0, -2}, {-1.5f, 0, 2},
    {-1.5f, 0, -2}, {0, 0, 2.5f}, {0, 0, -2.5f}, {3, 0, 0}, {-3, 0, 0}, {3, 0, 2}, {3, 0, -2}, {-3, 0, 2}, {-3, 0, -2}, {0, 0, 5},
    {0, 0, -5}, {3, 0, 5}, {3, 0, -5}, {-3, 0, 5}, {-3, 0, -5}};

// Looks for a spot around a center where a box can be lowered from the sky without touching anything.
struct SpawnPositionRayCastSeeker {
    Vector3 Center;
    Quaternion Heading; // of the box, and of the offsets
    std::span<const Vector3> PossibleOffsets;
    LayerMask AvoidPhysicLayers = 0;
};

// Takes a frame for each blocked spot. With all of them blocked it gives the first offset, along the world's axes.
RoutineOf<Vector3> SeekBoxPosition(SpawnPositionRayCastSeeker seeker, Vector3 halfSize);

} // namespace Vantor
