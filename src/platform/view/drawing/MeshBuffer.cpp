/*
 * Keeps a copy of a mesh in a vertex array with a vertex and an index buffer, and draws it
 * instanced. Draw and IsBroken compare the mesh's version with the last one sent and call Send if
 * it differs, so an edited mesh is uploaded when next used. Send checks the mesh and hands it, or
 * a box in its place, to SendData, which records in _ends where each part stops. The caller must
 * have a current context and, for Draw, the instance buffer bound to GL_ARRAY_BUFFER.
 */
#include "platform/view/drawing/MeshBuffer.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/view/Shapes.h"

#include <algorithm>
#include <map>
#include <tuple>

namespace Vantor::Platform {

namespace {

// The direction in which each vertex moves for an outline. Vertices at the same position share it, so that no edge breaks open.
std::vector<Vector3> OutwardOf(const Mesh& mesh) {
    // The key is the exact sum of vertex and offset, so two vertices count as one corner only if
    // their coordinates are equal. Offsets, if there are any, must reach as far as the normals.
    auto placeOf = [&](size_t i) {
        Vector3 place = mesh.Vertices[i], offset = mesh.Offsets.empty() ? Vector3() : mesh.Offsets[i];
        return std::tuple(place.x + offset.x, place.y + offset.y, place.z + offset.z);
    };
    std::map<std::tuple<float, float, float>, std::vector<Vector3>> faces;
    for (size_t i = 0; i < mesh.Normals.size(); ++i) {
        std::vector<Vector3>& normals = faces[placeOf(i)];
        // Normals within about 8 degrees count as one, so a face made of several triangles doesn't
        // pull the direction towards itself.
        if (std::ranges::none_of(normals, [&](Vector3 normal) { return Dot(normal, mesh.Normals[i]) > 0.99f; }))
            normals.push_back(mesh.Normals[i]);
    }
    std::vector<Vector3> outward(mesh.Normals.size());
    for (size_t i = 0; i < outward.size(); ++i) {
        const std::vector<Vector3>& normals = faces[placeOf(i)];
        Vector3 sum;
        for (Vector3 normal : normals) sum += normal;
        sum = Normalize(sum);
        // Dividing by the mean reach along the normals keeps the outline equally wide at corners.
        // The three normals of a cube's corner give a reach of 0.577 and thus the direction (1, 1,
        // 1), one unit out from each face. The lower limit of 0.4 stops sharp spikes at 2.5 units.
        float reach = 0;
        for (Vector3 normal : normals) reach += Dot(normal, sum) / float(normals.size());
        outward[i] = sum / std::max(reach, 0.4f);
    }
    return outward;
}

// Empty if the mesh can be drawn.
std::string FindFault(const Mesh& mesh) {
    // OutwardOf looks up a vertex for each normal, so surplus normals would read past the end.
    if (mesh.Normals.size() > mesh.Vertices.size()) return "more normals than vertices";
    for (const std::vector<int>& part : mesh.Parts)
        for (int corner : part)
            if (corner < 0 || corner >= int(mesh.Vertices.size())) return Format("vertex {0} of {1}", corner, mesh.Vertices.size());
    return {};
}

// Locations 6 to 11 hold the six vec4 of an Instance, as ShaderPlacing declares them.
constexpr GLuint FirstOfInstance = 6, NumbersOfInstance = 6;

} // namespace

std::vector<MeshVertex> MeshVertex::Of(const Mesh& mesh) {
    std::vector<MeshVertex> vertices(mesh.Vertices.size());
    std::vector<Vector3> outward = OutwardOf(mesh);
    for (size_t i = 0; i < vertices.size(); ++i) {
        MeshVertex& vertex = vertices[i];
        vertex.Place = mesh.Vertices[i];
        // Lists may be shorter than the vertices; what is missing keeps the defaults of
        // MeshVertex, such as white paint.
        if (i < mesh.Offsets.size()) vertex.Offset = mesh.Offsets[i];
        if (i < mesh.Normals.size()) vertex.Normal = mesh.Normals[i], vertex.Outward = outward[i];
        if (i < mesh.Uv[0].size()) vertex.Uv = mesh.Uv[0][i];
        if (i < mesh.Colors.size()) vertex.Paint = mesh.Colors[i];
    }
    return vertices;
}

void MeshVertex::Describe() {
    DescribeField<MeshVertex>(0, 3, GL_FLOAT, offsetof(MeshVertex, Place));
    DescribeField<MeshVertex>(1, 3, GL_FLOAT, offsetof(MeshVertex, Offset));
    DescribeField<MeshVertex>(2, 3, GL_FLOAT, offsetof(MeshVertex, Normal));
    DescribeField<MeshVertex>(3, 3, GL_FLOAT, offsetof(MeshVertex, Outward));
    DescribeField<MeshVertex>(4, 4, GL_UNSIGNED_BYTE, offsetof(MeshVertex, Paint));
    DescribeField<MeshVertex>(5, 2, GL_FLOAT, offsetof(MeshVertex, Uv));
    DescribeField<MeshVertex>(6, 1, GL_FLOAT, offsetof(MeshVertex, Number));
}

MeshBuffer::~MeshBuffer() {
    // SendData creates all three objects together, so a zero array means that there is nothing to
    // delete.
    if (!_array) return;
    glDeleteVertexArrays(1, &_array);
    glDeleteBuffers(1, &_vertices);
    glDeleteBuffers(1, &_corners);
}

void MeshBuffer::Send(const Mesh& mesh) {
    std::string fault = FindFault(mesh);
    _isBroken = !fault.empty();
    if (_isBroken) {
        LogError(Format("The mesh {0} is broken: {1}", mesh.Name, fault));
        SendData(*JoinPieces(mesh.Name, {{.Size = mesh.Bounds.HalfSize * 2, .At = mesh.Bounds.Center, .Tint = StandIn}}));
        // Draw looks up parts by the mesh's own numbers, so each needs an end. Ends of {36} for
        // three parts become {36, 36, 36}: part 0 draws the box, the others draw nothing.
        _ends.resize(mesh.Parts.size(), _ends.back());
    } else {
        SendData(mesh);
    }
    // A broken mesh is noted as sent too, so its fault is logged once per version and not at each
    // draw.
    _version = mesh.Version();
}

bool MeshBuffer::IsBroken() {
    if (std::shared_ptr<Mesh> mesh = _mesh.lock(); mesh && mesh->Version() != _version) Send(*mesh);
    return _isBroken;
}

void MeshBuffer::SendData(const Mesh& mesh) {
    std::vector<MeshVertex> vertices = MeshVertex::Of(mesh);
    std::vector<int> corners;
    _ends.clear();
    // The parts lie one after the other in a single index buffer: parts of 6 and 12 indexes give
    // the ends 6 and 18.
    for (const std::vector<int>& part : mesh.Parts) {
        corners.insert(corners.end(), part.begin(), part.end());
        _ends.push_back(int(corners.size()));
    }

    if (!_array) {
        glGenVertexArrays(1, &_array);
        glGenBuffers(1, &_vertices);
        glGenBuffers(1, &_corners);
    }
    // Draw's caller has bound the instances here, and the attribute pointers set later read from
    // that binding, so it is restored at the end.
    GLint instances = 0;
    glGetIntegerv(GL_ARRAY_BUFFER_BINDING, &instances);
    glBindVertexArray(_array);
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(MeshVertex)), vertices.data(), GL_DYNAMIC_DRAW);
    // The vertex array remembers this binding, so the array must be bound first.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _corners);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof(int)), corners.data(), GL_DYNAMIC_DRAW);
    MeshVertex::Describe();
    for (GLuint i = 0; i < NumbersOfInstance; ++i) {
        glEnableVertexAttribArray(FirstOfInstance + i);
        glVertexAttribDivisor(FirstOfInstance + i, 1);
    }
    glBindBuffer(GL_ARRAY_BUFFER, GLuint(instances));
}

void MeshBuffer::Draw(int part, size_t firstByte, int instances) {
    std::shared_ptr<Mesh> mesh = _mesh.lock();
    if (!mesh || mesh->Vertices.empty()) return;
    if (mesh->Version() != _version) Send(*mesh);
    glBindVertexArray(_array);
    // The pointers are set anew for each call because firstByte moves. Tint, the fourth vec4,
    // starts at firstByte + 48.
    for (GLuint i = 0; i < NumbersOfInstance; ++i)
        glVertexAttribPointer(
            FirstOfInstance + i, 4, GL_FLOAT, GL_FALSE, sizeof(Instance), reinterpret_cast<void*>(firstByte + i * 4 * sizeof(float)));
    // With the ends {6, 18}, part 1 covers indexes 6 to 18, and part -1 covers 0 to 18.
    int first = part > 0 ? _ends[part - 1] : 0, end = part < 0 ? _ends.back() : _ends[part];
    ++Graphics::Calls;
    Graphics::Triangles += (end - first) / 3 * instances;
    glDrawElementsInstanced(GL_TRIANGLES, end - first, GL_UNSIGNED_INT, reinterpret_cast<void*>(size_t(first) * sizeof(int)), instances);
}

} // namespace Vantor::Platform
