#pragma once

#include "platform/view/Camera.h"
#include "platform/view/drawing/Graphics.h"

namespace Vantor::Platform {

class MeshRenderer;

struct RenderImage::Surface {
    Target Picture;
};

// What the last camera cost.
struct DrawCounts {
    int Things = 0, Casters = 0;
};

void DrawWorld(Camera& camera, Target& into);
void DrawOnCanvas(MeshRenderer& model, const Camera& camera, const Matrix4& toClip); // a solid thing between the images
const DrawCounts& LastCounts();

} // namespace Vantor::Platform
