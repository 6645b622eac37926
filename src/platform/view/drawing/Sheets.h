#pragma once

#include "platform/ui/DrawList.h"
#include "platform/view/drawing/Graphics.h"

#include <span>

namespace Vantor::Platform {

// The two textures that pictures and letters are cut out of, up to date and bound to the units 1 and 2.
void BindSheets();

// Their vertices; the array remembers how they lie in a buffer.
class SheetVertices {
public:
    void Send(std::span<const DrawVertex> vertices, std::pair<uint32_t, uint32_t> changed);
    void Draw(uint32_t first, uint32_t count) const;

private:
    GLuint _array = 0, _buffer = 0;
    size_t _size = 0;
};

} // namespace Vantor::Platform
