#include "platform/view/drawing/Shaders.h"

#include "platform/view/drawing/Graphics.h"
#include "platform/view/drawing/ShaderParts.h"

namespace Vantor::Platform {

namespace {

const std::string SolidVertex = R"(
#if defined(PATTERNED) || defined(WALL)
#define COLORED_LATE // the pixel decides the color, so only the light comes from here
#endif
out vec3 shaded;      // in the ambient light
out vec3 sunlit;      // what the sun adds
out vec3 shadowPlace;
out vec2 seeThrough;  // fog, alpha
#ifdef PATTERNED
out vec3 spot;        // metres; z: 1 on a level face
flat out vec3 first, second;
flat out vec4 pattern;
#endif
#ifdef PAINT
out vec4 rolled;
#endif
#ifdef WALL
out vec2 spot;        // metres from the left and from the ground
out vec3 watched;     // from the eye
flat out vec3 first, second, side;
flat out vec4 wall, glassy; // width, height, column, 1: with a shop; seed, interior light, 1: has windows, foot
#endif

vec3 unpack(float color) {
    vec3 c = mod(floor(vec3(color / 65536.0, color / 256.0, color)), 256.0) / 255.0;
    return c * c;
}

void main() {
    putIntoWorld(0.0);
#ifdef WALL
    const bool isSlab = false;
#else
    bool isSlab = values.w == 1.0 && size.y < 0.55; // of ground: its rim would show as a dark line
#endif
    if (isSlab) facing = vec3(0, 1, 0);
    vec3 ambient = mix(equator.rgb, facing.y > 0.0 ? sky.rgb : ground.rgb, abs(facing.y));
    vec3 sunshine = sunColor.rgb * max(0.0, -dot(facing, sun.xyz));
    shadowPlace = (toShadow * vec4(world + facing * 0.04, 1)).xyz;
    seeThrough = vec2(fogAt(world), tint.a);
    gl_Position = seen(world);

    vec3 own = paint.rgb * paint.rgb;
    float whose = floor((1.0 - paint.a) * 5.0 + 0.5);
#ifdef COLORED_LATE
    shaded = ambient;
    sunlit = sunshine;
    first = tint.rgb * own;
    second = unpack(values.x);
#else
    vec3 color = own * tint.rgb;
    float glow = 0.0;
    if (whose == 1.0) color = own;
    if (whose == 2.0) color = own * unpack(values.x);
    if (whose == 3.0) color = own * unpack(values.y);
    if (whose == 4.0) color = own, glow = (values.z < 0.0 ? sky.w : values.z) * 2.5;
    float foot = mix(0.66, 1.0, max(values.w, clamp(world.y, 0.0, 1.0)));
#ifndef PAINT
    color += more.rgb;
#endif
    shaded = color * (ambient * foot + glow);
    sunlit = color * sunshine;
#endif
#ifdef PATTERNED
    spot = isSlab || abs(normal.y) > 0.5 ? vec3(local.xz, 1) : abs(normal.x) > 0.5 ? vec3(local.zy, 0) : vec3(local.xy, 0);
    pattern = vec4(values.yz, more.w, values.w);
    shaded *= mix(0.66, 1.0, max(values.w, clamp(world.y, 0.0, 1.0)));
#endif
#ifdef PAINT
    float angle = radians(more.w);
    rolled.xyz = mix(more.xyz * dot(more.xyz, local), local, cos(angle)) + cross(more.xyz, local) * sin(angle);
    rolled.w = whose == 0.0 ? 0.45 : 0.0;
#endif
#ifdef WALL
    bool isAcross = abs(normal.x) > 0.5;
    spot = vec2(isAcross ? local.z + size.z * 0.5 : local.x + size.x * 0.5, local.y + size.y * 0.5);
    watched = world - eye.xyz;
    side = facing;
    wall = vec4(isAcross ? size.z : size.x, size.y, values.yw);
    float corner = dot(floor(vec3(row0.w, row1.w, row2.w) * 4.0), vec3(0.13, 0.31, 0.71)) + dot(normal, vec3(3, 5, 7));
    glassy = vec4(fract(corner) * 17.0, max(values.z, sky.w), whose == 0.0 && abs(normal.y) < 0.5 ? 1.0 : 0.0, whose == 0.0 ? 1.0 : 0.0);
    bool isRoof = normal.y > 0.5 && offset.y == 0.0;
    if (whose == 1.0) first = isRoof ? mix(first, vec3(0.35, 0.33, 0.32), 0.45) : mix(first, vec3(1), 0.22); // else the parapet
#endif
}
)";

const std::string SolidFragment = R"(
uniform sampler2DShadow shadows;
in vec3 shaded, sunlit, shadowPlace;
in vec2 seeThrough;
out vec4 result;

float lit(vec3 at) { return textureLod(shadows, at, 0.0); }

float lightAt(vec3 p) { // 0: in the shadow
    vec2 edge = abs(p.xy - 0.5);
    float near = clamp((0.5 - max(edge.x, edge.y)) * 20.0, 0.0, 1.0);
    if (near == 0.0 || sunlit.r == 0.0) return 1.0; // a fourth of all pixels
    vec2 side = vec2(textureSize(shadows, 0));
#ifndef IN_A_HURRY // each look blends four texels
    if (ground.w == 0.0) return 1.0 - sun.w * near * (1.0 - lit(p));
    vec2 away = 0.6 / side;
    float light = lit(p + vec3(-away, 0)) + lit(p + vec3(away, 0)) + lit(p + vec3(away.x, -away.y, 0)) +
                  lit(p + vec3(-away.x, away.y, 0));
    return 1.0 - sun.w * near * (1.0 - light * 0.25);
#else
    vec2 at = p.xy * side - 0.5, share = fract(at);
    vec3 low = vec3((floor(at) + 0.5) / side, p.z);
    vec2 texel = 1.0 / side;
    float left = mix(lit(low), lit(low + vec3(0, texel.y, 0)), share.y);
    float right = mix(lit(low + vec3(texel.x, 0, 0)), lit(low + vec3(texel, 0)), share.y);
    return 1.0 - sun.w * near * (1.0 - mix(left, right, share.x));
#endif
}

void finish(vec3 light) {
    vec3 c = sqrt(light);
    c = max(mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, 1.1), 0.0);
    vec3 over = max(c - 0.75, 0.0);
    result = vec4(mix(min(c, 0.75) + over / (1.0 + 3.0 * over), fog.rgb, seeThrough.x), seeThrough.y);
}

