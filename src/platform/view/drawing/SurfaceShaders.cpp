/*
 * Paints stripes, laid stones, soil and water pixel by pixel, in four fragment shaders kept as
 * text. None of the strings is a whole shader: they use names such as spot, style, above and
 * chance without declaring them, so they compile only behind text that does. Each main measures a
 * pixel's footprint with fwidth, mixes a color from first and second, multiplies it by the shaded
 * and sunlit light, and ends in finish or finishGround. What pattern and style mean differs from
 * shader to shader, so whoever fills them must know which one will run. Only the water moves with
 * time.
 */
#include "platform/view/drawing/ShaderParts.h"

// The patterns of ground, masonry and water. All are computed, in metres, so a surface of any size needs no picture. Details fade out
// before they get smaller than a pixel, or they would flicker.

namespace Vantor::Platform {

// The distance from the middle of the stripe decides the color. With a period of 2 m and a share
// of 0.25, the stripe in the second color is 0.5 m wide and centred on spot.x = 1, where fract
// gives 0.5 and the distance is 0. Once a pixel covers half a period, the stripe starts to give
// way to the plain share, and at a full period only that is left, so the average color stays the
// same from afar. The lower limit of the period prevents a division by zero.
const std::string StripedFragment = R"(
void main() {
    float period = max(pattern.x, 1e-3), share = style.x, wide = fwidth(spot.x) + 1e-4;
    float at = abs(fract(spot.x / period) - 0.5) * period;
    float stripe = mix(above(period * share * 0.5, at, wide), share, clamp(wide / period * 2.0 - 1.0, 0.0, 1.0));
    finish(mix(first, second, stripe) * (shaded + sunlit * lightAt(shadowPlace)));
}
)";

// stoneAt finds the stone by arithmetic. Herringbone repeats every four cells along a row: cells
// (0,0) and (1,0) give turns 0 and 1 and share the corner (0,0) of a 2 by 1 stone, while (3,0) and
// (3,1) give turns 3 and 2 and share an upright one. In courses, odd rows shift by half a stone,
// so x = 0.5 in row 1 belongs to the stone from -1 to 1. Variety has full strength at 5.6 pixels
// per width and is gone at 1.6. The border replaces the stone before offset is taken, so joints
// follow it.
const std::string LaidFragment = R"(
const float Slabs = 0.0, Courses = 1.0, Herringbone = 2.0, Setts = 3.0, Planks = 4.0, Tiles = 5.0;

// The stone at a point: its corner and its size, in units of a stone's width.
vec4 stoneAt(vec2 p, float bond) {
    if (bond == Herringbone) {
        vec2 cell = floor(p);
        float turn = mod(cell.x - cell.y, 4.0);
        return vec4(cell - vec2(turn == 1.0, turn == 2.0), turn < 1.5 ? vec2(2, 1) : vec2(1, 2));
    }
    float row = floor(p.y), span = bond == Courses ? 2.0 : bond == Setts ? 1.4 : bond == Planks ? 9.0 : bond == Tiles ? 0.7 : 1.0;
    float shift = bond == Slabs ? 0.0 : bond == Setts || bond == Planks ? fract(row * 0.382) : fract(row * 0.5);
    return vec4((floor(p.x / span + shift) - shift) * span, row, span, 1);
}

