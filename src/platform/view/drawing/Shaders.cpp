#include "platform/view/drawing/Shaders.h"

#include "platform/view/drawing/Graphics.h"

namespace Vantor::Platform {

namespace {

const std::string Start = R"(#version 300 es
precision highp float;
precision highp sampler2DShadow;
layout(std140) uniform Frame {
    mat4 toClip, toShadow;
    vec4 eye;      // where the camera stands; how much the world bends
    vec4 sun;      // where its light goes; strength of the shadows
    vec4 sunColor; // squared, times its intensity; power of the bend
    vec4 sky, equator, ground; // ambient light, squared; sky: how far the night has switched lights on
    vec4 fog;      // as shown; 1: on
    vec4 fogRange; // metres: start, 1 / (end - start); seconds of game time and of real time
};
)";

const std::string Seeing = R"(
vec4 seen(vec3 point) { // light, shadows and fog use the straight place, only this one is bent
    if (eye.w > 0.0) {
        vec2 away = abs(point.xz - eye.xz);
        point.y -= eye.w * (pow(away.x, sunColor.w) + pow(away.y, sunColor.w));
    }
    return toClip * vec4(point, 1);
}

float fogAt(vec3 point) {
    float share = clamp((distance(point, eye.xyz) - fogRange.x) * fogRange.y, 0.0, 1.0);
    return fog.a * share * share * (3.0 - 2.0 * share);
}
)";

// What all solid things share: a shape, stretched and placed for each instance.
const std::string Placing = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 offset;  // metres, not stretched
layout(location = 2) in vec3 normal;
layout(location = 3) in vec3 outward; // smooth, for outlines
layout(location = 4) in vec4 paint;   // alpha: whose color it is
layout(location = 5) in vec2 uv;
layout(location = 6) in vec4 row0;
layout(location = 7) in vec4 row1;
layout(location = 8) in vec4 row2;
layout(location = 9) in vec4 tint;
layout(location = 10) in vec4 values;
layout(location = 11) in vec4 more;

vec3 size, local, world, facing;

void putIntoWorld(float grown) {
    vec3 x = vec3(row0.x, row1.x, row2.x), y = vec3(row0.y, row1.y, row2.y), z = vec3(row0.z, row1.z, row2.z);
    size = max(vec3(length(x), length(y), length(z)), 1e-5);
    mat3 turn = mat3(x / size.x, y / size.y, z / size.z);
    local = place * size + offset + outward * grown;
    world = vec3(row0.w, row1.w, row2.w) + turn * local;
    facing = normalize(turn * (normal / size));
}
)";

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
    spot = abs(normal.y) > 0.5 ? vec3(local.xz, 1) : abs(normal.x) > 0.5 ? vec3(local.zy, 0) : vec3(local.xy, 0);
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

