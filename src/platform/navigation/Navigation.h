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
    const NavObstacle* Ignore = nullptr; // a path may begin or end inside it: the car somebody steps out of
};

enum class PathStatus : uint8_t { Invalid, Partial, Complete };

struct NavStop {
    Vector3 Point;
    float Distance = 0; // from the start, seen from above
    uint32_t Areas = 0; // what lies behind the border; 0: nothing to walk on
};

// Questions about the ground that people walk on: that of the level in play. Each answer counts the obstacles in.
struct Navigation {
    static void NameAreas(std::vector<std::string_view> names); // what content files call them, by number; said once, before they are read

    // By the straight distance. What is right above or below keeps its x and z to the last bit. The reach may be infinite.
    static std::optional<Vector3> Nearest(Vector3 point, float reach, const NavFilter& filter = {});

    // Start, turns and end, the first `most` of them. Partial: as near to the end as there is a way. Invalid: an end lies on none of the
    // areas.
    static PathStatus FindPath(Vector3 from, Vector3 to, const NavFilter& filter, std::vector<Vector3>& corners, size_t most = 128);

    static std::optional<NavStop> WalkStraight(Vector3 from, Vector3 to, const NavFilter& filter); // none: it gets there
    static std::optional<NavStop> ClosestBoundary(Vector3 point, const NavFilter& filter); // none: the point does not lie on the areas
};

float PathLength(std::span<const Vector3> corners); // 0 without a path

} // namespace Vantor::Platform
