#pragma once

#include "platform/view/Renderers.h"
#include "platform/view/drawing/MeshBuffer.h"
#include "platform/view/drawing/Shaders.h"

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace Vantor::Platform {

// When a batch is drawn, in this order.
enum class Stratum : uint8_t {
    Shadow, // only into the shadow map
    Solid,
    Behind, // silhouettes of what stands behind walls
    SeeThrough
};

// One draw call: everything of one shape that looks alike.
struct Batch {
    std::shared_ptr<MeshBuffer> Buffer;
    int Part = -1;
    Look Drawn = Look::Plain;
    Stratum When = Stratum::Solid;
    int Users = 0;

    struct Sight {
        float Distance;
        const Instance* Thing;
    };

    std::vector<Sight> Seen; // in this frame
};

// What the stage keeps for a renderer that is on.
struct DrawnMesh {
    struct Pass {
        int Batch, FarBatch, ShadowBatch = -1;
        const Platform::Material* Material;
        Instance Thing;
    };

    MeshRenderer* Renderer;
    size_t Number; // in the list that is searched
    bool IsTouched = false, HasNewLook = true;
    uint32_t Versions = 0; // of its materials and overrides, added up
    std::vector<Pass> Passes;
};

// All meshes that are on, in one dense list that cameras search.
class Stage {
public:
    static std::unique_ptr<DrawnMesh> Enter(MeshRenderer& renderer);
    static void Leave(std::unique_ptr<DrawnMesh> leaving);
    static void Touch(DrawnMesh& drawn); // it moved, or looks different

    static DrawnMesh* Find(const MeshRenderer& renderer); // up to date; none: it is off

    struct Thing {
        Vector3 Middle;
        float Radius;
        uint32_t Layer; // its bit; none: on a canvas
        float Top; // metres above the ground
        DrawnMesh* Drawn;
    };

    static std::span<const Thing> Things(); // up to date
    static std::vector<Batch>& Batches();
    static int TakeBatch(const std::shared_ptr<Mesh>& mesh, int part, Look look, Stratum when); // the one that draws such, or a new one
    static void Refresh(DrawnMesh& drawn); // for those that are seen: takes over what was written to their materials
};

} // namespace Vantor::Platform
