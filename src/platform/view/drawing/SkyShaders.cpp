#include "platform/view/drawing/Shaders.h"

#include "platform/view/drawing/ShaderParts.h"

namespace Vantor::Platform {

ShaderText ContactShader() {
    return {ShaderStart + ShaderSeeing + R"(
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
        ShaderStart + R"(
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
    return {ShaderStart + R"(
uniform mat4 toWorld; // from the camera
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

} // namespace Vantor::Platform
