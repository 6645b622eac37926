#pragma once

#include "platform/look/Camera.h"
#include "platform/look/Material.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// A vertex of the UI. Three make a two-sided triangle, already clipped by all masks above it.
struct DrawVertex {
    Vector3 Position; // in the world: canvases stand before the UI camera
    uint32_t Tint = 0; // red in the lowest byte, then green, blue, alpha; not premultiplied
    // 0: the tint times Pictures() at Uv[0]. Above: d = Glyphs() at Uv[0], w = max(0.7 * fwidth(d), Softness), and the tint's alpha is
    // multiplied by smoothstep(Edge - w, Edge + w, d). Outlines and shadows are such triangles too. Below 0: a soft disc of radius 1, with
    // the place from its middle in Uv[1].
    float Edge = 0, Softness = 0;
    std::array<Vector2, 4> Uv;
};

// One draw call, or a renderer that is drawn between the images.
struct DrawStep {
    uint32_t First = 0, Count = 0; // vertices
    const Material* Look = nullptr; // null for the default material
    RenderImage* Image = nullptr; // a camera's image, used instead of Pictures()
    Ref<Component> Thing; // something Visible under the canvas, drawn here and clipped to `Clip`
    std::optional<Rect> Clip; // pixels; only used with Thing
};

// What one canvas shows.
struct CanvasDrawing {
    Matrix4 ToScreen; // from the world to clip space
    std::vector<DrawVertex> Vertices;
    std::vector<DrawStep> Steps; // in order
    std::pair<uint32_t, uint32_t> Changed{0, 0}; // the vertices that the last update wrote, end excluded; first > second if none
    uint32_t Turn = 0; // identifies its last assembly
};

class Graphic;
void DrawAgain(Graphic& graphic); // queues a changed or moved graphic for the next UpdateDrawLists

// Returns all canvases in drawing order. Only what changed since the last call is rebuilt.
std::span<const CanvasDrawing* const> UpdateDrawLists();

} // namespace Vantor::Platform
