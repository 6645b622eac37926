#pragma once

#include "platform/view/Mesh.h"
#include "platform/view/drawing/Graphics.h"

#include <array>
#include <memory>
#include <vector>

namespace Vantor::Platform {

// What one of many things of the same shape brings along.
struct Instance {
    std::array<std::array<float, 4>, 3> Place{}; // rows: from the shape to the world
    std::array<float, 4> Tint{}, Values{}, More{}; // what they mean stands with the looks
};

struct MeshVertex {
    Vector3 Place, Offset, Normal, Outward;
    uint32_t Paint = ~0u; // packed; white
    Vector2 Uv;
    float Number = 0; // of the mesh, where several lie in one buffer

    static std::vector<MeshVertex> Of(const Mesh& mesh);
    static void Describe(); // to the vertex array that is bound, for the buffer that is bound
};

// A mesh on the graphics card.
class MeshBuffer {
public:
    explicit MeshBuffer(const std::shared_ptr<Mesh>& mesh) : _mesh(mesh) {}

    MeshBuffer(const MeshBuffer&) = delete;
    ~MeshBuffer();

    std::shared_ptr<Mesh> Source() const { return _mesh.lock(); }

    bool IsBroken(); // something else stands in for it

    // Instances lie one behind the other in the buffer that is bound, from this byte on.
    void Draw(int part, size_t firstByte, int instances); // part -1: all

private:
    void Send(const Mesh& mesh); // or what stands in for a broken one
    void SendData(const Mesh& mesh);

    std::weak_ptr<Mesh> _mesh;
    uint32_t _version = 0;
    bool _isBroken = false;
    GLuint _array = 0, _vertices = 0, _corners = 0;
    std::vector<int> _ends; // of the parts, in corners
};

} // namespace Vantor::Platform
