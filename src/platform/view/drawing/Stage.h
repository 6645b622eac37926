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

// One draw call: all instances of one mesh with the same look.
struct Batch {
    std::shared_ptr<MeshBuffer> Buffer;
    const Mesh* Shape = nullptr; // only to be compared: it may be gone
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

// The stage's data for an enabled renderer.
struct DrawnMesh {
    struct Pass {
        int Batch, FarBatch, CoarseBatch, ShadowBatch = -1;
        Instance Thing;
    };

    MeshRenderer* Renderer;
    size_t Number; // its index in Stage::Things
    int TouchedAt = -1; // its index among those that Stage::Things will update
    bool HasNewLook = true, IsPlaced = false;
    uint32_t Versions = 0; // the sum of the versions of its materials and overrides
    std::vector<Pass> Passes;
};

// Keeps all enabled meshes in one dense list, which cameras cull.
class Stage {
public:
    static std::unique_ptr<DrawnMesh> Enter(MeshRenderer& renderer);
    static void Leave(std::unique_ptr<DrawnMesh> leaving);
    static void Touch(DrawnMesh& drawn); // call it when the renderer has moved or changed its look

    static DrawnMesh* Find(const MeshRenderer& renderer); // updates it first; null if the renderer is disabled

    struct Thing {
        Vector3 Middle;
        float Radius;
        uint32_t Layer; // its layer's bit; 0 on a canvas
        float Top; // metres above the ground
        bool Moves; // unlike scenery
        DrawnMesh* Drawn;
    };

    static std::span<const Thing> Things(); // updates them first
    static std::vector<Batch>& Batches();
    static int TakeBatch(const std::shared_ptr<Mesh>& mesh, int part, Look look, Stratum when); // finds or creates the batch
    static void Refresh(DrawnMesh& drawn); // for visible meshes: picks up changes to their materials
};

} // namespace Vantor::Platform
