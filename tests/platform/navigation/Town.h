/*
 * Gives the navigation tests a small world to build: Pave and Build collect ground and solids in a
 * shared source, Open bakes them into a level, and Close and Walker put obstacles and agents into
 * it. Run then moves time on, and Path leaves its corners where a test can read them. The source
 * and the corners are static and outlive a test, so Open empties the source after baking.
 */
#pragma once

#include "platform/navigation/Baking.h"
#include "platform/navigation/Kinds.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/NavObstacle.h"
#include "platform/navigation/NavSurface.h"
#include "platform/navigation/Navigation.h"
#include "platform/physics/Kinds.h"
#include "platform/frame/Frame.h"
#include "platform/time/Clock.h"

#include <gtest/gtest.h>

#include <cmath>
#include <functional>
#include <memory>
#include <vector>

namespace Vantor::Platform {

// These are places in the list given to NameAreas, so both must change together; the masks have
// one bit for each area.
inline constexpr uint8_t Walkable = 0, Roads = 3, Sidewalks = 4;
inline constexpr uint32_t OnRoads = 1u << Roads, OffRoads = ~OnRoads;

// Ground to walk on, put together from rectangles. Each frame is one physics step.
class Town : public testing::Test {
protected:
    void SetUp() override {
        // SetUp runs before each test, but the kinds are added once in the whole process.
        [[maybe_unused]] static const bool isAdded = (AddPhysicsKinds(), AddNavigationKinds(), true);
        Clock::UseFixedDelta(0.02f);
        Navigation::NameAreas({"Walkable", "NotWalkable", "Jump", "Roads", "Sidewalks"});
    }

    using Height = std::function<float(float x, float z)>;

    static void Pave(float fromX, float fromZ, float toX, float toZ, uint8_t area = Walkable, const Height& height = {}, float step = 2) {
        auto corner = [&](float x, float z) { return Vector3(x, height ? height(x, z) : 0, z); };
        // Flat ground needs one cell, so the longer side becomes the step: 110 m by 60 m gives a
        // single rectangle of two triangles. With a height the ground is cut into cells, and the
        // last ones are clipped at the far edges.
        if (!height) step = std::max(toX - fromX, toZ - fromZ);
        for (float x = fromX; x < toX; x += step) {
            for (float z = fromZ; z < toZ; z += step) {
                float nextX = std::min(x + step, toX), nextZ = std::min(z + step, toZ);
                // Both triangles turn the same way round and share the cell's diagonal.
                source.Ground.push_back({corner(x, z), corner(x, nextZ), corner(nextX, nextZ), area});
                source.Ground.push_back({corner(x, z), corner(nextX, nextZ), corner(nextX, z), area});
            }
        }
    }

    static void Build(Vector3 center, Vector3 size) { source.Solids.push_back({{center}, size / 2}); }

    static Object& Open() {
        Object& level = Object::Create("level");
        level.Add<NavSurface>().SetMesh(std::make_shared<BakedMesh>(BakeMesh(source)));
        source = {};
        return level;
    }

    static NavObstacle& Close(Vector3 center, Vector3 size, float yaw = 0) {
        Object& object = Object::Create("obstacle", Pose{center, AngleAxis(yaw, WorldUp)});
        // The obstacle is added before it gets its size, so run a frame before asking for paths.
        auto& obstacle = object.Add<NavObstacle>();
        obstacle.Size = size;
        return obstacle;
    }

    static PathStatus Path(Vector3 from, Vector3 to, const NavFilter& filter = {}) {
        return Navigation::FindPath(from, to, filter, corners);
    }

    static NavAgent& Walker(Vector3 at) {
        Object& object = Object::Create("walker", Pose{at});
        return object.Add<NavAgent>();
    }

    static void Run(int steps, const std::function<void()>& each = {}) {
        for (int i = 0; i < steps; ++i) {
            // The callback comes before the frame, so what it sets already counts in that frame.
            if (each) each();
            App::RunFrame();
        }
    }

    static inline NavSource source;
    static inline std::vector<Vector3> corners;
};

} // namespace Vantor::Platform