float lightAt(vec3 p) { // 0: in the shadow
    vec2 edge = abs(p.xy - 0.5);
    float near = clamp((0.5 - max(edge.x, edge.y)) * 20.0, 0.0, 1.0);
    vec2 side = vec2(textureSize(shadows, 0));
#ifdef HAS_CARD // each texture() blends four texels
    vec2 away = 0.75 / side;
    float light = texture(shadows, p + vec3(-away, 0)) + texture(shadows, p + vec3(away, 0)) + texture(shadows, p + vec3(away.x, -away.y, 0)) +
                  texture(shadows, p + vec3(-away.x, away.y, 0));
    return 1.0 - sun.w * near * (1.0 - light * 0.25);
#else
    vec2 at = p.xy * side - 0.5, share = fract(at);
    vec3 low = vec3((floor(at) + 0.5) / side, p.z);
    vec2 texel = 1.0 / side;
    float left = mix(texture(shadows, low), texture(shadows, low + vec3(0, texel.y, 0)), share.y);
    float right = mix(texture(shadows, low + vec3(texel.x, 0, 0)), texture(shadows, low + vec3(texel, 0)), share.y);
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

const std::string WallFragment = R"(
in vec2 spot;
in vec3 watched;
flat in vec3 first, second, side;
flat in vec4 wall, glassy;

const float GroundFloor = 3.6, Border = 0.11;

float chance(vec2 at) { return fract(sin(dot(at, vec2(12.9898, 78.233))) * 4375.85); }

void main() {
    vec2 wide = fwidth(spot) + 1e-4;
    vec3 trim = mix(first, vec3(1), 0.33);
    bool isShop = wall.w > 0.5 && spot.y < GroundFloor;
    float below = wall.w > 0.5 ? GroundFloor : 0.0;
    float floors = max(1.0, floor((wall.y - below) / 3.1 + 0.3));
    float high = isShop ? GroundFloor : (wall.y - below) / floors;
    float level = isShop ? -1.0 : floor((spot.y - below) / high);
    float margin = isShop ? 0.3 : 0.7;
    float columns = max(1.0, floor((wall.x - 2.0 * margin) / (isShop ? 3.6 : wall.z) + 0.5));
    float column = (wall.x - 2.0 * margin) / columns;
    float number = clamp(floor((spot.x - margin) / column), 0.0, columns - 1.0);
    vec2 at = vec2(spot.x - margin - number * column, isShop ? spot.y : spot.y - below - level * high);

    vec2 low = isShop ? vec2(0.15, 0.55) : vec2(column * 0.21, high * 0.26);
    vec2 top = isShop ? vec2(column - 0.15, 2.75) : vec2(column * 0.79, high * 0.8);
    float has = glassy.z * step(1.6, wall.x);
    float pane = has * within(at.x, low.x, top.x, wide.x) * within(at.y, low.y, top.y, wide.y);
    float frame = has * within(at.x, low.x - Border, top.x + Border, wide.x) * within(at.y, low.y - Border, top.y + Border, wide.y);
    float sill = has * within(at.x, low.x - 0.22, top.x + 0.22, wide.x) * within(at.y, low.y - 0.24, low.y - 0.02, wide.y);
    float below_ = has * within(at.x, low.x - 0.16, top.x + 0.16, wide.x) * within(at.y, low.y - 0.4, low.y - 0.24, wide.y);

    vec3 color = first * (1.0 - 0.3 * below_ * (isShop ? 0.0 : 1.0));
    color *= 1.0 - 0.25 * has * (isShop ? 0.0 : within(at.y, 0.0, 0.07, wide.y) * step(0.5, level + below));
    color = mix(color, trim, max(frame, isShop ? 0.0 : sill));
    if (wall.w > 0.5) color = mix(color, second, glassy.z * within(spot.y, 2.95, 3.55, wide.y) * within(spot.x, 0.3, wall.x - 0.3, wide.x));
    color *= 1.0 - 0.45 * glassy.z * clamp((0.44 - spot.y) / wide.y + 0.5, 0.0, 1.0);

    // Glass takes its light from the horizon, not from the sun.
    vec2 share = clamp((at - low) / (top - low), 0.0, 1.0);
    float which = chance(vec2(number + glassy.x, level + glassy.x * 3.0));
    vec3 horizon = fog.rgb * fog.rgb;
    vec3 glass = mix(vec3(0.026, 0.071, 0.13), vec3(0.17, 0.42, 0.561), share.y);
    float across = at.x - low.x - (at.y - low.y) * 0.55 - (top.x - low.x) * (0.1 + 0.3 * which);
    glass += 0.06 * within(across, 0.0, 0.3, wide.x + wide.y);
    float flatness = 1.0 - abs(dot(normalize(watched), side));
    glass = mix(glass * 1.25, vec3(0.75), 0.5 * flatness * flatness * flatness) * horizon;
    glass *= 1.0 - 0.35 * clamp((at.y - top.y + 0.16) / wide.y + 0.5, 0.0, 1.0); // the frame's shade
    float light = lightAt(shadowPlace);
    vec3 lit = shaded * mix(0.6, 1.0, max(1.0 - glassy.w, clamp(spot.y / 3.2, 0.0, 1.0))) + sunlit * light;
    if (!isShop && which < 0.33) {
        float blind = clamp((share.y - 0.35 - which) * (top.y - low.y) / wide.y + 0.5, 0.0, 1.0);
        glass = mix(glass, vec3(0.8, 0.697, 0.45) * lit * 0.62, blind);
    }
    float switchedOn = 0.8 * chance(vec2(level + 7.0, number + glassy.x)); // one after the other, while the evening comes
    float glow = isShop || which > 0.5 ? clamp((glassy.y - switchedOn) * 8.0, 0.0, 1.0) : 0.0;
    vec3 lamp = mix(vec3(0.92, 0.58, 0.22), vec3(0.95, 0.74, 0.42), chance(vec2(number + 3.0, level + glassy.x)));
    lamp *= 0.45 + 0.6 * share.y - (isShop ? 0.0 : 0.3 * smoothstep(0.3, 0.5, abs(share.x - 0.5))); // a lamp above, curtains at the sides
    glass = mix(glass, lamp, glow);
    finish(mix(color * lit, glass, pane));
}
)";

} // namespace

