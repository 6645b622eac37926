#pragma once

#include "core/Core.h"
#include "core/utility/LayerMasks.h"
#include "platform/physics/Physics.h"

#include <optional>
#include <span>

namespace Vantor {

// Where a called car may stand, nearest first: x to the player's right, z ahead.
inline constexpr Vector3 SpawnPossiblePositions[] = {{1.5f, 0, 0}, {-1.5f, 0, 0}, {1.5f, 0, 2}, {1.5f, 0, -2}, {-1.5f, 0, 2},
    {-1.5f, 0, -2}, {0, 0, 2.5f}, {0, 0, -2.5f}, {3, 0, 0}, {-3, 0, 0}, {3, 0, 2}, {3, 0, -2}, {-3, 0, 2}, {-3, 0, -2}, {0, 0, 5},
    {0, 0, -5}, {3, 0, 5}, {3, 0, -5}, {-3, 0, 5}, {-3, 0, -5}};

inline constexpr LayerMask AvoidedByCar =
    LayerMasks::Walls | LayerMasks::Characters | LayerMasks::Props | LayerMasks::Cars | LayerMasks::Farmable;

// Looks for a spot around a center where a box can be lowered from the sky without touching anything, on this side of all walls.
struct SpawnPositionRayCastSeeker {
    Vector3 Center;
    Quaternion Heading; // of the box, and of the offsets
    std::span<const Vector3> PossibleOffsets;
    LayerMask AvoidPhysicLayers = 0;
};

// Takes a frame for each blocked spot. With all of them blocked it gives the first offset, along the world's axes;
// none if that lies behind a wall or in something that can't be pushed away, or reaches over water.
RoutineOf<std::optional<Vector3>> SeekBoxPosition(SpawnPositionRayCastSeeker seeker, Vector3 halfSize);

// The same at once, and none with all of them blocked.
std::optional<Vector3> FindFreeBoxPosition(const SpawnPositionRayCastSeeker& seeker, Vector3 halfSize);

} // namespace Vantor
