/*
 * Blurs a picture in two passes, first across and then down, and can add the result back onto it
 * as a glow. Both passes and the final sum draw a single triangle through one shared Blurrer,
 * which holds the programs and the two small targets. AddGlow has to bind the picture's
 * framebuffer and viewport again after the blur, because BlurredCopy leaves its own small target
 * bound.
 */
#include "platform/view/drawing/Blur.h"

#include <algorithm>
#include <array>
#include <string>

namespace Vantor::Platform {

namespace {

// Vertices 0, 1 and 2 land at (-1, -1), (3, -1) and (-1, 3), so one triangle covers the view and
// `at` runs from 0 to 1 across it.
const std::string WholePicture = R"(#version 300 es
precision highp float;
out vec2 at;
void main() {
    at = vec2(gl_VertexID == 1 ? 2 : 0, gl_VertexID == 2 ? 2 : 0);
    gl_Position = vec4(at * 2.0 - 1.0, 0, 1);
}
)";

struct Blurrer {
    Program Soften{"blur", WholePicture, R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform vec2 reach; // half the width of the blur, as a share of the picture
uniform float threshold;
in vec2 at;
out vec4 result;
void main() {
    vec3 sum = vec3(0);
    float weights = 0.0;
    for (int i = -5; i <= 5; ++i) {
        float away = float(i) / 5.0, weight = exp(-2.5 * away * away);
        sum += weight * max(texture(picture, at + reach * away).rgb - threshold, 0.0);
        weights += weight;
    }
    result = vec4(sum / weights, 1);
}
)"};
    Program Add{"glow", WholePicture, R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform float threshold; // here it is the intensity
in vec2 at;
out vec4 result;
void main() { result = vec4(texture(picture, at).rgb * threshold, 0); }
)"};
    std::array<Target, 2> Small;
    // An empty vertex array: the corners come from gl_VertexID, so there are no attributes to
    // read.
    GLuint Nothing = 0;

    Blurrer() { glGenVertexArrays(1, &Nothing); }

    void Draw(const Program& program, GLuint picture, float value) const {
        program.Use();
        glUniform1f(program.Place("threshold"), value);
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, picture);
        glBindVertexArray(Nothing);
        glDrawArrays(GL_TRIANGLES, 0, 3);
    }
};

Blurrer& TheBlurrer() {
    static Blurrer& blurrer = *new Blurrer;
    return blurrer;
}

} // namespace

GLuint BlurredCopy(const Target& picture, float radius, float threshold) {
    Blurrer& blurrer = TheBlurrer();
    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    GLuint from = picture.Picture();
    for (bool isAcross : {true, false}) {
        Target& into = blurrer.Small[isAcross ? 0 : 1];
        into.Prepare(std::max(1, picture.Width() / 4), std::max(1, picture.Height() / 4), 1);
        into.Begin();
        blurrer.Soften.Use();
        // A share of the full size fits the small target too: 54 pixels of a picture 1080 high are
        // 0.05 of either.
        glUniform2f(
            blurrer.Soften.Place("reach"), isAcross ? radius / float(picture.Width()) : 0, isAcross ? 0 : radius / float(picture.Height()));
        // The threshold comes off in the first pass only; taking it off again would dim what is
        // left.
        blurrer.Draw(blurrer.Soften, from, isAcross ? threshold : 0);
        from = into.Picture();
    }
    glEnable(GL_BLEND);
    return from;
}

void AddGlow(const Target& picture, float threshold, float intensity, float scatter) {
    GLuint glow = BlurredCopy(picture, float(picture.Height()) * 0.08f * scatter, threshold);
    glBindFramebuffer(GL_FRAMEBUFFER, picture.Framebuffer());
    glViewport(0, 0, picture.Width(), picture.Height());
    // The shader gives an alpha of 0, so this sum leaves the picture's alpha alone. It relies on
    // BlurredCopy having turned blending back on.
    glBlendFunc(GL_ONE, GL_ONE);
    TheBlurrer().Draw(TheBlurrer().Add, glow, intensity);
}

} // namespace Vantor::Platform
