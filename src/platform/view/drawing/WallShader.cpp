/*
 * Paints a house's walls and roofs in one fragment shader, with windows, shop fronts and bricks
 * computed instead of modelled. glassy.z chooses the path: 1 is a wall with windows, 2 a felt
 * roof, and anything else stays plain. The coordinates differ between them: on a wall, spot runs
 * in metres from a lower corner and wall.xy is the full size, but on a roof spot starts in the
 * middle and wall.xy is half the size. glassy.x is the seed that makes houses differ, so it must
 * stay constant across a house, or felt and windows would change within it.
 */
#include "platform/view/drawing/ShaderParts.h"

namespace Vantor::Platform {

const std::string WallFragment = R"(
in vec2 spot;
in vec3 watched;
flat in vec3 first, second, side;
flat in vec4 wall, glassy;
flat in float course;

const float GroundFloor = 3.6, Border = 0.11;

// Strips of roofing felt, in a color that differs from house to house, inside a gutter.
vec3 roofing(vec2 wide) {
    float house = fract(glassy.x * 3.7), pixel = max(wide.x, wide.y), clear = clamp(0.12 / pixel, 0.0, 1.0);
    vec3 felt = house < 0.3 ? vec3(0.17, 0.19, 0.23) : house < 0.55 ? vec3(0.33, 0.17, 0.12) : house < 0.8 ? vec3(0.14, 0.23, 0.22) : vec3(0.33, 0.29, 0.24);
    vec2 at = (wall.x > wall.y ? spot.yx : spot) / vec2(4.2, 1.1);
    at.x += fract(floor(at.y) * 0.382);
    vec2 inside = (0.5 - abs(fract(at) - 0.5)) * vec2(4.2, 1.1);
    float which = chance(floor(at) + floor(glassy.x));
    felt *= 0.82 + 0.16 * which + 0.22 * (DETAILED ? noise(spot * 0.4 + glassy.x) : 0.5) - (which > 0.93 ? 0.28 : 0.0);
    felt *= 1.0 + clear * (0.14 * above(0.1, inside.y, pixel) - 0.42 * above(0.025, min(inside.x, inside.y), pixel));
    vec2 toEdge = wall.xy - abs(spot);
    float depth = min(toEdge.x, toEdge.y);
    felt = mix(vec3(0.3, 0.31, 0.33), felt * mix(0.72, 1.0, smoothstep(0.5, 1.3, depth)), above(depth, 0.55, pixel));
    return mix(mix(first, vec3(1), 0.3), felt, above(depth, 0.25, pixel));
}

// Bricks, or the clouds of plaster.
vec3 facing(vec2 wide) {
    if (!DETAILED) return first;
    if (course == 0.0) return first * (0.95 + 0.1 * noise(spot * 0.7 + glassy.x));
    vec2 size = vec2(2.4, 1) * course, at = spot / size;
    at.x += fract(floor(at.y) * 0.5);
    vec2 joints = 1.0 - clamp(((0.5 - abs(fract(at) - 0.5)) * size - 0.012) / wide + 0.5, 0.0, 1.0);
    float clear = clamp(course / max(wide.x, wide.y) * 0.3 - 0.5, 0.0, 1.0);
    return mix(first * (1.0 + 0.24 * clear * (chance(floor(at)) - 0.5)), mix(first, vec3(0.6), 0.3), 0.7 * clear * max(joints.x, joints.y));
}

void main() {
    vec2 wide = fwidth(spot) + 1e-4;
    float light = lightAt(shadowPlace);
    vec3 lit = shaded * mix(0.6, 1.0, max(1.0 - glassy.w, clamp(spot.y / 3.2, 0.0, 1.0))) + sunlit * light;
    if (glassy.z != 1.0) {
        finish((glassy.z == 2.0 ? roofing(wide) : first) * lit);
        return;
    }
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
    float has = step(1.6, wall.x);
    float pane = has * within(at.x, low.x, top.x, wide.x) * within(at.y, low.y, top.y, wide.y);
    float frame = has * within(at.x, low.x - Border, top.x + Border, wide.x) * within(at.y, low.y - Border, top.y + Border, wide.y);
    float sill = has * within(at.x, low.x - 0.22, top.x + 0.22, wide.x) * within(at.y, low.y - 0.24, low.y - 0.02, wide.y);
    float below_ = has * within(at.x, low.x - 0.16, top.x + 0.16, wide.x) * within(at.y, low.y - 0.4, low.y - 0.24, wide.y);

    vec3 color = facing(wide) * (1.0 - 0.3 * below_ * (isShop ? 0.0 : 1.0));
    float cornerStone = fract(spot.y / 0.9) < 0.5 ? 0.42 : 0.26;
    if (!isShop && wall.y > 3.5) color = mix(color, mix(first, trim, 0.6), above(cornerStone, min(spot.x, wall.x - spot.x), wide.x));
    float bars = max(within(at.x, column * 0.5 - 0.03, column * 0.5 + 0.03, wide.x), within(at.y, high * 0.62, high * 0.62 + 0.05, wide.y));
    if (!isShop) pane *= 1.0 - bars;
    color *= 1.0 - 0.25 * has * (isShop ? 0.0 : within(at.y, 0.0, 0.07, wide.y) * step(0.5, level + below));
    color = mix(color, trim, max(frame, isShop ? 0.0 : sill));
    if (wall.w > 0.5) color = mix(color, second, within(spot.y, 2.95, 3.55, wide.y) * within(spot.x, 0.3, wall.x - 0.3, wide.x));
    color *= 1.0 - 0.45 * clamp((0.44 - spot.y) / wide.y + 0.5, 0.0, 1.0);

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
    if (!isShop && which < 0.33) {
        float blind = clamp((share.y - 0.35 - which) * (top.y - low.y) / wide.y + 0.5, 0.0, 1.0);
        glass = mix(glass, vec3(0.8, 0.697, 0.45) * lit * 0.62, blind);
    }
    float switchedOn = 0.8 * chance(vec2(level + 7.0, number + glassy.x)); // one after the other, while the evening comes
    float glow = isShop || which > 0.5 ? clamp((glassy.y - switchedOn) * 8.0, 0.0, 1.0) : 0.0;
    vec3 lamp = mix(vec3(0.92, 0.58, 0.22), vec3(0.95, 0.74, 0.42), chance(vec2(number + 3.0, level + glassy.x)));
    lamp *= 0.45 + 0.6 * share.y - (isShop ? 0.0 : 0.3 * smoothstep(0.3, 0.5, abs(share.x - 0.5))); // a lamp above, curtains at the sides
    glass = mix(glass, lamp, glow);
    // A house that turns see-through loses its windows: close to the camera they would lie over the street as large panes.
    finish(mix(first * lit, mix(color * lit, glass, pane), smoothstep(0.3, 1.0, seeThrough.y)));
}
)";

} // namespace Vantor::Platform
