/*
 * Holds GLSL text that is joined into whole shaders. ShaderStart must come first because of its
 * #version line, and ShaderSeeing needs the Frame block declared there. A define such as TOGETHER
 * belongs between ShaderStart and ShaderPlacing. A vertex shader calls putIntoWorld before it
 * reads size, local, world or facing. With TOGETHER, 960 vec4 hold 160 instances of six each, and
 * seat 37 finds its first instance in the second byte of thingOfSeat[2].y.
 */
#pragma once

#include <string>

namespace Vantor::Platform {

// Pieces of source text that several shaders share.

inline const std::string ShaderStart = R"(#version 300 es
precision highp float;
precision highp sampler2DShadow;
layout(std140) uniform Frame {
    mat4 toClip, toShadow;
    vec4 eye;      // camera position; how much the world bends
    vec4 sun;      // direction of the sunlight; strength of the shadows
    vec4 sunColor; // squared, times its intensity; power of the bend
    vec4 sky, equator, ground; // ambient light, squared; sky: how far the night has switched lights on; equator: wetness; ground: quality, 0 to 2
    vec4 fog;      // as shown; 1: on
    vec4 fogRange; // metres: start, 1 / (end - start); seconds of game time
};
)";

// The abs is needed because pow is undefined for a negative base. With a bend of 0.001 and a power
// of 2, a point 100 metres away along x sinks by 10 metres. Fog rises in a smooth curve: a quarter
// of the way it has 0.16 of its strength, halfway 0.5.
inline const std::string ShaderSeeing = R"(
vec4 seen(vec3 point) { // only the screen position is bent; light, shadows and fog use the true point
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

// A highp float holds 24-bit whole numbers exactly. 16744448 splits into 255, 128 and 0, which
// become 1, 0.25 and 0.
inline const std::string ShaderUnpacking = R"(
vec3 unpack(float color) { // from 24 bits, squared
    vec3 c = mod(floor(vec3(color / 65536.0, color / 256.0, color)), 256.0) / 255.0;
    return c * c;
}
)";

// Stretches and places a mesh for each instance. With TOGETHER (see Medley), the instance data comes from a uniform block.
inline const std::string ShaderPlacing = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 offset;  // metres, not stretched
layout(location = 2) in vec3 normal;
layout(location = 3) in vec3 outward; // smooth, for outlines
layout(location = 4) in vec4 paint; // alpha: which tint applies
layout(location = 5) in vec2 uv;
#ifdef TOGETHER
layout(location = 6) in float number;
layout(std140) uniform Things {
    vec4 things[960];
    uvec4 thingOfSeat[64]; // a byte each
};
vec4 row0, row1, row2, tint, values, more;
#else
layout(location = 6) in vec4 row0;
layout(location = 7) in vec4 row1;
layout(location = 8) in vec4 row2;
layout(location = 9) in vec4 tint;
layout(location = 10) in vec4 values;
layout(location = 11) in vec4 more;
#endif

vec3 size, local, world, facing;

void putIntoWorld(float grown) {
#ifdef TOGETHER
    int seat = int(number), first = int(thingOfSeat[seat >> 4][(seat >> 2) & 3] >> ((seat & 3) * 8) & 255u);
    int at = (first + gl_InstanceID) * 6;
    row0 = things[at], row1 = things[at + 1], row2 = things[at + 2], tint = things[at + 3], values = things[at + 4], more = things[at + 5];
#endif
    vec3 x = vec3(row0.x, row1.x, row2.x), y = vec3(row0.y, row1.y, row2.y), z = vec3(row0.z, row1.z, row2.z);
    size = max(vec3(length(x), length(y), length(z)), 1e-5);
    mat3 turn = mat3(x / size.x, y / size.y, z / size.z);
    local = place * size + offset + outward * grown;
    world = vec3(row0.w, row1.w, row2.w) + turn * local;
    facing = normalize(turn * (normal / size));
}
)";

// Use these inside functions only: a static initializer in another source file might run before
// they are filled.
extern const std::string StripedFragment, LaidFragment, SoilFragment, WaterFragment, WallFragment, FootFragment;

} // namespace Vantor::Platform
