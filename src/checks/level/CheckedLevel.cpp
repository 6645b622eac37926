/*
 * Answers questions about a level as it is written in its scene files, for checks that then report
 * through Need. The constructor gathers the district rectangles, the solid boxes with their bounds
 * and the default respawn point once, and the searches read these. The navigation mesh is baked
 * when Mesh is first called and then kept, so later changes to the scene are not seen. There must
 * be at least one part, as the first gives the level's index and the file for problems without an
 * object.
 */
#include "checks/level/CheckedLevel.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/Layers.h"
#include "platform/data/Facts.h"
#include "platform/data/Files.h"
#include "platform/navigation/NavMesh.h"
#include "platform/navigation/NavSurface.h"
#include "platform/physics/Collider.h"
#include "platform/view/Renderers.h"
#include "player/respawn/PlayerRespawnPoint.h"
#include "world/districts/DistrictView.h"
#include "world/levels/AppScenes.h"
#include "world/levels/TestLevel.h"
#include "world/streaming/LevelNavMeshSurface.h"

#include <algorithm>
#include <cmath>
#include <filesystem>

namespace Vantor {

static constexpr float OnTheMesh = 0.5f; // metres that a place may lie off the navigation mesh

std::string SceneNameOf(const BuiltScene& part) { return std::filesystem::path(part.File).stem(); }

// Reads each object's own switch up to the root, so one switched-off parent is enough for false.
bool IsActiveAsWritten(const Object& object) {
    for (const Object* at = &object; at; at = at->Parent())
        if (!at->IsActiveSelf()) return false;
    return true;
}

std::string ContentIdOf(const Component& component) {
    // The keys are tried in this order; a fact that is not a string is passed over, and without a
    // match the id is empty.
    for (std::string_view key : {"id", "Id", "districtId", "roomId", "businessIdValue"}) {
        std::optional<Fact> fact = FactOf(component, key);
        if (const auto* id = fact ? std::get_if<std::string>(&*fact) : nullptr) return *id;
    }
    return {};
}

std::string PathOf(const Object& object) { return object.Parent() ? PathOf(*object.Parent()) + "/" + object.Name() : object.Name(); }

// Needs a collider with a local box. Clamping in the box's own space handles turned boxes, and
// measuring in world space allows for scale: with a half size of 1 and a scale of 2, a local x of
// 3 is 4 m away. A point inside gives 0.
float DistanceToBox(const Collider& box, Vector3 point) {
    auto [center, half] = *box.LocalBox();
    Vector3 local = box.GetObject().PointToLocal(point) - center;
    Vector3 nearest{std::clamp(local.x, -half.x, half.x), std::clamp(local.y, -half.y, half.y), std::clamp(local.z, -half.z, half.z)};
    return Distance(box.GetObject().PointToWorld(nearest + center), point);
}

CheckedLevel::CheckedLevel(std::vector<const BuiltScene*> parts, Problems& problems) : _parts(std::move(parts)), _problems(problems) {
    for (const DistrictView* view : All<DistrictView>())
        for (const AreaChecker* area : view->Areas()) _districts.push_back(ToXZ(area->GetBounds()));
    for (const Collider* collider : All<Collider>()) {
        constexpr uint32_t blocking = MaskOf(Layer::Default, Layer::Walls, Layer::Props);
        const Object& object = collider->GetObject();
        // DistanceToBox needs a local box, so other shapes are left out. Both lists grow together,
        // because FindSolidNear pairs them by index.
        if (!collider->LocalBox() || collider->IsTrigger() || !(blocking & 1u << object.Layer()) || !IsActiveAsWritten(object)) continue;
        _solids.push_back(collider);
        _solidBounds.push_back(collider->WorldBounds());
    }
    for (const PlayerRespawnPoint* point : All<PlayerRespawnPoint>())
        if (point->CreateSpecification().IsDefault) _start = point->GetObject().Position();
}

// Defined here, where NavMesh is a complete type, as deleting the mesh needs one.
CheckedLevel::~CheckedLevel() = default;

int CheckedLevel::Index() const { return AppScenes::FindLevelIndex(SceneNameOf(*_parts.front())); }

bool CheckedLevel::IsStoryCity() const { return !_districts.empty() && Index() != TestLevelIndex; }

std::vector<Component*> CheckedLevel::AllWithTemplates() const {
    std::vector<Component*> components = All<Component>();
    for (const Object* top : Content::All<Object>()) top->FindAllDown(components, Inactive::Include);
    return components;
}

// Climbs to the object that is a root of a part. The thing must lie at or below such a root, since
// the last search is dereferenced without a test.
const BuiltScene& CheckedLevel::PartOf(const Object& thing) const {
    if (thing.Parent() && std::ranges::none_of(_parts, [&](const BuiltScene* part) { return Contains(part->Roots, &thing); }))
        return PartOf(*thing.Parent());
    return **std::ranges::find_if(_parts, [&](const BuiltScene* part) { return Contains(part->Roots, &thing); });
}

void CheckedLevel::Need(bool holds, const Component& thing, std::string_view text) const {
    if (holds) return;
    const BuiltScene& part = PartOf(thing.GetObject());
    _problems.AddAt(part.File, part.SourceOf(thing.GetObject()).Line, text);
}

void CheckedLevel::Need(bool holds, std::string_view text) const {
    if (!holds) _problems.AddAt(_parts.front()->File, 1, text);
}

// Counts rectangles, so a place where two of the same district overlap gives 2.
int CheckedLevel::CountDistrictsAt(Vector3 place) const {
    return int(std::ranges::count_if(_districts, [&](const Rect& district) { return district.Contains(ToXZ(place)); }));
}

const Collider* CheckedLevel::FindSolidNear(Vector3 place, float distance, const Object* except) const {
    // Measuring from half a metre up lets low things pass: with a distance of 0.3, a kerb 0.1 high
    // is 0.4 below and does not count.
    Vector3 knees = place + WorldUp * 0.5f;
    for (size_t i = 0; i < _solids.size(); ++i) {
        const auto& [center, half] = _solidBounds[i];
        if (std::abs(knees.x - center.x) > half.x + distance || std::abs(knees.z - center.z) > half.z + distance) continue;
        // Solids on or below the exception are skipped; null excepts nothing. The result is the
        // first solid near enough, not the nearest.
        const Object* above = &_solids[i]->GetObject();
        while (above && above != except) above = above->Parent();
        if (!above && DistanceToBox(*_solids[i], knees) < distance) return _solids[i];
    }
    return nullptr;
}

bool CheckedLevel::HasRoomToGetOut(const Pose& car) const {
    constexpr float walk = 7, bodyRadius = 0.3f; // metres
    // The step equals the radius, so neighbouring circles overlap and leave no gap on the car's
    // right side.
    for (float right = 0; right <= walk; right += bodyRadius)
        if (FindSolidNear(car.Position + car.Rotation * Vector3(right, 0, 0), bodyRadius)) return false;
    return true;
}

NavMesh& CheckedLevel::Mesh() const {
    if (_mesh) return *_mesh;
    std::vector<Collider*> colliders = All<Collider>();
    std::vector<NavArea*> areas = All<NavArea>();
    auto isOff = [](const Component* part) { return !IsActiveAsWritten(part->GetObject()); };
    std::erase_if(colliders, isOff);
    std::erase_if(areas, isOff);
    _mesh = std::make_unique<NavMesh>(LevelNavMeshSurface::Bake(std::move(colliders), areas));
    _mesh->Renew(SIZE_MAX); // makes the polygons of all tiles
    return *_mesh;
}

std::vector<const MeshRenderer*> CheckedLevel::Roads() const {
    std::vector<const MeshRenderer*> roads;
    for (const NavArea* area : All<NavArea>())
        if (const auto* drawn = area->GetObject().Find<MeshRenderer>(); drawn && area->Area == std::to_underlying(NavMeshArea::Roads))
            roads.push_back(drawn);
    return roads;
}

bool CheckedLevel::IsOn(NavMeshArea area, Vector3 place) const {
    return Mesh().Near(place, OnTheMesh, OnTheMesh, FilterOf(NavMeshAreaMasks::Of(area))).has_value();
}

std::vector<Vector3> CheckedLevel::FindWay(Vector3 from, Vector3 to, uint32_t areas) const {
    constexpr size_t mostCorners = 256;
    std::vector<Vector3> corners;
    bool isComplete = Mesh().FindPath(from, to, {.Areas = areas}, corners, mostCorners) == PathStatus::Complete;
    // The status is tested first, because the corners may be empty without a path. A path that
    // ends more than 0.5 m from the goal in plan counts as none, which an empty list tells the
    // caller.
    if (!isComplete || Distance(ToXZ(corners.back()), ToXZ(to)) > OnTheMesh) corners.clear();
    return corners;
}

// Without a default respawn point the way starts at the world's origin.
std::vector<Vector3> CheckedLevel::FindWayFromStart(Vector3 to) const { return FindWay(_start.value_or(Vector3()), to); }

} // namespace Vantor
