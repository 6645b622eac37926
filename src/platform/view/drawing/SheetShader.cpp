/*
 * Builds the shader source for triangles textured from the sprite and glyph sheets, one variant
 * for each look. The vertex part is common to them all except for its head and its last lines: the
 * world look goes through the shared view and fog functions, the others through a plain toClip
 * matrix. Each look then adds its own main to the same fragment inputs. Attribute locations 0 to 3
 * must agree with those that SheetVertices describes.
 */
#include "platform/view/drawing/Shaders.h"

#include "platform/view/drawing/ShaderParts.h"

namespace Vantor::Platform {

ShaderText SheetShader(SheetLook look) {
    bool isInWorld = look == SheetLook::World;
    std::string vertex = isInWorld ? ShaderStart + ShaderSeeing : "#version 300 es\nprecision highp float;\nuniform mat4 toClip;\n";
    vertex += R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec4 tint;
layout(location = 2) in vec2 letter; // edge, softness
layout(location = 3) in vec4 uv;     // on the sheet; free for materials
out vec4 color;
out vec4 at;
out vec3 world;
flat out vec2 edge;
void main() {
    color = tint;
    at = uv;
    edge = letter;
    world = place;
)";
    // The text above leaves main open, and either ending closes it. Fog is mixed in per vertex and
    // leaves alpha alone.
    vertex += isInWorld ? R"(
    color.rgb = mix(color.rgb, fog.rgb, fogAt(place));
    gl_Position = seen(place);
}
)"
                        : "gl_Position = toClip * vec4(place, 1); }\n";
    std::string fragment = R"(#version 300 es
precision highp float;
uniform sampler2D pictures, glyphs;
in vec4 color;
in vec4 at;
in vec3 world;
flat in vec2 edge;
out vec4 result;
)";
    switch (look) {
    case SheetLook::Plain:
    case SheetLook::World:
        // The sign of edge.x picks the kind: above 0 a glyph, 0 a picture, below 0 a picture faded
        // to a disc. For a glyph with edge 0.5 and softness 0.1, alpha rises from 0 at 0.4 to full
        // at 0.6. The fwidth term keeps the edge from getting harder than the pixels can show.
        fragment += R"(
void main() {
    float deep = texture(glyphs, at.xy).r, soft = max(0.7 * fwidth(deep), edge.y);
    vec4 letter = vec4(color.rgb, color.a * smoothstep(edge.x - soft, edge.x + soft, deep));
    result = edge.x > 0.0 ? letter : color * texture(pictures, at.xy);
    if (edge.x < 0.0) result.a *= max(0.0, 1.0 - dot(at.zw, at.zw)); // a soft disc
}
)";
        break;
    case SheetLook::Highlight:
        // The band adds 0.55 at its middle and nothing from 0.125 away.
        fragment += R"(
void main() {
    result = color * texture(pictures, at.xy);
    float away = at.z + at.w * 0.35; // a slanting band through the middle
    result.rgb += 0.55 * clamp(1.0 - abs(away) * 8.0, 0.0, 1.0);
}
)";
        break;
    case SheetLook::Blur:
        // Samples by position on the screen, not by uv, so the texture has to span the whole
        // screen.
        fragment += R"(
uniform vec2 screen; // pixels
void main() { result = vec4(color.rgb * texture(pictures, gl_FragCoord.xy / screen).rgb, color.a); }
)";
        break;
    case SheetLook::Map:
        // With no districts, limits.x - 1 is -1 and the kind's color stays as it is. A district
        // alpha of 0.5 on a kind alpha of 0.8 mixes in 40 percent.
        fragment += R"(
uniform vec4 districts[16], kinds[16]; // colors; the product of their alphas is how strongly the district shows
uniform vec4 limits;       // how many of each there are; the district that the wave fills, -1: all; its radius
uniform vec4 center, fill; // of the wave, in the world

void main() { // the second coordinates hold the district's slot (-1: none) and the kind of object
    int slot = min(int(round(at.z)), int(limits.x) - 1);
    result = kinds[clamp(int(round(at.w)), 0, int(limits.y) - 1)];
    if (slot >= 0) {
        bool isFilled = limits.w > 0.0 && distance(world.xy, center.xy) < limits.w && (limits.z < 0.0 || slot == int(limits.z));
        vec4 shown = isFilled ? fill : districts[slot];
        result.rgb = mix(result.rgb, shown.rgb, shown.a * result.a);
    }
    result = vec4(result.rgb, 1) * color;
}
)";
        break;
    }
    return {vertex, fragment};
}

} // namespace Vantor::Platform
