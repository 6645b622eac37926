/*
 * Puts together the source of the programs that draw meshes, one for each look, and of the one
 * that fills the shadow map. The looks with light share SolidVertex and SolidFragment; a define
 * selects the outputs of the vertex stage, and a short text with main ends the fragment stage.
 * Light travels in two parts, ambient in shaded and sun in sunlit, because the shadow found per
 * pixel may dim only the second. Outputs and inputs of the two stages must agree in name and type,
 * or the program won't link.
 */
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
out vec2 site;        // metres in the world, on a level face
flat out vec2 reach;  // half the size along x and z
flat out vec2 pattern;
flat out vec4 style;
#endif
#ifdef PAINT
out vec4 rolled;
#endif
#ifdef FOOT
out float overFoot;   // metres
out vec2 across;      // metres from the middle
out vec3 watched;     // from the eye, along the sides
out vec3 roomLight;
flat out vec2 hollow; // half the size between the walls
flat out float isWorkplace;
#endif
#ifdef WALL
out vec2 spot;        // metres from the left and from the ground
out vec3 watched;     // from the eye
flat out vec3 first, second, side;
flat out float course; // metres: the height of a brick; 0: plaster
flat out vec4 wall, glassy; // width, height, column, 1: with a shop; seed, interior light, 1: has windows, 2: a roof; foot
#endif

void main() {
    putIntoWorld(0.0);
#ifdef FOOT
    float footHeight = abs(more.w);
    // Without floors, which would cover the street. Raising them by more than a metre would leave specks along the edges of whatever is above.
    overFoot = world.y - footHeight + step(0.5, abs(facing.y));
    across = local.xz;
    watched = vec3(0);
    hollow = vec2(-1);
    isWorkplace = values.z;
    if (more.w < 0.0) { // walls are pressed down, which gives their foot a top
        overFoot = facing.y < -0.5 ? 1e3 : 0.0;
        if (facing.y > 0.5 && min(size.x, size.z) > 2.0) hollow = size.xz * 0.5 - 0.3;
        world.y = min(world.y, footHeight);
        vec3 gaze = world - eye.xyz;
        watched = vec3(dot(gaze, vec3(row0.x, row1.x, row2.x)) / size.x, gaze.y, dot(gaze, vec3(row0.z, row1.z, row2.z)) / size.z);
    }
#endif
#ifdef WALL
    const bool isSlab = false;
#else
    bool isSlab = values.w == 1.0 && size.y < 0.55; // of ground: its rim would show as a dark line
#endif
    if (isSlab) facing = vec3(0, 1, 0);
    vec3 ambient = mix(equator.rgb, facing.y > 0.0 ? sky.rgb : ground.rgb, abs(facing.y));
#if !defined(PATTERNED) && !defined(WALL)
    // What faces the eye gets a little more light, so that people, their faces and cars stand out from the ground also against the sun.
    ambient *= 1.0 + 0.45 * max(0.0, dot(facing, normalize(eye.xyz - world)));
#endif
    vec3 sunshine = sunColor.rgb * max(0.0, -dot(facing, sun.xyz));
    shadowPlace = (toShadow * vec4(world + facing * 0.07, 1)).xyz;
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
#ifdef FOOT
    roomLight = ambient + sunshine * 0.6 + sky.w * vec3(0.55, 0.33, 0.15); // with the lamps of the evening
#endif
#ifdef PATTERNED
    vec3 slope = abs(normalize(normal / size));
    spot = isSlab || slope.y > 0.5 ? vec3(local.xz, 1) : slope.x > 0.7 ? vec3(local.zy, 0) : vec3(local.xy, 0);
    site = spot.z > 0.5 ? world.xz : spot.xy;
    reach = size.xz * 0.5;
    pattern = values.yz;
    style = more;
    shaded *= mix(0.66, 1.0, max(values.w, clamp(world.y, 0.0, 1.0)));
    if (whose != 0.0) first = second = own, pattern = vec2(0); // pieces with a color of their own stay plain
    if (whose == 4.0) shaded += sky.w * 2.5;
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
    course = more.x;
    if (whose == 1.0) first = mix(first, vec3(1), normal.y > 0.5 ? 0.4 : 0.22); // the parapet
    if (normal.y > 0.5 && offset.y == 0.0 && min(size.x, size.z) > 2.0) { // a flat roof
        spot = local.xz;
        wall = vec4(size.xz * 0.5, 0, 0);
        glassy.zw = vec2(2, 0);
    }
#endif
}
)";

