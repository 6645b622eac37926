#include "platform/view/drawing/Medley.h"

#include <algorithm>
#include <array>
#include <map>
#include <vector>

namespace Vantor::Platform {

namespace {

constexpr size_t MostInCall = 16, MostThings = 2 * MostInCall - 1; // instances of one mesh
constexpr size_t ThingsInCall = 160, MostSeats = 1024;
constexpr size_t Room = 262144; // vertices: 16 MB

// The shaders' block Things. It fills the 16 KB that every phone allows.
struct ThingsBlock {
    std::array<Instance, ThingsInCall> Things;
    std::array<uint8_t, MostSeats> ThingOfSeat{}; // the first one
};

// A call draws equally many instances of each of its shapes. So a shape with 13 instances takes part in a call of 8 each, of 4 and of 1.
size_t CallsFor(std::span<Batch* const> batches) {
    size_t calls = 0;
    for (size_t times = MostInCall; times > 0; times /= 2) {
        auto shapes = size_t(std::ranges::count_if(batches, [&](const Batch* batch) { return batch->Seen.size() & times; }));
        size_t most = ThingsInCall / times;
        calls += (shapes + most - 1) / most;
    }
    return calls;
}

// Where a shape lies in the shared vertex buffer.
struct Seat {
    std::weak_ptr<Mesh> Shape;
    size_t Number = 0, FirstVertex = 0;
};

class SharedShapes {
public:
    SharedShapes() {
        glGenVertexArrays(1, &_array);
        glGenBuffers(1, &_vertices);
        glBindVertexArray(_array);
        Clear();
        MeshVertex::Describe();
    }

    // Uploads the mesh on first use. Null if it is too large, or the buffer is full.
    const Seat* Find(const std::shared_ptr<Mesh>& mesh) {
        Seat& seat = _seats[mesh.get()];
        if (seat.Shape.lock() == mesh) return &seat;
        size_t count = mesh->Vertices.size();
        if (count > Room / 8) return nullptr;
        if (_taken == MostSeats || _filled + count > Room) {
            _isFull = true;
            return nullptr;
        }
        seat = {mesh, _taken++, _filled};
        std::vector<MeshVertex> vertices = MeshVertex::Of(*mesh);
        for (MeshVertex& vertex : vertices) vertex.Number = float(seat.Number);
        glBindBuffer(GL_ARRAY_BUFFER, _vertices);
        glBufferSubData(GL_ARRAY_BUFFER, GLintptr(_filled * sizeof(MeshVertex)), GLsizeiptr(count * sizeof(MeshVertex)), vertices.data());
        _filled += count;
        return &seat;
    }

    void Draw(std::span<Batch* const> batches) {
        glBindVertexArray(_array);
        for (size_t times = MostInCall; times > 0; times /= 2) {
            for (const Batch* batch : batches) {
                if (!(batch->Seen.size() & times)) continue;
                if (_things + times > ThingsInCall) DrawAdded(times);
                Add(*batch, times);
            }
            if (_things > 0) DrawAdded(times);
        }
    }

    void ClearIfFull() { // most of its shapes are long gone by then
        if (_isFull) Clear();
    }

private:
    void Add(const Batch& batch, size_t times) {
        std::shared_ptr<Mesh> mesh = batch.Buffer->Source();
        const Seat& seat = *Find(mesh);
        for (const std::vector<int>& part : mesh->Parts)
            for (int corner : part) _corners.push_back(uint32_t(seat.FirstVertex) + uint32_t(corner));
        _block.ThingOfSeat[seat.Number] = uint8_t(_things);
        size_t drawn = batch.Seen.size() / (2 * times) * (2 * times); // by the calls before
        for (size_t i = 0; i < times; ++i) _block.Things[_things++] = *batch.Seen[drawn + i].Thing;
    }

    void DrawAdded(size_t times) {
        _cornerBuffer.Fill(_corners.data(), _corners.size() * sizeof(uint32_t));
        _blockBuffer.Fill(&_block, sizeof _block);
        glBindBufferBase(GL_UNIFORM_BUFFER, 1, _blockBuffer.Number());
        glDrawElementsInstanced(GL_TRIANGLES, GLsizei(_corners.size()), GL_UNSIGNED_INT, nullptr, GLsizei(times));
        ++Graphics::Calls;
        Graphics::Triangles += int(_corners.size() / 3 * times);
        _corners.clear();
        _things = 0;
    }

    void Clear() {
        glBindBuffer(GL_ARRAY_BUFFER, _vertices);
        glBufferData(GL_ARRAY_BUFFER, Room * sizeof(MeshVertex), nullptr, GL_STATIC_DRAW);
        _seats.clear();
        _taken = _filled = 0;
        _isFull = false;
    }

    GLuint _array = 0, _vertices = 0;
    std::map<const Mesh*, Seat> _seats;
    size_t _taken = 0, _filled = 0; // seats; vertices
    bool _isFull = false;
    StreamBuffer _blockBuffer{GL_UNIFORM_BUFFER}, _cornerBuffer{GL_ELEMENT_ARRAY_BUFFER};
    ThingsBlock _block;
    std::vector<uint32_t> _corners;
    size_t _things = 0; // in the next call
};

SharedShapes& TheSharedShapes() {
    static SharedShapes& shapes = *new SharedShapes; // never freed: the GL context ends with the program
    return shapes;
}

} // namespace

bool Medley::Takes(const Batch& batch) {
    if (batch.Seen.size() > MostThings || batch.Part >= 0) return false;
    std::shared_ptr<Mesh> mesh = batch.Buffer->Source();
    bool isFixed = mesh && mesh->Version() == 1 && !batch.Buffer->IsBroken(); // a mesh that has changed may change again
    return isFixed && TheSharedShapes().Find(mesh);
}

size_t Medley::Draw(std::span<Batch*> batches) {
    std::ranges::sort(batches, std::greater(), [](const Batch* batch) { return batch->Seen.size(); });
    // A batch that is left out costs one call.
    size_t leftOut = batches.size(), fewestCalls = batches.size();
    for (size_t i = 0; i < fewestCalls; ++i)
        if (size_t calls = i + CallsFor(batches.subspan(i)); calls < fewestCalls) leftOut = i, fewestCalls = calls;
    if (leftOut < batches.size()) TheSharedShapes().Draw(batches.subspan(leftOut));
    TheSharedShapes().ClearIfFull();
    return batches.size() - leftOut;
}

} // namespace Vantor::Platform
