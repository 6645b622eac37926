/*
 * Keeps the GPU's copies of the two atlases and of vertex lists up to date by sending just what
 * changed. BindSheets runs PaintSprites first, so that fresh sprites are part of the same upload,
 * then renews both textures. SheetVertices does the like for a buffer that grows on demand; Send
 * must come before the first Draw, since it creates the array and the buffer.
 */
#include "platform/view/drawing/Sheets.h"

#include "platform/ui/Sheet.h"
#include "platform/ui/SpriteConfig.h"

namespace Vantor::Platform {

static void Renew(GLuint& texture, Sheet& sheet, GLenum unit) {
    glActiveTexture(unit);
    bool hasColor = sheet.Channels() == 4;
    GLenum format = hasColor ? GL_RGBA : GL_RED;
    if (!texture) {
        glGenTextures(1, &texture);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexStorage2D(GL_TEXTURE_2D, 1, hasColor ? GL_RGBA8 : GL_R8, Sheet::Side, Sheet::Side);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        // The result is dropped, since the whole sheet goes up next.
        sheet.TakeChangedRows();
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, Sheet::Side, Sheet::Side, format, GL_UNSIGNED_BYTE, sheet.Pixels());
        return;
    }
    glBindTexture(GL_TEXTURE_2D, texture);
    // The end is exclusive: 10 to 14 sends four rows, and equal numbers send none.
    auto [from, to] = sheet.TakeChangedRows();
    if (from >= to) return;
    const uint8_t* rows = sheet.Pixels() + size_t(from) * Sheet::Side * size_t(sheet.Channels());
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, from, Sheet::Side, to - from, format, GL_UNSIGNED_BYTE, rows);
}

void BindSheets() {
    static GLuint pictures = 0, glyphs = 0;
    PaintSprites();
    Renew(pictures, Pictures(), GL_TEXTURE1);
    Renew(glyphs, Glyphs(), GL_TEXTURE2);
    // Back to unit 0, or the next texture bound elsewhere would replace the glyphs on unit 2.
    glActiveTexture(GL_TEXTURE0);
}

SheetVertices::~SheetVertices() {
    // GL ignores the name 0, so vertices that were never sent are fine here.
    glDeleteVertexArrays(1, &_array);
    glDeleteBuffers(1, &_buffer);
}

void SheetVertices::Send(std::span<const DrawVertex> vertices, std::pair<uint32_t, uint32_t> changed) {
    // The attribute layout is recorded in the array together with the buffer bound at that moment,
    // so it is described just once.
    if (!_array) {
        glGenVertexArrays(1, &_array);
        glGenBuffers(1, &_buffer);
        glBindVertexArray(_array);
        glBindBuffer(GL_ARRAY_BUFFER, _buffer);
        DescribeField<DrawVertex>(0, 3, GL_FLOAT, offsetof(DrawVertex, Position));
        DescribeField<DrawVertex>(1, 4, GL_UNSIGNED_BYTE, offsetof(DrawVertex, Tint));
        DescribeField<DrawVertex>(2, 2, GL_FLOAT, offsetof(DrawVertex, Edge));
        DescribeField<DrawVertex>(3, 4, GL_FLOAT, offsetof(DrawVertex, Uv));
    }
    glBindBuffer(GL_ARRAY_BUFFER, _buffer);
    if (vertices.size() > _size) {
        // Counts vertices and leaves half as much again as reserve: 100 vertices make room for
        // 150. The new storage is empty, so the changed range becomes the whole list.
        _size = vertices.size() * 3 / 2;
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(_size * sizeof(DrawVertex)), nullptr, GL_DYNAMIC_DRAW);
        changed = {0, uint32_t(vertices.size())};
    }
    if (changed.first < changed.second)
        glBufferSubData(GL_ARRAY_BUFFER, GLintptr(changed.first * sizeof(DrawVertex)),
            GLsizeiptr((changed.second - changed.first) * sizeof(DrawVertex)), vertices.data() + changed.first);
}

void SheetVertices::Draw(uint32_t first, uint32_t count) const {
    ++Graphics::Calls;
    glBindVertexArray(_array);
    glDrawArrays(GL_TRIANGLES, GLint(first), GLsizei(count));
}

} // namespace Vantor::Platform
