#include "platform/view/drawing/Medley.h"

#include <algorithm>
#include <array>
#include <map>
#include <vector>

namespace Vantor::Platform {

namespace {

constexpr size_t MostThings = 24; // instances of one mesh; each takes a call
constexpr size_t ShapesInCall = 160, MostSeats = 1024;
constexpr size_t Room = 262144; // vertices: 16 MB

// The shaders' block Things. It fills the 16 KB that every phone allows.
struct ThingsBlock {
    std::array<Instance, ShapesInCall> Things;
    std::array<uint8_t, MostSeats> ThingOfSeat{};
};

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

    // The batches are sorted by falling instance count, so each call draws a shorter prefix of the same index list.
    void Draw(std::span<Batch* const> batches) {
        std::array<size_t, ShapesInCall> ends{};
        _corners.clear();
        for (size_t i = 0; i < batches.size(); ++i) {
            std::shared_ptr<Mesh> mesh = batches[i]->Buffer->Source();
            const Seat& seat = *Find(mesh);
            _block.ThingOfSeat[seat.Number] = uint8_t(i);
            for (const std::vector<int>& part : mesh->Parts)
                for (int corner : part) _corners.push_back(uint32_t(seat.FirstVertex) + uint32_t(corner));
            ends[i] = _corners.size();
        }
        glBindVertexArray(_array);
        _cornerBuffer.Fill(_corners.data(), _corners.size() * sizeof(uint32_t));
        for (size_t turn = 0; turn < batches.front()->Seen.size(); ++turn) {
            size_t shapes = 0;
            for (; shapes < batches.size() && turn < batches[shapes]->Seen.size(); ++shapes)
                _block.Things[shapes] = *batches[shapes]->Seen[turn].Thing;
            _blockBuffer.Fill(&_block, sizeof _block);
            glBindBufferBase(GL_UNIFORM_BUFFER, 1, _blockBuffer.Number());
            glDrawElements(GL_TRIANGLES, GLsizei(ends[shapes - 1]), GL_UNSIGNED_INT, nullptr);
            ++Graphics::Calls;
            Graphics::Triangles += int(ends[shapes - 1] / 3);
        }
    }

    void ClearIfFull() { // most of its shapes are long gone by then
        if (_isFull) Clear();
    }

private:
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
    // A batch that is left out costs one call; the others together cost one call for each instance of the largest.
    size_t leftOut = batches.size(), fewestCalls = batches.size();
    for (size_t i = 0; i < batches.size(); ++i)
        if (size_t calls = i + batches[i]->Seen.size(); calls < fewestCalls) leftOut = i, fewestCalls = calls;
    for (size_t first = leftOut; first < batches.size(); first += ShapesInCall)
        TheSharedShapes().Draw(batches.subspan(first, std::min(ShapesInCall, batches.size() - first)));
    TheSharedShapes().ClearIfFull();
    return batches.size() - leftOut;
}

} // namespace Vantor::Platform
