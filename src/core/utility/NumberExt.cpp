/*
 * Normalizes angles and shortens numbers for display. The functions keep no state; AngleDistance
 * relies on To360 to bring both angles into one turn first.
 */
#include "core/utility/NumberExt.h"

#include "platform/base/Text.h"

#include <algorithm>
#include <charconv>

namespace Vantor {

// fmod keeps the sign of the angle, so a negative rest is lifted by one turn: -90 gives 270.
float To360(float angle) {
    float rest = std::fmod(angle, 360.0f);
    if (rest < 0) return rest + 360;
    return rest == 0 && angle > 0 ? 360 : rest; // positive multiples of 360 give 360
}

float To180(float angle) {
    float rest = std::remainder(angle, 360.0f);
    // remainder picks the sign of a half turn by itself: 540 leaves -180. Copying the angle's sign
    // makes that 180.
    return std::abs(rest) == 180 ? std::copysign(rest, angle) : rest;
}

float AngleDistance(float angle, float targetAngle) {
    float distance = std::abs(To360(angle) - To360(targetAngle));
    // Takes the shorter way round: 350 and 10 differ by 340, which gives 20. For 0 and 360 the
    // difference is 360, which gives 0.
    return std::min(distance, 360 - distance);
}

int BeautifyNumber(int number) {
    int step = number < 20 ? 1 : number < 50 ? 5 : number < 200 ? 25 : number < 500 ? 50 : 100;
    return number - number % step;
}

std::string ToStringShort(float number) {
    if (!std::isfinite(number)) return Platform::NumberText(number);
    char text[40];
    char* end = std::to_chars(text, std::end(text), number, std::chars_format::general, 3).ptr;
    std::replace(text, end, 'e', 'E');
    return {text, end};
}

std::string ToStringShortWithLetter(int64_t number) {
    int letter = number < 1'000'000 ? 0 : number < 1'000'000'000 ? 1 : 2;
    int64_t unit = letter == 0 ? 1'000 : letter == 1 ? 1'000'000 : 1'000'000'000;
    // Division cuts instead of rounding, so 1999 gives "1.9K", and 500 gives "0.5K".
    int64_t whole = number / unit, tenth = number * 10 / unit - whole * 10;
    return tenth >= 1 ? Platform::Format("{0}.{1}{2}", whole, tenth, NumberLetters[letter])
                      : Platform::Format("{0}{1}", whole, NumberLetters[letter]);
}

} // namespace Vantor
