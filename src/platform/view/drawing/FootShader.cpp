/*
 * Holds the part of a fragment shader that draws the foot of a see-through house. Pixels above the
 * foot are discarded, those outside the hollow get the usual light, and those inside follow the
 * view ray down into a room. `main` finds the room and its walls, `furnish` chooses boxes by the
 * room's kind and size, and `put` tests each box against the nearest hit so far, kept in `met` and
 * `found`. `finish`, `shaded`, `sunlit`, `lightAt` and `shadowPlace` have to be declared by the
 * text placed before this one.
 */
#include "platform/view/drawing/ShaderParts.h"

namespace Vantor::Platform {

// Depth is counted downwards from the cut, so a smaller `met` is nearer, and a box must be lower
// than Deep. At equal depth the box put first wins. A hollow of 4.4 metres to each side gives two
// rooms of 4.4, each reaching 2.13 from its middle, which leaves walls of 14 cm. Doorways exist
// only where there is a next room and lie near the far corner, away from the furniture at -reach.
// `start`, `slope` and the walls must be set before `furnish`. `fwidth` comes first because
// derivatives are undefined after a branch that differs between pixels.
const std::string FootFragment = R"(
in float overFoot;
in vec2 across;
in vec3 watched, roomLight;
flat in vec2 hollow;
flat in float isWorkplace;

// The rooms of a see-through house, cut off where its foot ends. They are painted ray by ray, and so cost no triangles.
const float Deep = 0.65; // metres from the cut to the floor
vec2 start, slope;       // where the ray meets the cut, from the middle of the room; metres that it moves for each metre down
float met = Deep;        // how far down it meets something
vec3 found;

const vec3 timber = vec3(0.4, 0.2, 0.08), ivory = vec3(0.85, 0.78, 0.62), white = vec3(0.95), teal = vec3(0.03, 0.36, 0.36),
    orange = vec3(0.8, 0.24, 0.05), gray = vec3(0.16, 0.2, 0.27), green = vec3(0.12, 0.4, 0.08);

void put(vec2 low, vec2 high, float height, vec3 color) { // a box on the floor
    vec2 a = (low - start) / slope, b = (high - start) / slope, enter = min(a, b), leave = max(a, b);
    float top = Deep - height, first = max(max(enter.x, enter.y), top);
    if (first >= min(met, min(leave.x, leave.y))) return;
    met = first;
    found = color * (first == top ? 1.0 : enter.x > enter.y ? 0.55 : 0.72);
}

void furnish(vec2 c, vec2 end, float kind) { // c: the corner where things stand; the doors are at the other ends of the walls
    if (min(end.x - c.x, end.y - c.y) < 2.9) { // a shed
        put(c + 0.1, c + vec2(0.9, 0.8), 0.6, timber);
        put(c + vec2(1.0, 0.1), c + vec2(1.6, 0.7), 0.4, orange);
    } else if (isWorkplace > 0.5) {
        put(c, vec2(end.x - 1.3, c.y + 0.5), 0.4, timber);
        put(c + vec2(0.1, 0.08), c + vec2(0.6, 0.42), 0.62, orange);
        put(c + vec2(0.7, 0.08), c + vec2(1.0, 0.42), 0.55, white);
        put(c + vec2(1.15, 0.08), c + vec2(1.7, 0.42), 0.64, teal);
        put(c + vec2(0.7, 1.5), c + vec2(2.3, 2.1), 0.5, kind < 0.5 ? teal : timber);
        put(c + vec2(0.9, 1.6), c + vec2(1.3, 2.0), 0.64, kind < 1.5 ? ivory : gray);
        put(vec2(end.x - 0.6, c.y + 0.1), vec2(end.x - 0.05, c.y + 0.7), 0.5, orange);
        put(vec2(end.x - 0.6, c.y + 0.85), vec2(end.x - 0.05, c.y + 1.4), 0.35, timber);
    } else if (kind < 0.5) { // to sleep in
        put(c + 1.0, c + 2.6, 0.02, orange);
        put(c + vec2(0.15, 0.0), c + vec2(1.75, 0.1), 0.64, timber);
        put(c + vec2(0.15, 0.1), c + vec2(1.75, 2.1), 0.26, timber);
        put(c + vec2(0.2, 0.1), c + vec2(1.7, 2.05), 0.4, ivory);
        put(c + vec2(0.17, 0.8), c + vec2(1.73, 2.08), 0.45, teal);
        put(c + vec2(0.3, 0.2), c + vec2(0.9, 0.6), 0.5, white);
        put(c + vec2(1.0, 0.2), c + vec2(1.6, 0.6), 0.5, white);
        put(vec2(end.x - 0.6, c.y), vec2(end.x, c.y + 1.6), 0.64, timber);
    } else if (kind < 1.5) { // to sit in
        put(c + vec2(0.3, 0.7), c + vec2(2.5, 2.4), 0.02, ivory);
        put(c + vec2(0.3, 0.0), c + vec2(2.3, 0.25), 0.64, orange);
        put(c + vec2(0.3, 0.0), c + vec2(2.3, 0.85), 0.34, orange);
        put(c + vec2(0.3, 0.0), c + vec2(0.5, 0.85), 0.5, orange);
        put(c + vec2(2.1, 0.0), c + vec2(2.3, 0.85), 0.5, orange);
        put(c + vec2(0.8, 1.3), c + vec2(1.8, 1.9), 0.32, timber);
        put(vec2(end.x - 0.5, c.y + 0.6), vec2(end.x, c.y + 1.9), 0.64, timber);
        put(vec2(end.x - 0.5, c.y + 0.05), vec2(end.x - 0.1, c.y + 0.45), 0.6, green);
    } else { // to cook and eat in
        put(c, vec2(end.x - 1.3, c.y + 0.6), 0.6, teal);
        put(c + vec2(0.1, 0.08), c + vec2(0.65, 0.52), 0.62, gray);
        put(c + vec2(1.0, 0.12), c + vec2(1.5, 0.48), 0.61, white);
        put(c + vec2(0.9, 1.3), c + vec2(2.3, 2.1), 0.5, timber);
        put(c + vec2(0.4, 1.5), c + vec2(0.8, 1.9), 0.32, orange);
        put(c + vec2(2.4, 1.5), c + vec2(2.8, 1.9), 0.32, orange);
        put(c + vec2(1.4, 2.2), c + vec2(1.8, 2.6), 0.32, orange);
    }
}

vec2 isBetween(vec2 at, vec2 from, vec2 to) { return step(from, at) * step(at, to); } // 1 or 0 for each axis

void main() {
    float wide = fwidth(across.x); // metres that a pixel covers
    if (overFoot > 0.0) discard;
    if (any(greaterThan(abs(across), hollow))) {
        finish(shaded + sunlit * lightAt(shadowPlace));
        return;
    }
    vec2 count = max(round(hollow / 2.2), 1.0), side = 2.0 * hollow / count, reach = side * 0.5 - 0.07;
    vec2 room = min(floor((across + hollow) / side), count - 1.0);
    start = across + hollow - (room + 0.5) * side;
    slope = watched.xz / max(-watched.y, 0.1);
    slope += (1.0 - step(1e-4, abs(slope))) * 1e-4; // never zero
    float kind = mod(room.x + 2.0 * room.y + floor(hollow.x + hollow.y), 3.0);

    // The walls, with doorways to the next rooms.
    vec2 doorFrom = reach - 1.15, doorTo = reach - 0.2;
    vec2 isDoor = isBetween(room + sign(start), vec2(0), count - 1.0) * isBetween(start, doorFrom, doorTo).yx;
    vec2 isOnWall = step(reach, abs(start));
    if (any(greaterThan(isOnWall - isDoor, vec2(0.5)))) {
        finish(ivory * roomLight);
        return;
    }
    vec2 wall = (sign(slope) * reach - start) / slope; // how far down the ray meets each
    vec2 isOpen = isBetween(room + sign(slope), vec2(0), count - 1.0) * isBetween(start + slope * wall.yx, doorFrom, doorTo).yx;
    vec3 paper = kind < 0.5 ? vec3(0.21, 0.35, 0.42) : kind < 1.5 ? vec3(0.52, 0.35, 0.15) : vec3(0.28, 0.42, 0.28);
    if (isOpen.x + isOnWall.x < 0.5 && wall.x < met) met = wall.x, found = paper;
    if (isOpen.y + isOnWall.y < 0.5 && wall.y < met) met = wall.y, found = paper * 1.2;
    furnish(-reach, reach, kind);
    if (met == Deep) {
        float board = (start.x + slope.x * Deep) / 0.4, seam = abs(fract(board) - 0.5);
        found = vec3(0.55, 0.33, 0.17) * (1.0 + 0.1 * sin(floor(board) * 2.4) - 0.25 * clamp((seam - 0.46) * 0.4 / wide + 0.5, 0.0, 1.0));
    }
    finish(found * roomLight);
}
)";

} // namespace Vantor::Platform
