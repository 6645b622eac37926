#pragma once

#include "platform/math/Math.h"
#include "platform/scene/Object.h"
#include "platform/view/Camera.h"
#include "platform/view/Material.h"

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// Three of them are a triangle, seen from both sides, cut to all masks above it.
struct DrawVertex {
    Vector3 Position; // in the world: canvases stand before the UI camera
    uint32_t Tint = 0; // red in the lowest byte, then green, blue, alpha; not premultiplied
    // 0: the tint times Pictures() at Uv[0]. Above: d = Glyphs() at Uv[0], w = max(0.7 * fwidth(d), Softness), and the tint's alpha is
    // multiplied by smoothstep(Edge - w, Edge + w, d). Outlines and shadows are such triangles too.
    float Edge = 0, Softness = 0;
    std::array<Vector2, 4> Uv;
};

// One call to the graphics card, or a thing that stands between the images.
struct DrawStep {
    uint32_t First = 0, Count = 0; // vertices
    const Material* Look = nullptr; // none: a plain one
    RenderImage* Image = nullptr; // what a camera drew: it takes the place of Pictures()
    Ref<Component> Thing; // a Renderer or ParticleEffect below the canvas: to be drawn here, cut to `Clip`
    std::optional<Rect> Clip; // for things only; pixels
};

// What one canvas shows.
struct CanvasDrawing {
    Matrix4 ToScreen; // from the world to clip space
    std::vector<DrawVertex> Vertices;
    std::vector<DrawStep> Steps; // in order
    std::pair<uint32_t, uint32_t> Changed{0, 0}; // from, to (not included): the vertices that the last call wrote; none: from > to
    uint32_t Turn = 0; // when it was last put together
};

class Graphic;
void DrawAgain(Graphic& graphic); // with the next call: it has changed, or moved

// All canvases in the order in which they are drawn. Only what changed since the last call is built anew.
std::span<const CanvasDrawing* const> UpdateDrawLists();

} // namespace Vantor::Platform
