#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"
#include "platform/physics/Physics.h"
#include "platform/view/Mesh.h"

#include <memory>
#include <vector>

namespace Vantor {

// Builds flat meshes on the ground: rings and discs. Angles run from forward to the right unless noted.
struct MeshUtility {
    // These overwrite the mesh. The projected ring follows the ground below its inner edge; `position` is its center in the world.
    static void FillSimpleRingMesh(float innerRadius, float outerRadius, int sides, Mesh& mesh);
    static void FillProjectedMeshRing(float innerRadius, float outerRadius, int sides, float rayCastDistance, float yOffset,
        LayerMask layerMask, Vector3 position, Mesh& mesh);
    // Not used in this city.
    static std::shared_ptr<Mesh> GetProjectedRing(
        float innerRadius, float outerRadius, int sides, float rayCastDistance, float yOffset, LayerMask layerMask, Vector3 position);

    // The height of the ground below `point`, relative to `rayCastPosition`. Without ground, the point's own height.
    static float GetYPosition(Vector3 point, Vector3 rayCastPosition, float rayCastDistance, LayerMask layerMask);
    static Vector3 GetProjectedVector(Vector3 position); // the ground below; without ground, 100 m below; not used in this city

    using Indices = std::vector<int>;
    static void AddQuad(std::vector<Vector3>& vertices, Indices& indices, Vector3 a, Vector3 b, Vector3 c, Vector3 d);
    // Not used in this city.
    static void AddQuadXZ(std::vector<Vector3>& vertices, Indices& indices, Vector2 a, Vector2 b, Vector2 c, Vector2 d);

    // Angles run from the right backwards.
    static std::shared_ptr<Mesh> GetRingMesh(float innerRadius, float outerRadius, int sides); // not used in this city
    // Not used in this city.
    static std::shared_ptr<Mesh> GetSmartRingMesh(Vector3 center, float innerRadius, float outerRadius, int sides); // follows the ground
    static std::shared_ptr<Mesh> GetCircleMesh(float radius, int corners); // not used in this city
};

} // namespace Vantor