void main() {
    float width = max(pattern.x, 1e-3), border = pattern.y, bond = style.x, variety = style.y, wear = style.z;
    vec2 at = spot.xy, wide = fwidth(at) + 1e-4;
    float pixel = max(wide.x, wide.y), clear = clamp(width / pixel * 0.25 - 0.4, 0.0, 1.0);
    if (spot.z < 0.5) bond = Courses; // upright
    if (bond == Tiles) at.y = abs(at.y); // downwards from the ridge
    vec4 stone = stoneAt(at / width, bond) * width;

    // Along the edge runs a row of darker stones.
    vec2 toEdge = reach - abs(at);
    bool isBorder = spot.z > 0.5 && border > 0.0 && min(toEdge.x, toEdge.y) < border && min(reach.x, reach.y) > border * 2.5;
    if (isBorder) {
        vec2 along = floor(at / (border * 2.0)) * border * 2.0, across = sign(at) * (reach - border * 0.5) - border * 0.5;
        stone = toEdge.x < toEdge.y ? vec4(across.x, along.y, border, border * 2.0) : vec4(along.x, across.y, border * 2.0, border);
    }
    vec2 offset = at - stone.xy - stone.zw * 0.5, inside = stone.zw * 0.5 - abs(offset);
    float which = chance(floor(stone.xy / width * 4.0 + 0.37)), other = fract(which * 37.0);
    vec3 color = isBorder ? mix(first, second, 0.75) : first;
    color *= 1.0 + clear * variety * ((which - 0.5) + (other - 0.5) * vec3(0.3, 0, -0.3));
    color = mix(color, second, clear * step(1.0 - variety * 0.25, other) * 0.6);

    float gap = bond == Setts ? 0.03 : 0.014 + 0.006 * min(width, 2.0);
    vec2 joints = (1.0 - clamp((inside - gap) / wide + 0.5, 0.0, 1.0)) * min(vec2(1), gap * 3.0 / wide);
    vec2 bevels = (1.0 - clamp((inside - gap * 2.6) / wide + 0.5, 0.0, 1.0)) * min(vec2(1), gap * 2.0 / wide);
    float joint = max(joints.x, joints.y);
    if (DETAILED) color *= 1.0 + 0.09 * dot(bevels, sign(offset) * vec2(-1, spot.z < 0.5 ? 1 : -1));
    if (DETAILED && bond == Setts && !isBorder)
        joint = max(joint, clear * above(length(max(width * 0.36 - inside, 0.0)), width * 0.36 - gap, pixel));
    if (bond == Tiles) color *= 1.0 + clear * (0.45 * offset.y / width - 0.5 * offset.x * offset.x / (width * width * 0.25) + 0.08);
    if (DETAILED && bond == Planks) {
        color *= 1.0 + 0.12 * clear * (noise(vec2(at.x * 0.9, at.y * 16.0) + which * 40.0) - 0.5);
        joint = max(joint, clear * above(0.022, length(vec2(inside.x - 0.12, abs(offset.y) - width * 0.22)), pixel)); // nails
    }
    if (DETAILED && wear > 0.0) {
        float broad = noise(site * 0.17), fine = noise(site * 1.3);
        color *= 1.0 + wear * (0.2 * (broad - 0.5) - 0.07 * above(broad * 0.75 + fine * 0.25, 0.66, pixel * 0.3));
        float crack = abs(offset.x * (which - 0.5) * 2.0 + offset.y * (other < wear * 0.06 ? 0.8 : -0.8) + (fine - 0.5) * 0.7);
        if (other < wear * 0.12 && width > 0.8) joint = max(joint, above(0.014, crack, pixel) * min(1.0, 0.03 / pixel));
    }
    if (pattern.x > 0.0) color = mix(color, second * 0.86, joint);
    finishGround(color * (shaded + sunlit * lightAt(shadowPlace)), site, style.w > 0.5 && spot.z > 0.5);
}
)";

const std::string SoilFragment = R"(
const float Earth = 0.0, Grass = 1.0, Sand = 2.0, Asphalt = 3.0;

vec3 grassNow(vec3 color) { // duller at night, or lamps turn it glaring yellow-green
    return mix(color, vec3(dot(color, vec3(0.45, 0.5, 0.05))) * vec3(1.1, 1, 0.72), 0.6 * pow(sky.w, 4.0));
}

