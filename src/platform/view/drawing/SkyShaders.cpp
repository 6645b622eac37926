/*
 * Holds the shaders for soft patches on the ground around objects and for the sky. The patches are
 * instanced: each instance brings its place, size and tint, and the fragment part fades it out
 * toward the rim. The sky takes no vertex data at all; it turns each pixel into a view ray and
 * computes the gradient, sun, clouds and stars from that. Both build on ShaderStart, which
 * supplies the fog and sun values they read.
 */
#include "platform/view/drawing/Shaders.h"

#include "platform/view/drawing/ShaderParts.h"

namespace Vantor::Platform {

// A place of 0.5 times twice a half size of 3 m lies 3 m out, and offset adds the fade's width on
// top, so the fade is equally wide around any footprint. The depth bias borrows just the depth of
// a point 0.12 nearer to the eye; multiplying by w undoes the later division. Halfway out, share
// is 0.5 and the patch keeps a quarter of its color. The grain dies away at the rim, so no
// speckled border shows.
ShaderText ContactShader() {
    return {ShaderStart + ShaderSeeing + R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 offset; // 1 on the fading rim, outside the object's footprint
layout(location = 6) in vec4 row0;   // center; sine of its rotation
layout(location = 7) in vec4 row1;   // half size, width of the fade, strength
layout(location = 8) in vec4 row2;   // cosine of its rotation
layout(location = 9) in vec4 tint;
out vec2 outside;
out vec4 color;
void main() {
    vec2 flatPlace = place.xz * 2.0 * row1.xy + offset.xz * row1.z;
    vec3 world = row0.xyz + vec3(flatPlace.x * row2.x + flatPlace.y * row0.w, 0, flatPlace.y * row2.x - flatPlace.x * row0.w);
    outside = offset.xz;
    color = tint * row1.w * (1.0 - fogAt(world));
    gl_Position = seen(world);
    vec4 nearer = seen(world - normalize(world - eye.xyz) * 0.12); // a depth bias: stays above the ground, however that is triangulated
    gl_Position.z = nearer.z / nearer.w * gl_Position.w;
}
)",
        ShaderStart + R"(
in vec2 outside;
in vec4 color;
out vec4 result;
void main() {
    float share = max(0.0, 1.0 - length(outside));
    float grain = fract(dot(gl_FragCoord.xy, vec2(0.7549, 0.5698))) - 0.5; // dithering, or a dark color would show bands
    result = color * max(0.0, share * share + grain * 0.03 * min(1.0, share * 8.0));
}
)"};
}

// Vertices 0 to 2 land on (-1, -1), (-1, 3) and (3, -1), one triangle that covers the whole
// picture. Its depth of 1 is the far plane, so nearer things stay in front under a depth test.
ShaderText SkyShader() {
    // At a height of 0.1 the gradient is already about half way to the top color. The sun's rim
    // blends over a quarter of a degree. The sines take whole multiples of the heading and the
    // puffs wrap after 13, so no seam shows where atan jumps. The last step drops about a quarter
    // of the puffs. Around 4 in 1000 cells hold a star, which fades near the horizon, behind
    // clouds and by day.
    return {ShaderStart + R"(
uniform mat4 toWorld; // from camera space
uniform vec2 extent;  // of the picture, one metre ahead
out vec3 ray;
void main() {
    vec2 corner = vec2(gl_VertexID == 2 ? 3 : -1, gl_VertexID == 1 ? 3 : -1);
    ray = mat3(toWorld) * vec3(corner * extent, 1);
    gl_Position = vec4(corner, 1, 1);
}
)",
        ShaderStart + R"(
uniform vec4 top, sunTint; // its color; strength
uniform vec3 more;         // width of the sun in degrees; share of the night; how far the horizon lies below eye level
in vec3 ray;
out vec4 result;

float chance(vec3 at) { return fract(sin(dot(at, vec3(12.9898, 78.233, 37.719))) * 4375.85); }

void main() {
    vec3 way = normalize(ray);
    float height = max(0.0, way.y + more.z * length(way.xz));
    vec3 color = mix(fog.rgb, top.rgb, 1.0 - exp(-7.0 * height));
    float apart = degrees(acos(clamp(-dot(way, sun.xyz), -1.0, 1.0)));
    color = mix(color, sunTint.rgb, clamp((more.x - apart) * 4.0, 0.0, 1.0) * min(1.0, sunTint.a));
    color += sunTint.rgb * sunTint.a * 0.15 * exp(-apart / max(more.x, 0.1) * 0.5);
    float heading = atan(way.x, way.z) + fogRange.z * 0.002; // clouds line the horizon and circle slowly
    float heap = smoothstep(-0.4, 1.3, sin(heading * 3.0) + 0.6 * sin(heading * 7.0 + 1.0));
    float tops = heap * (0.05 + 0.035 * abs(sin(heading * 13.0)) + 0.02 * abs(sin(heading * 29.0 + 1.0)));
    float cloud = smoothstep(0.0, 0.008, tops - height) * smoothstep(0.0, 0.07, height);
    const float Puffs = 13.0; // single clouds sail higher up, flat below and round above
    float round_ = heading * Puffs / 6.2832, which = mod(floor(round_), Puffs), luck = chance(vec3(which, 1, 2)), other = fract(luck * 37.0);
    vec2 at = vec2((fract(round_) - 0.5) * 0.48, height - 0.13 - 0.24 * luck) / (0.05 + 0.03 * other);
    float puff = max(1.0 - length(at), max(0.7 - length(at - vec2(0.95, -0.1)), 0.62 - length(at + vec2(1.0, 0.15))));
    cloud = max(cloud, 0.75 * smoothstep(0.0, 0.12, puff) * smoothstep(-0.3, 0.1, at.y) * step(0.25, fract(luck * 91.0)));
    color = mix(color, mix(fog.rgb, vec3(1), 0.8 - 0.7 * more.y), cloud);
    vec3 cell = floor(way * 90.0);
    float star = step(0.996, chance(cell)) * clamp(1.0 - 3.0 * distance(way * 90.0, cell + 0.5), 0.0, 1.0);
    result = vec4(color + star * more.y * min(1.0, 2.0 * height) * (1.0 - cloud), 1);
}
)"};
}

} // namespace Vantor::Platform
