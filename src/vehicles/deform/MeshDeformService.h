#pragma once

#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "platform/view/Mesh.h"

#include <memory>
#include <vector>

namespace Vantor {

struct MeshDeformServiceConfig {
    // How a mesh looks when it is crushed all over.
    struct MeshToDeform {
        std::shared_ptr<Mesh> Initial;
        Vector3 Squeeze{1}; // its size then, as a share of the intact size
        float Wrinkle = 0; // metres by which the sheet metal buckles
        float MaxEdge = 0.5f; // metres: faces are cut this fine, so that they can bend
    };

    std::vector<MeshToDeform> Meshes;
};

// Vertices that lie close together, so that a dent only visits those near it.
struct DeformChunk {
    std::vector<int> VertexIndexes;
    Box ChunkBounds;
};

// What one car's dents need.
struct Dents {
    std::shared_ptr<Mesh> DentedMesh;
    std::vector<float> Shares; // how far each vertex has moved towards the crushed twin
};

// A mesh made ready for denting. All cars of a model share it.
struct DeformableMesh {
    std::shared_ptr<Mesh> Intact; // cut into small triangles
    std::vector<Vector3> TargetVertices; // its crushed twin
    std::vector<DeformChunk> Chunks;
    std::vector<Dents> Spares; // without a dent

    Dents Take();
    void GiveBack(Dents dents);
};

std::vector<DeformChunk> ChunkSetUp(const Mesh& mesh, int maxVertsPerChunk);

// Makes the crushed twin of each deformable mesh, on first use.
class MeshDeformService final : public Owner, public IService {
public:
    // Throws OutOfRange if the mesh is not in the config.
    DeformableMesh& GetDeformable(const Mesh& initialMesh, int maxVertsPerChunk);

private:
    OrderedMap<const Mesh*, DeformableMesh> _meshes;
};

} // namespace Vantor