ShaderText SolidShader(Look look) {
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
        return {Start + Seeing + Placing + vertex, Start + R"(
in vec4 color;
in vec2 along;
out vec4 result;
void main() {
    if (along.x > along.y) discard;
    result = color;
}
)"};
    }
    const std::string start = Graphics::HasCard() ? Start + "#define HAS_CARD\n" : Start;
    std::string define = look == Look::Patterned ? "#define PATTERNED\n"
                         : look == Look::Wall    ? "#define WALL\n"
                         : look == Look::Paint   ? "#define PAINT\n"
                                                 : "";
    const std::string& color = look == Look::Patterned ? PatternedFragment
                               : look == Look::Wall    ? WallFragment
                               : look == Look::Paint   ? PaintFragment
                                                       : PlainFragment;
    return {Start + define + Seeing + Placing + SolidVertex, start + SolidFragment + color};
}

ShaderText ShadowShader() {
    return {Start + Placing + R"(
void main() {
    putIntoWorld(0.0);
    gl_Position = vec4((toShadow * vec4(world, 1)).xyz * 2.0 - 1.0, 1);
}
)",
        Start + "void main() {}"};
}

ShaderText ContactShader() {
    return {Start + Seeing + R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 offset; // 1 outside of what stands there
layout(location = 6) in vec4 row0;   // middle, sine of its turn
layout(location = 7) in vec4 row1;   // half size, width of the fading, strength
layout(location = 8) in vec4 row2;   // cosine
layout(location = 9) in vec4 tint;
out vec2 outside;
out vec4 color;
void main() {
    vec2 flatPlace = place.xz * 2.0 * row1.xy + offset.xz * row1.z;
    vec3 world = row0.xyz + vec3(flatPlace.x * row2.x + flatPlace.y * row0.w, 0, flatPlace.y * row2.x - flatPlace.x * row0.w);
    outside = offset.xz;
    color = tint * row1.w * (1.0 - fogAt(world));
    gl_Position = seen(world);
    vec4 nearer = seen(world - normalize(world - eye.xyz) * 0.12); // wins against the ground below, however that is cut
    gl_Position.z = nearer.z / nearer.w * gl_Position.w;
}
)",
        Start + R"(
in vec2 outside;
in vec4 color;
out vec4 result;
void main() {
    float share = max(0.0, 1.0 - length(outside));
    float grain = fract(dot(gl_FragCoord.xy, vec2(0.7549, 0.5698))) - 0.5; // else the steps of a dark color show as rings
    result = color * share * (share + grain * 0.04);
}
)"};
}

