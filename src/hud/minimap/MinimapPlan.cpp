/*
 * Turns the placed objects of a level into a flat colored mesh for the minimap. ReadLevelPlan
 * gathers the ground by material, the roads by navigation area and the houses by wall colliders,
 * and returns them in this order, which decides what covers what. CreateMinimapPlan joins the
 * footprints in the same order and puts the result on the minimap's layer.
 */
#include "hud/minimap/MinimapPlan.h"

#include "core/utility/Layers.h"
#include "core/utility/NavMeshAreas.h"
#include "hud/minimap/MinimapConfig.h"
#include "platform/content/Content.h"
#include "platform/navigation/NavObstacle.h"
#include "platform/navigation/NavSurface.h"
#include "platform/physics/Collider.h"
#include "platform/view/Renderers.h"
#include "platform/view/Shapes.h"
#include "world/streaming/SceneRootsProvider.h"

#include <algorithm>

namespace Vantor {

// Takes the object's scaled box and keeps only its yaw, so a tilted object is drawn as if it stood
// level. A wall 0.3 m thick and 5 m long becomes a quad of 0.9 by 5 m.
static MeshPiece Footprint(const Object& object, const Box& local, Color color) {
    constexpr float thinnest = 0.9f; // m: a wall must cover a few pixels
    Vector3 size = local.HalfSize * object.LossyScale() * 2;
    return {"Quad", {std::max(size.x, thinnest), 1, std::max(size.z, thinnest)}, Flat(object.PointToWorld(local.Center)),
        {0, Yaw(object.Forward()), 0}, color};
}

std::vector<LevelPlanPiece> ReadLevelPlan() {
    constexpr float lowestWall = 2, shortestWall = 2.5f; // m; smaller walls are left off the map
    const auto& config = Content::Only<MinimapConfig>();
    std::vector<LevelPlanPiece> pieces, roads;
    for (const MeshRenderer* ground : FindAllPlaced<MeshRenderer>()) {
        const Object& object = ground->GetObject();
        const auto* area = object.Find<NavArea>();
        // Only the first material counts. Ground without materials can still be a road, but gets
        // no other color.
        const Material* material = ground->Materials().empty() ? nullptr : ground->Materials().front().get();
        // The area is tested before the material, so a road stays a road even if its material has
        // a ground color.
        if (area && area->Area == std::to_underlying(NavMeshArea::Roads))
            roads.push_back({"road", Footprint(object, ground->LocalBounds(), config.RoadColor)});
        else if (const Color* color = material ? config.GroundColors.Find(material->Name) : nullptr)
            pieces.push_back({material->Name, Footprint(object, ground->LocalBounds(), *color)});
    }
    // The largest ground comes first, so a lawn of 10 by 10 m lies over a field of 100 by 100 m
    // and does not vanish under it. Pieces of equal area keep the order in which they were found.
    std::ranges::stable_sort(
        pieces, std::greater(), [](const LevelPlanPiece& piece) { return piece.Footprint.Size.x * piece.Footprint.Size.z; });
    // Roads join only after the sort. Sorted along with the rest, a large road could end up under
    // a smaller patch of ground.
    pieces.insert(pieces.end(), roads.begin(), roads.end());
    for (const Collider* wall : FindAllPlaced<Collider>()) {
        const Object& object = wall->GetObject();
        std::optional<Box> box = wall->LocalBox();
        if (!box || object.Layer() != std::to_underlying(Layer::Walls) || !wall->IsEnabled()) continue;
        if (object.Find<NavObstacle>()) continue; // a gate: the plan is read only once, and gates open
        Vector3 size = box->HalfSize * object.LossyScale() * 2;
        // A wall 3 m high and 0.2 by 4 m wide passes, as its longer side counts; one 1.5 m high is
        // left out whatever its length.
        if (size.y >= lowestWall && std::max(size.x, size.z) >= shortestWall)
            pieces.push_back({"house", Footprint(object, *box, config.HouseColor)});
    }
    return pieces;
}

Object& CreateMinimapPlan() {
    std::vector<MeshPiece> pieces;
    for (const LevelPlanPiece& piece : ReadLevelPlan()) pieces.push_back(piece.Footprint);
    Object& plan = Object::Create("MinimapPlan");
    plan.SetLayer(std::to_underlying(Layer::Minimap));
    auto& renderer = plan.Add<MeshRenderer>();
    // A level without any pieces still gets its plan object, just with no mesh set.
    if (!pieces.empty()) renderer.SetMesh(JoinPieces("minimap_plan", pieces));
    renderer.SetMaterials({Content::Only<MinimapConfig>().PlanMaterial});
    return plan;
}

} // namespace Vantor
