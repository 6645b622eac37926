#pragma once

#include "platform/look/Camera.h"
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
    float At(Vector3 eye, Vector3 point) const; // metres by which the point is lowered

    struct Edge {
        float Away = 0, Slope = 0; // metres; metres down for each metre ahead
    };

    Edge Horizon(float height) const; // where the ground ends for a camera at that height
};

bool IsOutside(const std::array<Plane, 6>& view, Vector3 middle, float radius);

// How strongly the sun and the given ambient light together light a squared color at this time of day: by day about 1.
Color Daylight(Color ambient);

// What the last camera cost.
struct DrawCounts {
    int Things = 0, Casters = 0;
};

void DrawWorld(Camera& camera, Target& into);
void DrawOnCanvas(MeshRenderer& model, const Camera& camera, const Matrix4& toClip); // draws a mesh between a canvas's images
const DrawCounts& LastCounts();

} // namespace Vantor::Platform