// Adds one tuft, flower or pebble at most to each cell of a grid.
vec3 strewn(vec3 color, float kind, vec2 turned, float patches, float broad, float pixel, float clear) {
    const float Cell = 0.5;
    vec2 cell = floor(turned / Cell);
    float which = chance(cell), other = fract(which * 37.0);
    vec2 offset = turned - (cell + 0.25 + 0.5 * vec2(other, fract(which * 91.0))) * Cell;
    if (kind == Grass) {
        vec2 way = normalize(vec2(other - 0.5, 0.45));
        vec2 leaf = vec2(dot(offset, way), dot(offset, vec2(-way.y, way.x)));
        float blades = above(0.02 - 0.12 * abs(leaf.x), abs(abs(leaf.y) - 0.3 * (leaf.x + 0.12)), pixel) * step(abs(leaf.x), 0.11);
        color *= 1.0 + clear * blades * (which < 0.3 ? -0.26 : which < 0.5 ? 0.28 : 0.0);
        float flower = step(0.97 - 0.1 * step(0.68, broad), which) * above(0.042, length(offset), pixel);
        color = mix(color, other < 0.6 ? vec3(0.85, 0.85, 0.75) : vec3(0.9, 0.65, 0.08), clear * flower);
    } else {
        float radius = (kind == Earth ? 0.03 + 0.06 * other * other : 0.028) * step(which, kind == Earth ? 0.15 + 0.5 * patches : 0.2);
        float strength = radius > 0.0 ? clear * (kind == Earth ? 1.0 : 0.6) : 0.0;
        color *= 1.0 - 0.25 * strength * above(radius, length(offset - vec2(0.005, 0.028)), pixel);
        color = mix(color, first * (0.75 + 0.7 * fract(which * 53.0)), strength * above(radius, length(offset), pixel));
    }
    return color;
}

void main() {
    float size = max(pattern.x, 1e-3), kind = style.x, wear = style.z;
    vec2 wide = fwidth(site) + 1e-4;
    float pixel = max(wide.x, wide.y), clear = clamp(0.09 / pixel - 0.5, 0.0, 1.0);
    vec2 turned = mat2(0.8, 0.6, -0.6, 0.8) * site; // or the patches would line up with the streets
    float medium = noise(turned / size), broad = 0.5, fine = medium;
    if (DETAILED) broad = noise(site * (0.22 / size)), fine = noise(turned.yx * (3.1 / size));
    float patches = medium * 0.72 + fine * 0.28, soft = fwidth(patches) + 1e-3;
    vec3 color = mix(first, second, above(patches, 0.56, soft));
    color = mix(color, first * 1.7 - second * 0.7, above(0.3, patches, soft));
    color *= 1.0 + (broad - 0.5) * (kind == Grass ? vec3(0.42, 0.2, 0.05) : vec3(0.16));

    if (DETAILED && clear > 0.0) color = strewn(color, kind, turned, patches, broad, pixel, clear);
    if (DETAILED && kind == Sand) color *= 1.0 + 0.05 * clear * smoothstep(0.2, 0.7, broad) * sin(turned.y * 9.0 + patches * 16.0);
    if (DETAILED && kind == Asphalt) { // repairs, trenches of pipes, and cracks filled with tar
        color *= 1.0 + wear * (broad - 0.5) * vec3(0.5, 0.42, 0.3);
        vec2 plot = floor(site / 7.0);
        float luck = chance(plot + 11.0);
        vec2 beyond = abs(site - (plot + 0.3 + 0.4 * fract(luck * vec2(17, 29))) * 7.0) - 0.5 - 1.3 * fract(luck * vec2(43, 71));
        float outside = luck < wear * 0.34 ? max(beyond.x, beyond.y) : 9.0;
        color *= 1.0 + above(0.0, outside, pixel) * (luck < wear * 0.14 ? 0.3 : -0.3) - 0.2 * clear * above(0.03, abs(outside), pixel);
        vec2 span = floor(site / 19.0), trench = abs(site - (span + 0.5) * 19.0 - 5.0 * (chance(span.yx + 3.0) - 0.5)) - 0.45;
        float dug = chance(span + 5.0), beside = dug < wear * 0.3 ? trench.x : dug < wear * 0.6 ? trench.y : 9.0;
        color *= 1.0 - 0.2 * above(0.0, beside, pixel) - 0.2 * clear * above(0.03, abs(beside), pixel);
        color *= 1.0 - 0.22 * wear * clear * smoothstep(0.5, 0.7, broad) * above(0.005, abs(patches - 0.56), soft);
        // Wheels polish the two lanes of a street, and oil drips between them.
        float middle = min(reach.x, reach.y), across = reach.x < reach.y ? spot.x : spot.y;
        float fromLane = abs(abs(across) - middle * 0.5);
        if (middle > 4.0 && middle < 8.0 && max(reach.x, reach.y) > middle * 3.0)
            color *= 1.0 + wear * (0.26 * smoothstep(0.5, 0.15, abs(fromLane - 0.85)) - 0.3 * (0.4 + fine) * smoothstep(0.5, 0.0, fromLane));
    }
    if (kind == Grass) color = grassNow(color);
    if (style.y >= 0.0) { // the verge grows over the edge
        vec2 toEdge = reach - abs(spot.xy);
        float depth = min(toEdge.x, toEdge.y) - (0.1 + fine * fine * 0.6) * min(1.0, min(reach.x, reach.y) * 0.5);
        vec3 verge = unpack(style.y);
        if (verge.g > verge.r) verge = grassNow(verge);
        color = mix(verge, color * mix(0.86, 1.0, smoothstep(0.0, 0.7, depth)), above(depth, 0.0, pixel));
    }
    finishGround(color * (shaded + sunlit * lightAt(shadowPlace)), site, kind == Asphalt);
}
)";