// The shadow fades out over the last twentieth of the map, so its border doesn't show. The filter
// weights add up to 4 per axis for 3 x 3 texels and to 12 for 5 x 5, hence the divisions by 16 and
// 144. Function finish takes the root, then presses values above 0.75 together: 1.25 becomes 0.95.
// Fog is mixed in afterwards because its color is given as shown. In finishGround, wet hard ground
// gets an alpha from 0.4 to 1 and soft ground 0; see-through pixels keep theirs.
const std::string SolidFragment = R"(
uniform sampler2DShadow shadows;
in vec3 shaded, sunlit, shadowPlace;
in vec2 seeThrough;
out vec4 result;

#ifdef IN_A_HURRY
#define DETAILED false
#else
#define DETAILED (ground.w > 0.5) // the lowest quality skips the finer patterns
#endif

float lit(vec3 at) { return textureLod(shadows, at, 0.0); }
vec3 litRow(vec3 xs, float y, float z) { return vec3(lit(vec3(xs.x, y, z)), lit(vec3(xs.y, y, z)), lit(vec3(xs.z, y, z))); }

float lightAt(vec3 p) { // 0: in the shadow
    vec2 edge = abs(p.xy - 0.5);
    float near = clamp((0.5 - max(edge.x, edge.y)) * 20.0, 0.0, 1.0);
    if (near * sun.w == 0.0 || sunlit.r == 0.0) return 1.0; // about a quarter of all pixels need no lookup
    vec2 side = vec2(textureSize(shadows, 0));
#ifndef IN_A_HURRY
    // A tent filter hides the texels' steps. Each sample blends four texels, so four samples cover 3 x 3 texels, and nine 5 x 5.
    vec2 at = p.xy * side + 0.5, s = fract(at), texel = 1.0 / side, base = (floor(at) - 0.5) * texel;
    float light = 0.0;
    if (ground.w < 1.5) {
        vec2 w0 = 3.0 - 2.0 * s, w1 = 1.0 + 2.0 * s;
        vec2 a = base + ((2.0 - s) / w0 - 1.0) * texel, b = base + (s / w1 + 1.0) * texel;
        light = (w0.y * (w0.x * lit(vec3(a, p.z)) + w1.x * lit(vec3(b.x, a.y, p.z))) +
                 w1.y * (w0.x * lit(vec3(a.x, b.y, p.z)) + w1.x * lit(vec3(b, p.z)))) / 16.0;
    } else {
        vec2 w0 = 4.0 - 3.0 * s, w2 = 1.0 + 3.0 * s;
        vec2 a = base + ((3.0 - 2.0 * s) / w0 - 2.0) * texel, b = base + (3.0 + s) / 7.0 * texel, c = base + (s / w2 + 2.0) * texel;
        vec3 xs = vec3(a.x, b.x, c.x), weights = vec3(w0.x, 7, w2.x);
        light = dot(weights, w0.y * litRow(xs, a.y, p.z) + 7.0 * litRow(xs, b.y, p.z) + w2.y * litRow(xs, c.y, p.z)) / 144.0;
    }
    return 1.0 - sun.w * near * (1.0 - light);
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

float above(float value, float limit, float wide) { return clamp((value - limit) / wide + 0.5, 0.0, 1.0); } // a step one pixel wide

float chance(vec2 cell) { // 0 to 1, always the same for a cell
    vec2 p = fract(cell * vec2(0.3183, 0.3679) + vec2(0.71, 0.113)) * 23.0;
    return fract(p.x * p.y * (p.x + p.y) * 0.37);
}

float noise(vec2 at) { // 0 to 1, in smooth hills one unit apart
    vec2 cell = floor(at), s = fract(at);
    s = s * s * (3.0 - 2.0 * s);
    return mix(mix(chance(cell), chance(cell + vec2(1, 0)), s.x), mix(chance(cell + vec2(0, 1)), chance(cell + 1.0), s.x), s.y);
}

// Solid ground in the rain: alpha says how much it mirrors (see GroundShades.cpp). Hard ground has puddles, which are dark and mirror the sky.
void finishGround(vec3 light, vec2 site, bool isHard) {
    float wetness = seeThrough.y < 0.99 ? 0.0 : equator.w, puddle = 0.0;
    if (wetness > 0.0 && isHard) {
        vec2 at = site + 1.4 * sin(site.yx * vec2(0.43, 0.31));
        puddle = smoothstep(0.05, 0.4, sin(at.x * 0.83) * sin(at.y * 1.07) + 0.25 * sin(site.x * 2.3 + site.y * 1.9));
    }
    finish(mix(light, light * 0.6 + sky.rgb * 0.12, wetness * puddle));
    if (wetness > 0.0) result.a = isHard ? 0.4 + 0.6 * puddle : 0.0;
}
)";

