#pragma once

#include "platform/view/Mesh.h"
#include "platform/view/drawing/Graphics.h"

#include <array>
#include <memory>
#include <vector>

namespace Vantor::Platform {

// The per-instance data of a mesh.
struct Instance {
    std::array<std::array<float, 4>, 3> Place{}; // rows: from the shape to the world
    std::array<float, 4> Tint{}, Values{}, More{}; // their meaning depends on the Look
};

struct MeshVertex {
    Vector3 Place, Offset, Normal, Outward;
    uint32_t Paint = ~0u; // packed; white
    Vector2 Uv;
    float Number = 0; // the mesh's index, where several share a buffer

    static std::vector<MeshVertex> Of(const Mesh& mesh);
    static void Describe(); // declares the attributes to the bound vertex array and buffer
};

// A mesh on the graphics card.
class MeshBuffer {
public:
    explicit MeshBuffer(const std::shared_ptr<Mesh>& mesh) : _mesh(mesh) {}

    MeshBuffer(const MeshBuffer&) = delete;
    ~MeshBuffer();

    std::shared_ptr<Mesh> Source() const { return _mesh.lock(); }

    bool IsBroken(); // if so, a stand-in is drawn instead

    // The instances are read from the bound buffer, starting at firstByte.
    void Draw(int part, size_t firstByte, int instances); // part -1: all

private:
    void Send(const Mesh& mesh); // uploads the mesh, or a stand-in if it is broken
    void SendData(const Mesh& mesh);

    std::weak_ptr<Mesh> _mesh;
    uint32_t _version = 0;
    bool _isBroken = false;
    GLuint _array = 0, _vertices = 0, _corners = 0;
    std::vector<int> _ends; // where each part ends, in indexes
};

} // namespace Vantor::Platform
