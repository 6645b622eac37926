#pragma once

#include "platform/view/Camera.h"
#include "platform/view/drawing/Graphics.h"

namespace Vantor::Platform {

class MeshRenderer;

struct RenderImage::Surface {
    Target Picture;
};

// How the ground falls away around a camera.
struct Bend {
    float Amount = 0, Power = 1.85f;

    static Bend For(const Camera& camera);
    float At(Vector3 eye, Vector3 point) const; // metres that it lies lower there

    struct Edge {
        float Away = 0, Slope = 0; // metres; how steeply one looks down on it: metres for each metre ahead
    };

    Edge Horizon(float height) const; // where the ground ends, seen from so high above it
};

// What the last camera cost.
struct DrawCounts {
    int Things = 0, Casters = 0;
};

void DrawWorld(Camera& camera, Target& into);
void DrawOnCanvas(MeshRenderer& model, const Camera& camera, const Matrix4& toClip); // a solid thing between the images
const DrawCounts& LastCounts();

} // namespace Vantor::Platform
