#pragma once

#include "core/services/ServicesInitter.h"
#include "platform/physics/Collider.h"

#include <optional>
#include <span>
#include <vector>

namespace Vantor {

// The ray and shape casts of gameplay code. Each level has one; calling it without a level is an error. Only what must also work without a
// level's services, such as vehicles on the proving ground, casts with Physics itself.
class DDraw final : public SceneServiceOf<DDraw> {
public:
    static std::optional<Hit> Raycast(
        Vector3 origin, Vector3 direction, float maxDistance, LayerMask layerMask, Triggers triggers = Triggers::Hit);
    static std::optional<Hit> SphereCast(Vector3 origin, float radius, Vector3 direction, float maxDistance, LayerMask layersMask);
    // Not used in this city.
    static std::optional<Hit> BoxCast(
        Vector3 center, Vector3 halfExtents, Vector3 direction, Quaternion orientation, float maxDistance, LayerMask layersMask);

    // In any order.
    static std::vector<Hit> RaycastAll(Vector3 origin, Vector3 direction, float maxDistance, LayerMask layerMask); // not used in this city
    static std::span<Hit> RaycastAllNonAlloc(
        Vector3 origin, Vector3 direction, std::span<Hit> buffer, float maxDistance, LayerMask layerMask);

    // Returns whether anything overlaps, also when the buffer is too small for all colliders.
    static bool OverlapCapsuleNonAlloc(
        Vector3 point1, Vector3 point2, float radius, std::span<Ref<Collider>> colliders, LayerMask layersMask);

    // Not used in this city.
    static Vector3 CastCenterOnCollision(Vector3 origin, Vector3 direction, float hitInfoDistance) { // of the cast shape
        return origin + Normalize(direction) * hitInfoDistance;
    }

    // Not used in this city.
    static Vector3 RotatePointAroundPivot(Vector3 point, Vector3 pivot, Quaternion rotation) { return pivot + rotation * (point - pivot); }

    static void Describe(Describer<DDraw>&) {}
};

} // namespace Vantor
