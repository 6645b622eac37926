/*
 * Passes ray, sweep and overlap queries on to Physics, turning loose arguments into its rays,
 * shapes and poses. The class holds no state of its own; results go to the caller, either by value
 * or in a buffer the caller provides.
 */
#include "core/geometry/DDraw.h"

namespace Vantor {

std::optional<Hit> DDraw::Raycast(Vector3 origin, Vector3 direction, float maxDistance, LayerMask layerMask, Triggers triggers) {
    // The result is dropped on purpose: the lookup is here only for its check that the level has
    // this service.
    Services::Get<DDraw>();
    return Physics::CastRay({origin, direction}, maxDistance, layerMask, triggers);
}

std::optional<Hit> DDraw::SphereCast(Vector3 origin, float radius, Vector3 direction, float maxDistance, LayerMask layersMask) {
    Services::Get<DDraw>();
    return Physics::Sweep(Shape::Sphere(radius), {origin}, direction, maxDistance, layersMask);
}

std::optional<Hit> DDraw::BoxCast(
    Vector3 center, Vector3 halfExtents, Vector3 direction, Quaternion orientation, float maxDistance, LayerMask layersMask) {
    return Physics::Sweep(Shape::Box(halfExtents), {center, orientation}, direction, maxDistance, layersMask);
}

std::vector<Hit> DDraw::RaycastAll(Vector3 origin, Vector3 direction, float maxDistance, LayerMask layerMask) {
    std::vector<Hit> hits(16);
    while (true) {
        size_t count = RaycastAllNonAlloc(origin, direction, hits, maxDistance, layerMask).size();
        // A full buffer cannot tell an exact fit from an overflow, so the cast is repeated with
        // twice the room. With 20 hits, the first 16 places fill up, and the second cast returns
        // 20 of 32.
        bool mayBeMore = count == hits.size();
        hits.resize(mayBeMore ? count * 2 : count);
        if (!mayBeMore) return hits;
    }
}

std::span<Hit> DDraw::RaycastAllNonAlloc(Vector3 origin, Vector3 direction, std::span<Hit> buffer, float maxDistance, LayerMask layerMask) {
    Services::Get<DDraw>();
    return Physics::CastRayAll({origin, direction}, maxDistance, layerMask, buffer);
}

bool DDraw::OverlapCapsuleNonAlloc(Vector3 point1, Vector3 point2, float radius, std::span<Ref<Collider>> colliders, LayerMask layersMask) {
    Services::Get<DDraw>();
    // The shape is described around its own middle: ends at heights 1 and 3 become -1 and 1 around
    // a center at 2.
    Vector3 center = (point1 + point2) / 2;
    Shape capsule = Shape::Capsule(point1 - center, point2 - center, radius);
    // An empty buffer has no room to report a collider, so it needs the query that gives only yes
    // or no.
    if (colliders.empty()) return Physics::Touches(capsule, {center}, layersMask);
    return !Physics::Overlap(capsule, {center}, layersMask, colliders).empty();
}

} // namespace Vantor
