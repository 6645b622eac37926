#pragma once

#include "platform/ui/DrawList.h"
#include "platform/view/drawing/Graphics.h"

#include <span>

namespace Vantor::Platform {

// Uploads changes to the sprite and glyph atlases, and binds them to texture units 1 and 2.
void BindSheets();

// A vertex buffer and array for DrawVertex triangles.
class SheetVertices {
public:
    SheetVertices() = default;
    SheetVertices(const SheetVertices&) = delete;
    ~SheetVertices();
    void Send(std::span<const DrawVertex> vertices, std::pair<uint32_t, uint32_t> changed);
    void Draw(uint32_t first, uint32_t count) const;

private:
    GLuint _array = 0, _buffer = 0;
    size_t _size = 0;
};

} // namespace Vantor::Platform