// How much of a pixel, `wide` metres across, lies between two edges. Far away lines grow faint instead of flickering.
float within(float at, float from, float to, float wide) {
    float share = min(clamp((at - from) / wide + 0.5, 0.0, 1.0), clamp((to - at) / wide + 0.5, 0.0, 1.0));
    return share * min(1.0, (to - from) / wide);
}
)";

const std::string PlainFragment = R"(
void main() { finish(shaded + sunlit * lightAt(shadowPlace)); }
)";

const std::string PatternedFragment = R"(
in vec3 spot;
flat in vec3 first, second;
flat in vec4 pattern; // metres: between joints (below 0: patches), a stripe and its gap; share of the second color, or how fast patches drift; 1: ground

void main() {
    vec3 color = first;
    vec2 wide = fwidth(spot.xy) + 1e-4;
    if (pattern.x > 0.0 && (spot.z > 0.5 || pattern.w == 0.0)) {
        vec2 slab = spot.xy / pattern.x;
        if (spot.z < 0.5) slab.x = slab.x * 0.5 + 0.5 * mod(floor(slab.y), 2.0); // walls are laid in courses
        vec2 at = abs(fract(slab) - 0.5) * pattern.x;
        float joint = max(within(at.x, pattern.x * 0.5 - 0.025, 99.0, wide.x), within(at.y, pattern.x * 0.5 - 0.025, 99.0, wide.y));
        color = mix(color, second, joint * clamp(0.08 / max(wide.x, wide.y), 0.0, 1.0));
    }
    if (pattern.x < 0.0) { // crooked diamonds
        float drift = pattern.z * fogRange.z;
        vec2 at = (spot.xy + drift) / -pattern.x;
        vec2 bent = abs(fract(at + 0.4 * abs(fract(at.yx * vec2(0.7, 0.8)) - 0.5)) - 0.5);
        float depth = bent.x + bent.y - 0.62 + min(pattern.z, 0.2) * sin(drift * 3.0 + spot.x * 0.8 + spot.y * 0.5);
        color = mix(color, second, clamp(depth / (fwidth(depth) + 1e-4) + 0.5, 0.0, 1.0));
    }
    if (pattern.y > 0.0) {
        float half_ = pattern.y * pattern.z * 0.5;
        float at = abs(fract(spot.x / pattern.y) - 0.5) * pattern.y;
        color = mix(color, second, mix(clamp((half_ - at) / wide.x + 0.5, 0.0, 1.0), pattern.z, clamp(wide.x / pattern.y * 2.0 - 1.0, 0.0, 1.0)));
    }
    finish(color * (shaded + sunlit * lightAt(shadowPlace)));
}
)";

