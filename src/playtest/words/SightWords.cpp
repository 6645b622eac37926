/*
 * Adds two commands that move the player through the city and test what can be seen there. One
 * looks from the camera to the player's chest for meshes in between, triangle by triangle; the
 * other compares the bounds of colliders with those of drawn meshes at the height of a bumper.
 * Both teleport, wait for the scene to settle, and gather all faults before they throw, so one run
 * reports the whole city.
 */
#include "app/dungeon/DungeonService.h"
#include "cameras/buildings/CameraHiddenObject.h"
#include "cameras/rig/CameraMover.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/Fading.h"
#include "core/utility/LayerMasks.h"
#include "core/utility/TransformExtensions.h"
#include "platform/navigation/Navigation.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Scenes.h"
#include "platform/view/Mesh.h"
#include "platform/view/Renderers.h"
#include "player/hub/PlayerService.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "playtest/words/Words.h"
#include "units/character/Player.h"
#include "world/rendering/MainCameraService.h"

#include <cstdio>
#include <set>

namespace Vantor {

// The ends must lie on different sides of the triangle's plane, and the line must pass all three
// edges on the same side, whichever way the triangle winds. For a (0,0,0), b (1,0,0), c (0,1,0), a
// segment from (0.2,0.2,1) to (0.2,0.2,-1) has its ends on both sides and gets false for each
// edge, so it crosses.
static bool SegmentCrossesTriangle(Vector3 from, Vector3 to, Vector3 a, Vector3 b, Vector3 c) {
    auto isAbove = [](Vector3 p, Vector3 q, Vector3 r, Vector3 point) { return Dot(Cross(q - p, r - p), point - p) > 0; };
    bool side = isAbove(from, to, a, b);
    return isAbove(a, b, c, from) != isAbove(a, b, c, to) && isAbove(from, to, b, c) == side && isAbove(from, to, c, a) == side;
}

static bool SegmentCrossesTriangles(Vector3 from, Vector3 to, const MeshRenderer& renderer) {
    const Mesh& mesh = *renderer.GetMesh();
    auto corner = [&](int index) {
        auto i = static_cast<size_t>(index);
        Vector3 offset = mesh.Offsets.empty() ? Vector3() : mesh.Offsets[i];
        return renderer.GetObject().PointToWorld(mesh.Vertices[i] * renderer.Size() + offset + renderer.Center());
    };
    // Each three indices make a triangle; an incomplete rest is left out.
    for (const std::vector<int>& part : mesh.Parts)
        for (size_t i = 0; i + 2 < part.size(); i += 3)
            if (SegmentCrossesTriangle(from, to, corner(part[i]), corner(part[i + 1]), corner(part[i + 2]))) return true;
    return false;
}

// Tests the triangles of all static meshes, whether or not they can turn see-through. Things as narrow as a pole or a rung do not count.
static const Object* FindWhatHides(const Character& character) {
    constexpr float solid = 0.5f, narrow = 0.5f; // visibility; metres
    Vector3 eye = Services::Get<MainCameraService>().CameraTransform().Position(), chest = character.HitRoot().Position();
    // Four lines end 0.25 m left, right, above and below the chest, and one object must block them
    // all. A pole 0.3 m wide close to the player stops the upper and lower lines but not those at
    // the sides.
    Vector3 aside = Normalize(Cross(chest - eye, WorldUp)) * (narrow / 2), above = WorldUp * (narrow / 2);
    for (const auto* renderer : Scenes::FindAll<MeshRenderer>(Inactive::Skip)) {
        const Object& object = renderer->GetObject();
        Box bounds = renderer->WorldBounds();
        // A cheap test before the triangles: with the eye 10 m from the chest and a half diagonal
        // of 2 m, a mesh centred more than 12 m from the chest can't reach the line.
        if (Distance(bounds.Center, chest) > bounds.HalfSize.Length() + Distance(eye, chest) || !renderer->GetMesh()) continue;
        if (Visibility(object) < solid || object.FindUp<Body>(Inactive::Include)) continue;
        auto covers = [&](Vector3 shift) { return SegmentCrossesTriangles(eye, chest + shift, *renderer); };
        if (covers(-aside) && covers(aside) && covers(-above) && covers(above)) return &object;
    }
    return nullptr;
}

static constexpr Vector3 Sides[] = {{1, 0, 0}, {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}};

// "behind houses" puts the player behind each side of every house and wall, and checks that nothing opaque hides the player.
static Routine StandBehindHouses(std::string) {
    constexpr float lowest = 2.5f; // metres
    std::vector<Pose> places;
    for (const auto* thing : Scenes::FindAll<IHiddenObject>(Inactive::Include)) {
        const auto* first = thing->GetObject().FindDown<MeshRenderer>(Inactive::Include);
        Box box = first ? first->WorldBounds() : Box();
        // Skips what is both low and thin, such as a fence 2 m high and 0.4 m thick. A block just
        // as low but 6 by 8 m stays, as its smaller half size is 3.
        if (box.Center.y + box.HalfSize.y < lowest && std::min(box.HalfSize.x, box.HalfSize.z) < lowest) continue;
        if (thing->GetObject().Layer() != std::to_underlying(Layer::Walls)) continue;
        for (Vector3 side : Sides) {
            for (float away : {0.8f, 3.0f}) {
                // With a half size of 4 along x, the places on that side lie 4.8 and 7 m from the
                // centre.
                Vector3 place = Flat(box.Center + side * (box.HalfSize + Vector3(away)));
                // A place without walkable ground within 0.2 m is dropped, as where a neighbouring
                // house stands. The player looks away from the house.
                if (Navigation::Nearest(place, 0.2f)) places.push_back({place, LookRotation(side)});
            }
        }
    }
    Services::Get<DungeonService>().SetCooldown(); // shuts the vault, which would swallow the player
    std::string faults;
    for (const Pose& place : places) {
        // Must be measured before the teleport, which would make the distance nearly zero.
        bool isFar = Distance(ThePlayer().Position(), place.Position) > 30; // other parts of the city may have to wake up
        Services::Get<PlayerService>().Teleport(place.Position, place.Rotation);
        Services::Get<CameraMover>().ForcePlayerCameraOrientation(place);
        co_await Seconds(isFar ? 1 : 0.25f);
        if (const Object* cover = FindWhatHides(ThePlayer()))
            faults += Format("\n  {0} at {1}", GetPath(*cover), PlaceText(place.Position));
    }
    // Printed before any throw; a count of 0 means that nothing was tested.
    std::printf("stood behind houses at %zu places\n", places.size());
    if (!faults.empty()) throw InvalidData("these hide the player:" + faults);
}

static constexpr float Bumper = 0.5f; // metres above the ground

static bool StopsCars(const Collider& solid) {
    // Cars touch the ground all the time, so it doesn't count as stopping them.
    constexpr LayerMask stopping = LayersMeet[std::to_underlying(Layer::Cars)] & ~LayerMasks::Ground;
    if (!solid.IsEnabled() || solid.IsTrigger() || !(stopping >> solid.GetObject().Layer() & 1) || solid.AttachedBody()) return false;
    Box box = solid.WorldBounds();
    // The box must span the bumper's height: one from 0.4 to 1.6 m does, one from 1 to 3 m
    // doesn't.
    return std::abs(box.Center.y - Bumper) <= box.HalfSize.y;
}

// The mesh's bounds may miss the place by up to 0.45 m sideways, but must reach into the heights
// between 0.3 and 1 m. A kerb 0.2 m high doesn't make a solid visible.
static bool CanBeSeenAt(const Box& mesh, Vector3 place) {
    constexpr float near = 0.45f, lowest = 0.3f, highest = 1; // metres
    Vector3 off = place - mesh.Center;
    return std::abs(off.x) < mesh.HalfSize.x + near && std::abs(off.z) < mesh.HalfSize.z + near &&
           mesh.Center.y - mesh.HalfSize.y < highest && mesh.Center.y + mesh.HalfSize.y > lowest;
}

// The middle must lie at height 0, as the distance is taken from flattened centres.
static void AddUnseenSolids(Vector3 middle, float reach, std::set<std::string>& faults) {
    std::vector<Box> seen;
    // A renderer without materials doesn't count as something to see.
    for (const auto* renderer : Scenes::FindAll<MeshRenderer>(Inactive::Skip))
        if (!renderer->Materials().empty()) seen.push_back(renderer->WorldBounds());
    for (const auto* solid : Scenes::FindAll<Collider>(Inactive::Skip)) {
        Box box = solid->WorldBounds();
        if (!StopsCars(*solid) || Distance(Flat(box.Center), middle) > reach) continue;
        for (Vector3 side : Sides) {
            // The middle of each side at bumper height stands for the whole side.
            Vector3 place = Flat(box.Center + side * box.HalfSize) + WorldUp * Bumper;
            if (std::ranges::none_of(seen, [&](const Box& mesh) { return CanBeSeenAt(mesh, place); }))
                faults.insert(Format("\n  {0} at {1}", GetPath(solid->GetObject()), PlaceText(place)));
        }
    }
}

// "unseen solids" goes round the city, and checks that whatever stops a car can be seen where the car would hit it.
static Routine FindUnseenSolids(std::string) {
    // The step is also the reach around each stop. No point between four stops is more than about
    // 21 m from the nearest, so the circles leave no gaps; where they overlap, the set drops
    // repeated faults.
    constexpr float step = 30, edge = 105; // metres; what is farther away may be switched off
    std::set<std::string> faults;
    // Eight stops along x and seven along z make 56, with a second of waiting at each.
    for (float x = -edge; x <= edge; x += step) {
        for (float z = -75; z <= edge; z += step) {
            Services::Get<PlayerService>().Teleport({x, 0, z}, {});
            co_await Seconds(1);
            AddUnseenSolids({x, 0, z}, step, faults);
        }
    }
    std::string all;
    for (const std::string& fault : faults) all += fault;
    if (!all.empty()) throw InvalidData("these stop a car unseen:" + all);
}

void AddSightWords() {
    // Only the first word selects the command; both routines ignore the rest, such as "houses".
    ScriptRunner::AddCommand("behind", StandBehindHouses);
    ScriptRunner::AddCommand("unseen", FindUnseenSolids);
}

} // namespace Vantor
