#pragma once

#include "platform/math/Math.h"
#include "platform/scene/Object.h"

#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Vantor::Platform {

class NavObstacle : public Component {
public: // its enabled flag is its switch
    enum class Cuts : uint8_t { Always, WhenStill, Never } Mode = Cuts::Always;
    Vector3 Center, Size{1};
    bool Round = false;
};

struct NavFilter {
    uint32_t Areas = ~0u;
    const NavObstacle* Ignore = nullptr;
    std::array<float, 16> ExtraCost{};
}; // cost of an area = 1 + extra
enum class PathStatus : uint8_t { Invalid, Partial, Complete };

struct NavStop {
    Vector3 Point;
    float Distance = 0;
    uint32_t Areas = 0;
}; // Areas: what was refused there; 0 = end of the mesh

struct NavSettings {
    float Cell = 0.25f, CellHeight = 0.05f, Tile = 12, Radius = 0.3f, Height = 1.8f, Climb = 0.35f, Slope = 50;
};

struct NavTriangle {
    Vector3 A, B, C;
    uint8_t Area = 0;
};

struct NavSolid {
    Pose Center;
    Vector3 HalfSize;
}; // nothing to walk on inside

struct NavSource {
    std::vector<NavTriangle> Ground;
    std::vector<NavSolid> Solids;
    NavSettings Settings;
};

struct Navigation {
    static std::optional<Vector3> Nearest(Vector3 point, float reach, const NavFilter& filter = {}); // reach may be infinite
    static PathStatus FindPath(Vector3 from, Vector3 to, const NavFilter& filter, std::vector<Vector3>& corners, size_t most = 128);
    static std::optional<NavStop> WalkStraight(Vector3 from, Vector3 to, const NavFilter& filter); // none: reached the end point
    static std::optional<NavStop> ClosestBoundary(Vector3 point, const NavFilter& filter);
    static std::vector<std::byte> Build(const NavSource& source); // by the content tool, and in tests
    static void Add(Object& level, std::span<const std::byte> mesh);
    static void Remove(Object& level);
};

float PathLength(std::span<const Vector3> corners); // 0 without a path

class NavArea : public Component {
public:
    uint8_t Index = 0;
}; // on a ground piece and what lies below it

class NavSurface : public Component {
public:
    std::string Data;
}; // one a level: names its mesh

class NavAgent : public Component {
public: // while enabled it moves its object
    float Speed = 3.5f, Acceleration = 8;
    uint32_t Areas = ~0u;
    int Type = 0;
    bool TurnsBody = true, Stopped = false;
    void SetDestination(Vector3 point);
    void SetPath(std::span<const Vector3> corners);
    Vector3 Velocity() const;
    Vector3 DesiredVelocity() const;
    float RemainingDistance() const;
};

} // namespace Vantor::Platform
