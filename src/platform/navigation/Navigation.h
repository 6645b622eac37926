#pragma once

#include "platform/math/Math.h"

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class NavObstacle;

struct NavFilter {
    uint32_t Areas = ~0u; // one bit each, 16 at most
    const NavObstacle* Ignore = nullptr; // a path may begin or end inside this obstacle, such as the car being left
};

enum class PathStatus : uint8_t { Invalid, Partial, Complete };

struct NavStop {
    Vector3 Point;
    float Distance = 0; // from the start, seen from above
    uint32_t Areas = 0; // what lies behind the border; 0: nothing to walk on
};

// Queries on the current level's navigation mesh. All of them respect obstacles.
struct Navigation {
    static void NameAreas(std::vector<std::string_view> names); // the areas' names in content files, by number; call it before loading

    // The nearest point by straight distance. A point directly above or below the mesh keeps its x and z exactly. The reach may be
    // infinite.
    static std::optional<Vector3> Nearest(Vector3 point, float reach, const NavFilter& filter = {});

    // Returns up to `most` corners, including start and end. Partial: the path ends as near to the goal as possible. Invalid: an end lies
    // outside the filter's areas.
    static PathStatus FindPath(Vector3 from, Vector3 to, const NavFilter& filter, std::vector<Vector3>& corners, size_t most = 128);

    // Looks no farther than such a path can lead, while FindPath may search the whole level.
    static bool HasPath(Vector3 from, Vector3 to, const NavFilter& filter, float shorterThan);

    static std::optional<NavStop> WalkStraight(Vector3 from, Vector3 to, const NavFilter& filter); // empty if nothing is in the way
    static std::optional<NavStop> ClosestBoundary(Vector3 point, const NavFilter& filter); // empty if the point is outside the areas
};

float PathLength(std::span<const Vector3> corners); // 0 without a path

} // namespace Vantor::Platform
