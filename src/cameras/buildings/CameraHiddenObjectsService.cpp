/*
 * Registers the hideable things of each scene with their meshes and one box around them, then
 * searches them by geometry instead of by physics. A search tests the large box first and the
 * single meshes only if that is met. Mesh tests run in the mesh's local space, so a rotated wall
 * is measured by its own tight box.
 */
#include "cameras/buildings/CameraHiddenObjectsService.h"

#include "platform/math/Bounds.h"
#include "world/buildings/DoorEntrance.h"

namespace Vantor {

// Clips the segment against the box axis by axis, keeping the part from enter to leave as shares
// of its length. The margin widens the box, which stands in for a thick line.
static bool SegmentMeetsBox(Vector3 from, Vector3 to, const Box& box, Vector3 margin) {
    Vector3 start = from - box.Center, way = to - from, reach = box.HalfSize + margin;
    float enter = 0, leave = 1;
    for (float Vector3::* axis : {&Vector3::x, &Vector3::z, &Vector3::y}) {
        float begin = start.*axis, step = way.*axis, half = reach.*axis;
        if (std::min(begin, begin + step) > half || std::max(begin, begin + step) < -half) return false;
        // A segment parallel to this axis was already found to be within the box's range, and
        // dividing by its zero step must be avoided.
        if (step == 0) continue;
        // With begin -4, step 8 and half 2, the segment is inside from 0.25 to 0.75 of its length.
        float first = (-half - begin) / step, second = (half - begin) / step;
        enter = std::max(enter, std::min(first, second));
        leave = std::min(leave, std::max(first, second));
    }
    return enter <= leave;
}

static bool SegmentMeetsMesh(Vector3 from, Vector3 to, float radius, const MeshRenderer& mesh) {
    const Object& object = mesh.GetObject();
    // The radius is in world units, so it is divided by the scale: 1 m at scale 2 becomes 0.5
    // locally.
    Vector3 scale = object.LossyScale(), margin(radius / std::abs(scale.x), radius / std::abs(scale.y), radius / std::abs(scale.z));
    return SegmentMeetsBox(object.PointToLocal(from), object.PointToLocal(to), mesh.LocalBounds(), margin);
}

void CameraHiddenObjectsService::OnStart() {
    for (const Scene& scene : Scenes::Open()) AddScene(scene);
}

void CameraHiddenObjectsService::AddScene(Scene scene) {
    constexpr float doorSwing = 2.2f; // m that an open door may stand out
    std::vector<Vector3> corners;
    for (IHiddenObject* thing : scene.Components<IHiddenObject>(Inactive::Include)) {
        // A scene may be added again after OnStart has registered it; things already known are
        // skipped.
        if (!_known.insert(thing->Identity()).second) continue;
        Entry& entry = _entries.emplace_back(Box(), thing);
        thing->GetObject().FindAllDown(entry.Meshes, Inactive::Include);
        corners.clear();
        for (const Ref<MeshRenderer>& mesh : entry.Meshes) {
            Box box = mesh->WorldBounds();
            // Two opposite corners are enough to enclose a box that is aligned with the world
            // axes.
            corners.insert(corners.end(), {box.Center - box.HalfSize, box.Center + box.HalfSize});
        }
        entry.Bounds = BoxAround(corners);
        // A door swings sideways, so the height stays unchanged. Without this, an open door could
        // leave the box and be missed by the first test.
        if (thing->GetObject().FindDown<DoorEntrance>(Inactive::Include)) entry.Bounds.HalfSize += Vector3(doorSwing, 0, doorSwing);
    }
}

void CameraHiddenObjectsService::FindAlong(
    Vector3 from, Vector3 to, float radius, LayerMask layers, std::vector<Ref<IHiddenObject>>& into) const {
    auto isMet = [&](const Ref<MeshRenderer>& mesh) {
        // Shifting the mask moves the bit of the mesh's layer to the lowest place: mask 8 and
        // layer 3 give 1.
        return mesh && mesh->IsActiveInTree() && (layers >> mesh->GetObject().Layer() & 1) && SegmentMeetsMesh(from, to, radius, *mesh);
    };
    for (const Entry& entry : _entries)
        if (SegmentMeetsBox(from, to, entry.Bounds, Vector3(radius)) && entry.Thing && !Contains(into, entry.Thing) &&
            std::ranges::any_of(entry.Meshes, isMet))
            into.push_back(entry.Thing);
}

} // namespace Vantor
