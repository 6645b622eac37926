/*
 * Turns a level's colliders and area covers into the triangles and solids that the bake takes.
 * GatherGround picks the colliders and hands each to a Gatherer, which appends to the source it
 * was given. Each of its public Add methods first settles the current area, and the triangles
 * added after that carry it, so the area must be set before any side or mesh is added.
 */
#include "platform/math/Bounds.h"
#include "platform/navigation/Baking.h"
#include "platform/navigation/NavObstacle.h"
#include "platform/navigation/NavSurface.h"
#include "platform/physics/Body.h"
#include "platform/view/Mesh.h"
#include "platform/view/Renderers.h"

namespace Vantor::Platform {

namespace {

class Gatherer {
public:
    explicit Gatherer(NavSource& source) : _source(source) {}

    void AddGround(const Collider& collider) {
        const NavArea* area = collider.GetObject().FindUp<NavArea>(Inactive::Include);
        _area = area ? area->Area : 0;
        // A mesh gives triangles but no solid. A box gives both a solid and walkable upper sides,
        // and other shapes only a solid, so nobody walks on top of them.
        if (collider.GetMesh()) return AddMesh(collider);
        AddSolid(collider);
        if (collider.LocalBox()) AddUpperSides(_source.Solids.back());
    }

    void AddWall(const Collider& collider) {
        _area = NotWalkableArea;
        if (!collider.IsConvex()) return AddMesh(collider);
        AddSolid(collider);
        // A cell is free if its middle is. Walls are widened by half a cell, or thin ones would slip between cells and corners would stick
        // out.
        float half = _source.Settings.Cell / 2;
        // With cells of 0.25, a wall 0.1 thick becomes 0.35, wider than a cell. The height stays
        // as it is. back() is this wall, because AddSolid adds exactly one solid on each of its
        // branches.
        _source.Solids.back().HalfSize += Vector3(half, 0, half);
    }

    // Gives ground to an area that is drawn but has no collider. It adds no solid, so the cover
    // itself blocks nothing.
    void AddCover(const NavArea& area) {
        const Object& object = area.GetObject();
        auto* drawn = object.Find<MeshRenderer>();
        if (!drawn || object.Find<Collider>()) return;
        _area = area.Area;
        AddUpperSides(SolidOf(object, drawn->LocalBounds()));
    }

private:
    static NavSolid SolidOf(const Object& object, const Box& box) {
        return {{object.PointToWorld(box.Center), object.Rotation()}, box.HalfSize * object.LossyScale()};
    }

    void AddSolid(const Collider& collider) {
        const Object& object = collider.GetObject();
        std::optional<Box> box = collider.LocalBox();
        if (const Mesh* mesh = collider.GetMesh()) {
            box = BoxAround(mesh->Vertices);
            box->Center += collider.Center();
        }
        if (box) {
            _source.Solids.push_back(SolidOf(object, *box));
        } else {
            Box around = collider.WorldBounds();
            // World bounds are already upright, so the pose gets no rotation. The cylinder fills
            // their footprint.
            _source.Solids.push_back({{around.Center}, around.HalfSize, true});
        }
    }

    void AddUpperSides(const NavSolid& box) {
        const auto& [x, y, z] = box.HalfSize;
        const Vector3 sides[][3] = {
            {{x, 0, 0}, {0, y, 0}, {0, 0, z}}, {{0, y, 0}, {0, 0, z}, {x, 0, 0}}, {{0, 0, z}, {x, 0, 0}, {0, y, 0}}};
        for (const auto& side : sides) {
            Vector3 up = box.Center.Rotation * side[0], along = box.Center.Rotation * side[1], across = box.Center.Rotation * side[2];
            // Of two opposite sides, the one facing up is taken. An upright box yields only its
            // top, one tilted about a single horizontal axis two sides; the Baker sorts out those
            // that are too steep.
            if (up.y < 0) up = -up;
            if (up.y < 1e-4f) continue;
            Vector3 middle = box.Center.Position + up;
            Vector3 corners[] = {middle - along - across, middle + along - across, middle + along + across, middle - along + across};
            Add(corners[0], corners[1], corners[2]);
            Add(corners[0], corners[2], corners[3]);
        }
    }

    void AddMesh(const Collider& collider) {
        const Mesh& mesh = *collider.GetMesh();
        auto corner = [&](int i) { return collider.GetObject().PointToWorld(mesh.Vertices[static_cast<size_t>(i)] + collider.Center()); };
        for (const std::vector<int>& part : mesh.Parts) {
            // An incomplete triple at the end of a part is left out.
            for (size_t i = 0; i + 2 < part.size(); i += 3) Add(corner(part[i]), corner(part[i + 1]), corner(part[i + 2]));
        }
    }

    void Add(Vector3 a, Vector3 b, Vector3 c) { _source.Ground.push_back({a, b, c, _area}); }

    NavSource& _source;
    uint8_t _area = 0;
};

} // namespace

NavSource GatherGround(std::span<Collider* const> colliders, std::span<NavArea* const> areas, uint32_t groundLayers, uint32_t wallLayers) {
    // The settings keep their defaults here, so AddWall widens for a Cell of 0.25, by 0.125 on
    // each side.
    NavSource source;
    Gatherer gatherer(source);
    for (Collider* collider : colliders) {
        const Object& object = collider->GetObject();
        uint32_t layer = 1u << object.Layer();
        const Body* body = collider->AttachedBody();
        bool isPassedOver = collider->IsTrigger() || !collider->IsEnabled() || (body && !body->IsKinematic());
        if (isPassedOver || object.FindUp<NavObstacle>(Inactive::Include)) continue;
        // A collider on both sets of layers passes through both calls.
        if (layer & groundLayers) gatherer.AddGround(*collider);
        if (layer & wallLayers) gatherer.AddWall(*collider);
    }
    for (const NavArea* area : areas) gatherer.AddCover(*area);
    return source;
}

} // namespace Vantor::Platform
