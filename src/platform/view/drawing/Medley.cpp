#include "platform/view/drawing/Medley.h"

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

struct Book {
    std::vector<Page> Pages;
    StreamBuffer Things{GL_UNIFORM_BUFFER}, Corners{GL_ELEMENT_ARRAY_BUFFER};
    std::vector<Instance> Packed{Medley::Shapes};
    std::vector<uint16_t> Listed;
};

Book& TheBook() {
    static Book& book = *new Book; // its context ends with the program
    return book;
}

bool Enter(MeshBuffer& buffer, const Mesh& mesh) {
    std::vector<Page>& pages = TheBook().Pages;
    int count = int(mesh.Vertices.size());
    if (pages.empty() || pages.back().Shapes == Medley::Shapes || pages.back().Filled + count > Room) {
        if (pages.size() == MostPages || count > Room) return false;
        pages.emplace_back();
    }
    Page& page = pages.back();
    buffer.Seat = {int(pages.size()) - 1, page.Shapes++, page.Filled};
    std::vector<MeshVertex> vertices = MeshVertex::Of(mesh);
    for (MeshVertex& vertex : vertices) vertex.Number = float(buffer.Seat.Number);
    glBindBuffer(GL_ARRAY_BUFFER, page.Vertices);
    glBufferSubData(GL_ARRAY_BUFFER, GLintptr(size_t(page.Filled) * sizeof(MeshVertex)), GLsizeiptr(vertices.size() * sizeof(MeshVertex)),
        vertices.data());
    page.Filled += count;
    return true;
}

} // namespace

bool Medley::Takes(const Batch& batch) {
    if (batch.Seen.size() > MostThings || batch.Part >= 0) return false;
    const Mesh* mesh = batch.Buffer->Source();
    if (!mesh || mesh->Version() > 1 || batch.Buffer->IsBroken()) return false; // it may change again
    return batch.Buffer->Seat.Page >= 0 || Enter(*batch.Buffer, *mesh);
}

void Medley::Draw(std::span<Batch* const> batches) {
    Book& book = TheBook();
    for (int page = 0; page < int(book.Pages.size()); ++page)
        for (size_t turn = 0; turn < MostThings; ++turn) {
            book.Listed.clear();
            for (const Batch* batch : batches) {
                const MeshSeat& seat = batch->Buffer->Seat;
                if (seat.Page != page || turn >= batch->Seen.size()) continue;
                book.Packed[size_t(seat.Number)] = *batch->Seen[turn].Thing;
                for (const std::vector<int>& part : batch->Buffer->Source()->Parts)
                    for (int corner : part) book.Listed.push_back(uint16_t(seat.First + corner));
            }
            if (book.Listed.empty()) break;
            book.Things.Fill(book.Packed.data(), book.Packed.size() * sizeof(Instance));
            glBindBufferBase(GL_UNIFORM_BUFFER, 1, book.Things.Number());
            glBindVertexArray(book.Pages[size_t(page)].Array);
            book.Corners.Fill(book.Listed.data(), book.Listed.size() * sizeof(uint16_t));
            glDrawElements(GL_TRIANGLES, GLsizei(book.Listed.size()), GL_UNSIGNED_SHORT, nullptr);
            ++Graphics::Calls;
            Graphics::Triangles += int(book.Listed.size() / 3);
        }
}

} // namespace Vantor::Platform