ShaderText SkyShader() {
    return {Start + R"(
uniform mat4 toWorld; // from the camera
uniform vec2 extent;  // of the picture, one metre ahead
out vec3 ray;
void main() {
    vec2 corner = vec2(gl_VertexID == 2 ? 3 : -1, gl_VertexID == 1 ? 3 : -1);
    ray = mat3(toWorld) * vec3(corner * extent, 1);
    gl_Position = vec4(corner, 1, 1);
}
)",
        Start + R"(
uniform vec4 top, sunTint; // its color; strength
uniform vec2 sunSize;      // degrees; share of the night
in vec3 ray;
out vec4 result;

float chance(vec3 at) { return fract(sin(dot(at, vec3(12.9898, 78.233, 37.719))) * 4375.85); }

void main() {
    vec3 way = normalize(ray);
    float height = clamp(way.y * 1.6, 0.0, 1.0);
    vec3 color = mix(fog.rgb, top.rgb, sqrt(height) * (1.0 - exp(-height * 6.0)));
    float apart = degrees(acos(clamp(-dot(way, sun.xyz), -1.0, 1.0)));
    color = mix(color, sunTint.rgb, clamp((sunSize.x - apart) * 4.0, 0.0, 1.0) * min(1.0, sunTint.a));
    color += sunTint.rgb * sunTint.a * 0.15 * exp(-apart / max(sunSize.x, 0.1) * 0.5);
    vec2 above = way.xz / (abs(way.y) + 0.15) * 1.9 + fogRange.z * 0.004; // where the clouds go by
    float cloud = sin(above.x) + sin(above.y * 1.7 + 1.4 * sin(above.x * 1.3)) + 0.35 * sin(above.x * 3.7 + above.y * 4.9);
    cloud = clamp((cloud - 1.0) * 6.0, 0.0, 1.0) * clamp(way.y * 9.0 - 0.3, 0.0, 1.0);
    color = mix(color, mix(fog.rgb, vec3(1), 0.6 - 0.5 * sunSize.y), 0.75 * cloud);
    vec3 cell = floor(way * 90.0);
    float star = step(0.996, chance(cell)) * clamp(1.0 - 3.0 * distance(way * 90.0, cell + 0.5), 0.0, 1.0);
    result = vec4(color + star * sunSize.y * height * (1.0 - cloud), 1);
}
)"};
}

ShaderText SheetShader(SheetLook look) {
    bool isInWorld = look == SheetLook::World;
    std::string vertex = isInWorld ? Start + Seeing : "#version 300 es\nprecision highp float;\nuniform mat4 toClip;\n";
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
        fragment += R"(
void main() {
    result = color * texture(pictures, at.xy);
    float away = at.z + at.w * 0.35; // a slanting band through the middle
    result.rgb += 0.55 * clamp(1.0 - abs(away) * 8.0, 0.0, 1.0);
}
)";
        break;
    case SheetLook::Blur:
        fragment += R"(
uniform vec2 screen; // pixels
void main() { result = vec4(color.rgb * texture(pictures, gl_FragCoord.xy / screen).rgb, color.a); }
)";
        break;
    case SheetLook::Map:
        fragment += R"(
uniform vec4 districts[16], kinds[16]; // colors; a district's alpha is how strongly it shows
uniform vec4 limits;       // how many of each there are; the district that the wave fills, -1: all; its radius
uniform vec4 center, fill; // of the wave, in the world

void main() {
    vec4 number = texture(pictures, at.xy);
    int district = int(number.r * 255.0 + 0.5), kind = int(number.g * 255.0 + 0.5);
    vec4 land = kinds[clamp(kind, 0, int(limits.y) - 1)];
    result = vec4(land.rgb, number.a * land.a) * color;
    if (district == 0) return; // outside of all
    int slot = clamp(district - 1, 0, int(limits.x) - 1);
    vec4 shown = districts[slot];
    bool isFilled = limits.w > 0.0 && distance(world.xy, center.xy) < limits.w && (limits.z < 0.0 || slot == int(limits.z));
    if (isFilled) shown = fill;
    result.rgb = mix(result.rgb, shown.rgb * color.rgb, 0.6 * shown.a);
}
)";
        break;
    }
    return {vertex, fragment};
}

} // namespace Vantor::Platform