// shore is the distance to the nearer of two rectangles, given by middle and half size, the first
// lying around the origin; inside them it is 0. It drives both the depth, which is full after
// about 15 m, and the foam. Rolling lines lie 2 m apart, as shore is halved inside fract, and
// growing time moves them landwards at 0.16 * 2 = 0.32 m a second. They thin out seawards: with
// two = 0.5, thickness reaches 0 at 0.17 / 0.06 = 2.8 m. Glints are scaled by light, so shadow
// puts them out. GLSL reserves the word half, hence half_.
const std::string WaterFragment = R"(
float outside(vec2 fromMiddle, vec2 half_) { return length(max(abs(fromMiddle) - half_, 0.0)); }

void main() {
    float time = fogRange.z;
    vec2 wide = fwidth(site) + 1e-4;
    float pixel = max(wide.x, wide.y), clear = clamp(0.35 / pixel - 0.3, 0.0, 1.0);
    float swell = noise(site * 0.16 + time * vec2(0.05, 0.03));
    vec2 at = site * vec2(0.55, 0.85) + swell * 2.2;
    float one = noise(at + time * vec2(0.22, 0.3)), two = noise(mat2(0.8, 0.6, -0.6, 0.8) * at * 1.3 - time * vec2(0.3, 0.12));
    float shore = min(outside(site, pattern.xy), outside(site - style.xy, style.zw));

    float depth = smoothstep(0.0, 15.0, shore + (swell - 0.5) * 5.0);
    vec3 color = mix(second, first, sqrt(depth));
    float height = (one + two) * 0.5, soft = fwidth(height) + 1e-3;
    color *= 0.86 + 0.16 * swell + 0.12 * height + 0.09 * above(height, 0.56, soft);
    float crest = above(0.03, abs(one - two), fwidth(one - two) + 0.02) * smoothstep(0.3, 0.7, height);
    color = mix(color, second * 1.25 + 0.12, clear * crest * mix(0.6, 0.35, depth));

    // Foam laps at the shore, and broken lines of it roll in.
    float lapping = 0.45 + 0.2 * sin(time * 1.3 + swell * 9.0) + 0.6 * (two - 0.5);
    float rolling = abs(fract(shore * 0.5 + time * 0.16 + one * 0.35) - 0.5) * 2.0;
    float thickness = 0.4 * two - 0.06 * shore - 0.03;
    float foam = max(above(lapping, shore, pixel), 0.75 * above(thickness, rolling, pixel) * smoothstep(0.0, 0.05, thickness));
    color = mix(color, vec3(0.8, 0.88, 0.9), foam);

    float light = lightAt(shadowPlace);
    vec2 cell = floor(at * 1.6), spark = abs(fract(at * 1.6) - 0.25 - 0.5 * fract(chance(cell) * vec2(37, 91)));
    float twinkle = max(0.0, sin(time * 2.2 + chance(cell) * 60.0)) * smoothstep(0.55, 0.75, height);
    float glint = above(0.15 * twinkle, spark.x + spark.y * 1.5, pixel * 2.0) * min(1.0, twinkle * 4.0) * clear;
    finish(color * (shaded + sunlit * light) + sunColor.rgb * glint * light * 0.7);
}
)";

} // namespace Vantor::Platform
