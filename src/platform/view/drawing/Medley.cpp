#include "platform/view/drawing/Medley.h"

#include <map>
#include <vector>

namespace Vantor::Platform {

namespace {

constexpr size_t MostThings = 5; // of one shape: each is a call
constexpr size_t MostPages = 4; // each 4 MB
constexpr int Room = 65536; // vertices of a page: corners are 16 bits then

// Shapes that lie in one buffer.
struct Page {
    GLuint Array = 0, Vertices = 0;
    int Shapes = 0, Filled = 0;

    Page() {
        glGenVertexArrays(1, &Array);
        glGenBuffers(1, &Vertices);
        glBindVertexArray(Array);
        glBindBuffer(GL_ARRAY_BUFFER, Vertices);
        glBufferData(GL_ARRAY_BUFFER, Room * sizeof(MeshVertex), nullptr, GL_STATIC_DRAW);
        MeshVertex::Describe();
    }
};

struct Seat {
    std::weak_ptr<Mesh> Shape;
    int Page = 0, Number = 0, First = 0; // vertex
};

class Book {
public:
    // None: there is no room, until the next drawing.
    const Seat* Find(const std::shared_ptr<Mesh>& mesh) {
        Seat& seat = _seats[mesh.get()];
        if (seat.Shape.lock() == mesh) return &seat;
        int count = int(mesh->Vertices.size());
        if (_pages.empty() || _pages.back().Shapes == Medley::Shapes || _pages.back().Filled + count > Room) {
            _isFull = _pages.size() == MostPages;
            if (_isFull || count > Room) return nullptr;
            _pages.emplace_back();
        }
        Page& page = _pages.back();
        seat = {mesh, int(_pages.size()) - 1, page.Shapes++, page.Filled};
        std::vector<MeshVertex> vertices = MeshVertex::Of(*mesh);
        for (MeshVertex& vertex : vertices) vertex.Number = float(seat.Number);
        glBindBuffer(GL_ARRAY_BUFFER, page.Vertices);
        glBufferSubData(GL_ARRAY_BUFFER, GLintptr(size_t(page.Filled) * sizeof(MeshVertex)),
            GLsizeiptr(vertices.size() * sizeof(MeshVertex)), vertices.data());
        page.Filled += count;
        return &seat;
    }

    void Draw(std::span<Batch* const> batches) {
        _guests.clear();
        for (const Batch* batch : batches) {
            std::shared_ptr<Mesh> mesh = batch->Buffer->Source();
            _guests.push_back({Find(mesh), mesh.get(), batch});
        }
        for (int page = 0; page < int(_pages.size()); ++page)
            for (size_t turn = 0; turn < MostThings && Collect(page, turn); ++turn) DrawCollected(_pages[size_t(page)]);
        if (_isFull) BeginAnew();
    }

private:
    struct Guest {
        const Seat* At;
        const Mesh* Shape;
        const Batch* Things;
    };

    bool Collect(int page, size_t turn) {
        _corners.clear();
        for (const auto& [seat, mesh, batch] : _guests) {
            if (seat->Page != page || turn >= batch->Seen.size()) continue;
            _things[size_t(seat->Number)] = *batch->Seen[turn].Thing;
            for (const std::vector<int>& part : mesh->Parts)
                for (int corner : part) _corners.push_back(uint16_t(seat->First + corner));
        }
        return !_corners.empty();
    }

    void DrawCollected(const Page& page) {
        _thingBuffer.Fill(_things.data(), _things.size() * sizeof(Instance));
        glBindBufferBase(GL_UNIFORM_BUFFER, 1, _thingBuffer.Number());
        glBindVertexArray(page.Array);
        _cornerBuffer.Fill(_corners.data(), _corners.size() * sizeof(uint16_t));
        glDrawElements(GL_TRIANGLES, GLsizei(_corners.size()), GL_UNSIGNED_SHORT, nullptr);
        ++Graphics::Calls;
        Graphics::Triangles += int(_corners.size() / 3);
    }

    void BeginAnew() { // most of what lies in it has long been gone
        for (const Page& page : _pages) {
            glDeleteVertexArrays(1, &page.Array);
            glDeleteBuffers(1, &page.Vertices);
        }
        _pages.clear();
        _seats.clear();
        _isFull = false;
    }

    std::vector<Page> _pages;
    std::map<const Mesh*, Seat> _seats;
    bool _isFull = false;
    StreamBuffer _thingBuffer{GL_UNIFORM_BUFFER}, _cornerBuffer{GL_ELEMENT_ARRAY_BUFFER};
    std::vector<Guest> _guests; // of one drawing
    std::vector<Instance> _things{Medley::Shapes}; // of one call, as the next
    std::vector<uint16_t> _corners;
};

Book& TheBook() {
    static Book& book = *new Book; // its context ends with the program
    return book;
}

} // namespace

bool Medley::Takes(const Batch& batch) {
    if (batch.Seen.size() > MostThings || batch.Part >= 0) return false;
    std::shared_ptr<Mesh> mesh = batch.Buffer->Source();
    bool isFixed = mesh && mesh->Version() == 1 && !batch.Buffer->IsBroken(); // what has changed may change again
    return isFixed && TheBook().Find(mesh);
}

void Medley::Draw(std::span<Batch* const> batches) { TheBook().Draw(batches); }

} // namespace Vantor::Platform
