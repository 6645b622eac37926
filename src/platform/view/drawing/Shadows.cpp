/*
 * Fits one shadow map, seen from the sun, to the ground ahead of the camera and prepares its
 * drawing. For computes the placement and the matrix into the map; Gather culls the stage's things
 * with them and adds the remaining ones to their shadow batches. Begin binds and clears the depth
 * target, and End leaves its texture bound for reading; casters are drawn between the two, while
 * the polygon offset is on. The texture, framebuffer and both programs sit in one object that all
 * views share.
 */
#include "platform/view/drawing/Shadows.h"

#include "platform/view/Environment.h"
#include "platform/view/Renderers.h"
#include "platform/view/drawing/Graphics.h"
#include "platform/view/drawing/Stage.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Platform {

namespace {

struct Map {
    int Side = 0;
    GLuint Texture = 0, Framebuffer = 0;
    Program Alone{"shadow", ShadowShader(false).Vertex, ShadowShader(false).Fragment};
    Program Together{"shadows", ShadowShader(true).Vertex, ShadowShader(true).Fragment};
};

// Made at the first call, because its programs need a GL context. It is not deleted, so no
// destructor runs for it at exit.
Map& TheMap() {
    static Map& map = *new Map;
    return map;
}

int SideFor(int quality) { return quality > 0 ? 2048 : 1024; }

} // namespace

ShadowView ShadowView::For(const Camera& camera) {
    Light* sun = Light::Sun();
    bool isCheap = Environment::Quality <= 0; // then the soft shades below things must do
    // The empty view has IsOn false.
    if (isCheap || !sun || !camera.BendsWorld || sun->ShadowStrength <= 0) return {};
    Vector3 right = sun->GetObject().Right(), up = sun->GetObject().Up(), forward = sun->GetObject().Forward();
    Vector3 eye = Flat(camera.GetObject().Position()), ahead = Normalize(Flat(camera.GetObject().Forward())), middle = eye + ahead * Ahead;
    // A low sun sees the square foreshortened. The map covers no more than that, so its texels are not stretched along the ground.
    float height = std::min(Width, Width * std::abs(forward.y) + Tallest * std::abs(up.y));
    middle.y = Tallest / 2;
    // Moves in whole texels, or all shadow edges would shimmer with the camera.
    auto snapped = [&](Vector3 axis, float width) {
        // At 1024 texels a side, 92 m give steps of about 9 cm.
        float texel = width / float(SideFor(Graphics::Quality()));
        return std::round(Dot(middle, axis) / texel) * texel;
    };
    float x = snapped(right, Width), y = snapped(up, height), z = Dot(middle, forward);
    Matrix4 matrix;
    // Fills one row of the column-major matrix. A point maps to (Dot(point, axis) - from) / width
    // + 0.5, so the middle lands on 0.5 and half a width to either side on 0 and 1.
    auto row = [&](int number, Vector3 axis, float from, float width) {
        matrix.Columns[number] = axis.x / width;
        matrix.Columns[4 + number] = axis.y / width;
        matrix.Columns[8 + number] = axis.z / width;
        matrix.Columns[12 + number] = 0.5f - from / width;
    };
    row(0, right, x, Width);
    // With the sun 30 degrees up, height is 92 * 0.5 + 12 * 0.87, about 56 m instead of 92.
    row(1, up, y, height);
    row(2, forward, z, Depth);
    matrix.Columns[15] = 1;
    return {true, height, matrix, eye, ahead};
}

void ShadowView::Gather() const {
    // Refers to the vector, not to an element: Things() below may add batches and so move them.
    std::vector<Batch>& batches = Stage::Batches();
    float smallReach = SmallReach[std::clamp(Graphics::Quality(), 0, 2)];
    for (const Stage::Thing& thing : Stage::Things()) {
        if (thing.Top < LowestCaster) continue;
        float ahead = Dot(thing.Middle - Eye, Forward);
        if (thing.Radius < Small && (ahead < 0 || ahead > smallReach)) continue;
        Vector3 place = ToMap.Point(thing.Middle);
        // The radius widens the test, so things that reach in from outside still count: 4.6 m
        // allow x from -0.05 to 1.05.
        if (std::abs(place.x - 0.5f) > 0.5f + thing.Radius / Width || std::abs(place.y - 0.5f) > 0.5f + thing.Radius / Height) continue;
        // The batches keep addresses of the passes' instances, so they must be drawn before those
        // passes are rebuilt.
        for (const DrawnMesh::Pass& pass : thing.Drawn->Passes)
            if (pass.ShadowBatch >= 0) batches[pass.ShadowBatch].Seen.push_back({0, &pass.Thing});
    }
}

void ShadowView::Begin() const {
    Map& map = TheMap();
    // Side starts at 0, so the first call also makes the texture. Later a change of quality
    // replaces it, while the framebuffer is kept.
    if (int side = SideFor(Graphics::Quality()); map.Side != side) {
        if (map.Side) glDeleteTextures(1, &map.Texture);
        map.Side = side;
        map.Texture = MakeTexture(GL_DEPTH_COMPONENT16, side, side, nullptr, Graphics::IsInAHurry() ? GL_NEAREST : GL_LINEAR);
        if (!map.Framebuffer) glGenFramebuffers(1, &map.Framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, map.Framebuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, map.Texture, 0);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, map.Framebuffer);
    glViewport(0, 0, map.Side, map.Side);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    // Pushes the casters' depth away from the sun, by their slope and a constant, or lit surfaces
    // would shadow themselves.
    glPolygonOffset(Graphics::Quality() > 1 ? 2.8f : 2, 2); // grows with the reach of the shadow filter
}

const Program& ShadowView::Shader(bool isTogether) const { return isTogether ? TheMap().Together : TheMap().Alone; }

void ShadowView::End() const {
    glDisable(GL_POLYGON_OFFSET_FILL);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, TheMap().Texture);
}

} // namespace Vantor::Platform
