#pragma once

#include <cstdint>
#include <utility>

namespace Vantor {

// The kinds of ground in the navigation mesh. Baked meshes store the numbers.
enum class NavMeshArea : uint8_t { Walkable = 0, NotWalkable = 1, Jump = 2, Roads = 3, Sidewalks = 4 };

struct NavMeshAreaMasks {
    static constexpr uint32_t Of(NavMeshArea area) { return 1u << std::to_underlying(area); }

    static constexpr uint32_t Walkable = 1u << std::to_underlying(NavMeshArea::Walkable),
                              Roads = 1u << std::to_underlying(NavMeshArea::Roads);
};

enum class NavMeshAgentType : uint8_t { Humanoid = 0, Transport = 1 }; // not used in this city

// Not used in this city.
struct NavMeshAgentTypeIds {
    static constexpr int GetId(NavMeshAgentType type) { return std::to_underlying(type); }
};

} // namespace Vantor