const std::string PaintFragment = R"(
in vec4 rolled;

void main() {
    float wave = sin(dot(rolled.xyz, vec3(1.5, 2.5, 3.5)) * 2.0);
    float band = clamp(wave / (fwidth(wave) + 1e-3) + 0.5, 0.0, 1.0) * rolled.w;
    finish((shaded + sunlit * lightAt(shadowPlace)) * (1.0 - band));
}
)";

const std::string Together = "#define TOGETHER\n";

} // namespace

ShaderText SolidShader(Look look, bool isTogether) {
    if (look == Look::Flat || look == Look::Mark) {
        std::string vertex = R"(
out vec4 color;
out vec2 along; // place on the mesh; share that is shown
void main() {
)";
        vertex += look == Look::Flat ? R"(
    putIntoWorld(0.0);
    gl_Position = seen(world);
    color = tint * paint;
    color.rgb = mix(color.rgb, fog.rgb, fogAt(world));
    along = vec2(uv.x, values.x);
}
)"
                                     : R"(
    putIntoWorld(values.x * 0.5);
    gl_Position = seen(world);
    vec4 pushed = seen(world + normalize(world - eye.xyz) * values.y); // only its depth, so that no more than the silhouette shows
    gl_Position.z = pushed.z / pushed.w * gl_Position.w;
    color = tint;
    along = vec2(0, 1);
}
)";
        return {ShaderStart + ShaderSeeing + ShaderPlacing + vertex, ShaderStart + R"(
in vec4 color;
in vec2 along;
out vec4 result;
void main() {
    if (along.x > along.y) discard;
    result = color;
}
)"};
    }
    const std::string start = Graphics::IsInAHurry() ? ShaderStart + "#define IN_A_HURRY\n" : ShaderStart;
    std::string define = isTogether ? Together : "";
    define += look == Look::Patterned ? "#define PATTERNED\n"
              : look == Look::Wall    ? "#define WALL\n"
              : look == Look::Paint   ? "#define PAINT\n"
                                      : "";
    const std::string& color = look == Look::Patterned ? PatternedFragment
                               : look == Look::Wall    ? WallFragment
                               : look == Look::Paint   ? PaintFragment
                                                       : PlainFragment;
    return {ShaderStart + define + ShaderSeeing + ShaderPlacing + SolidVertex, start + SolidFragment + color};
}

ShaderText ShadowShader(bool isTogether) {
    return {ShaderStart + (isTogether ? Together : "") + ShaderPlacing + R"(
void main() {
    putIntoWorld(0.0);
    gl_Position = vec4((toShadow * vec4(world, 1)).xyz * 2.0 - 1.0, 1);
}
)",
        ShaderStart + "void main() {}"};
}

} // namespace Vantor::Platform
