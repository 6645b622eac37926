/*
 * Paints the environment's sky over the pixels above the horizon with a single triangle. DrawSky
 * first finds how far down the picture the sky reaches, and returns early if none of it shows.
 * Otherwise it hands the camera and the sky material's values to the shader and confines the draw
 * with a scissor. The painter is made at the first visible sky and then kept.
 */
#include "platform/view/drawing/Sky.h"

#include "platform/view/Environment.h"
#include "platform/view/drawing/Shaders.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Platform {

namespace {

struct SkyPainter {
    // Stays first: members are initialised in order, and the places below are looked up in it.
    Program Text{"sky", SkyShader().Vertex, SkyShader().Fragment};
    GLint ToWorld = Text.Place("toWorld"), Extent = Text.Place("extent"), Top = Text.Place("top"), Sun = Text.Place("sunTint"),
          More = Text.Place("more");
    GLuint Nothing = 0; // the shader generates the corners

    SkyPainter() { glGenVertexArrays(1, &Nothing); }
};

const PropertyId TopId = PropertyOf("_TintColor"), SunSizeId = PropertyOf("_SunSize"), SunBrightnessId = PropertyOf("_SunBrightness"),
                 SunColorId = PropertyOf("_SunColor"), NightId = PropertyOf("_CubemapTransition");

} // namespace

void DrawSky(const Camera& camera, float horizon, const Target& into) {
    if (!Environment::Sky) return;
    // Only above the horizon: below it, uncovered pixels keep the foggy clear color.
    float height = std::tan(camera.FieldOfView * 0.5f * ToRadians), width = height * camera.Aspect(), lowest = 1;
    // Checks the left and the right edge, since a rolled camera tilts the horizon. The lower
    // crossing wins; 1 means no sky.
    for (float side : {-1.0f, 1.0f}) {
        // Positive above the horizon, negative below; the sky shader uses the same sum for its
        // height.
        auto steepness = [&](float row) {
            Vector3 way = camera.GetObject().Rotation() * Vector3(side * width, row * height, 1);
            return way.y + horizon * Flat(way).Length();
        };
        float bottom = steepness(-1), top = steepness(1);
        if (bottom >= 0) lowest = 0;
        // Where the line from bottom to top crosses 0: -0.3 and 0.9 give 0.25, a quarter up the
        // picture.
        if (bottom < 0 && top > 0) lowest = std::min(lowest, bottom / (bottom - top));
    }
    if (lowest == 1) return;
    static const SkyPainter& painter = *new SkyPainter;
    const Material& sky = *Environment::Sky;
    painter.Text.Use();
    glUniformMatrix4fv(painter.ToWorld, 1, GL_FALSE, camera.CameraToWorld().Columns.data());
    glUniform2f(painter.Extent, width, height);
    Color top = sky.GetColor(TopId), sun = sky.GetColor(SunColorId);
    glUniform4f(painter.Top, top.r, top.g, top.b, 1);
    glUniform4f(painter.Sun, sun.r, sun.g, sun.b, sky.Float(SunBrightnessId));
    glUniform3f(painter.More, sky.Float(SunSizeId), sky.Float(NightId), horizon);
    glBindVertexArray(painter.Nothing);
    glEnable(GL_SCISSOR_TEST);
    // The box may reach past the top edge, which does no harm.
    glScissor(0, GLint(lowest * float(into.Height())), into.Width(), into.Height());
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glDisable(GL_SCISSOR_TEST);
    ++Graphics::Calls;
}

} // namespace Vantor::Platform