// The vertex stage has already multiplied the color into both lights, so only the shadow is
// missing here.
const std::string PlainFragment = R"(
void main() { finish(shaded + sunlit * lightAt(shadowPlace)); }
)";

// These match what SolidVertex writes under PATTERNED, including flat, which hands over the value
// of one vertex without blending. Change both together.
const std::string PatternInputs = R"(
in vec3 spot;
in vec2 site;
flat in vec3 first, second;
flat in vec2 reach;
flat in vec2 pattern; // the middle two of the instance's Values: see Fill in Stage.cpp
flat in vec4 style;   // the instance's More
)";

// The place on the mesh arrives turned about the axis in More by the angle in its w, in degrees,
// so the bands move while the mesh stays put. Dividing by fwidth makes their edges about one pixel
// wide, and the small addend avoids a division by zero where the wave is even. Only tinted parts
// have a rolled.w above 0. A band leaves 0.55 of the squared light, which is about 0.74 after the
// root.
const std::string PaintFragment = R"(
in vec4 rolled;

void main() {
    float wave = sin(dot(rolled.xyz, vec3(1.5, 2.5, 3.5)) * 2.0);
    float band = clamp(wave / (fwidth(wave) + 1e-3) + 0.5, 0.0, 1.0) * rolled.w;
    finish((shaded + sunlit * lightAt(shadowPlace)) * (1.0 - band));
}
)";

// The line break matters, since another define may follow directly.
const std::string Together = "#define TOGETHER\n";

} // namespace

ShaderText SolidShader(Look look, bool isTogether) {
    // These two are unlit and skip SolidVertex and SolidFragment. They ignore isTogether and read
    // their instances from attributes, which fits their absence from SharingLooks.
    if (look == Look::Flat || look == Look::Mark) {
        std::string vertex = R"(
out vec4 color;
out vec2 along; // place on the mesh; share that is shown
void main() {
)";
        // Flat shows the mesh up to a share of its uv.x: with 0.25 in values.x, pixels beyond the
        // first quarter are dropped. Mark grows the mesh by half of values.x along outward. It
        // takes its depth from a point values.y metres further from the eye, multiplied by its own
        // w because the card divides by that later. Its place on the screen stays the same. The
        // fixed (0, 1) in along means that no pixel of a Mark is dropped.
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
        // Colors pass through as they are, neither squared nor rooted, so a tint for these looks
        // is given as shown.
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
    // Asked at each call, so the text follows the setting at that moment. Only the fragment stage
    // has branches for it.
    const std::string start = Graphics::IsInAHurry() ? ShaderStart + "#define IN_A_HURRY\n" : ShaderStart;
    // The defines stand behind ShaderStart, whose #version must open the text, and before the
    // pieces that test them. The fragment stage doesn't get the look's define; what differs there
    // comes in through color.
    auto text = [&](const char* define, const std::string& color) -> ShaderText {
        return {ShaderStart + (isTogether ? Together : "") + define + ShaderUnpacking + ShaderSeeing + ShaderPlacing + SolidVertex,
            start + ShaderUnpacking + SolidFragment + color};
    };
    // PatternInputs comes before the pattern's own text, which can then use both these inputs and
    // the helpers of SolidFragment.
    auto patterned = [&](const std::string& color) { return text("#define PATTERNED\n", PatternInputs + color); };
    switch (look) {
    case Look::Striped: return patterned(StripedFragment);
    case Look::Laid: return patterned(LaidFragment);
    case Look::Soil: return patterned(SoilFragment);
    case Look::Water: return patterned(WaterFragment);
    // Wall and Foot have other outputs than the patterns, so they go without PatternInputs and
    // their texts must declare the inputs they read.
    case Look::Wall: return text("#define WALL\n", WallFragment);
    case Look::Foot: return text("#define FOOT\n", FootFragment);
    case Look::Paint: return text("#define PAINT\n", PaintFragment);
    // Plain ends here; Flat and Mark have returned above.
    default: return text("", PlainFragment);
    }
}

// Writes depth alone, so the fragment stage is empty. It uses the true place without the bend, as
// SolidVertex does for its lookup, so both agree. The matrix toShadow yields 0 to 1 for reading
// the map, while drawing needs -1 to 1: 0.75 becomes 0.5. The w of 1 leaves out perspective, as
// the sun's rays are parallel.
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
