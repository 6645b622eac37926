/*
 * Writes colours as hexadecimal text and blends them through their hue.
 */
#include "core/geometry/ColorExtensions.h"

#include <cmath>

namespace Vantor {

std::string ToHex(Color c) {
    std::string text;
    for (float channel : {c.r, c.g, c.b, c.a}) text += ByteToHexString(static_cast<uint8_t>(ToInt(channel * 255)));
    return text;
}

std::string ByteToHexString(uint8_t b) {
    constexpr char Digits[] = "0123456789ABCDEF";
    // The high four bits come first: 200 gives "C8".
    return {Digits[b >> 4], Digits[b & 15]};
}

Color HueLerp(Color a, Color b, float lerp) {
    Vector3 from = ToHsv(a), to = ToHsv(b);
    float turn = to.x - from.x;
    // From hue 0.9 to 0.1 the difference of -0.8 becomes 0.2, so the blend passes through 1 and is
    // wrapped back below.
    turn -= std::floor(turn);
    if (turn > 0.5f) turn -= 1;
    to.x = from.x + turn;
    Vector3 mixed = Lerp(from, to, Clamp01(lerp));
    mixed.x -= std::floor(mixed.x);
    return FromHsv(mixed);
}

} // namespace Vantor
