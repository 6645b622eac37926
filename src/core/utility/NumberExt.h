#pragma once

#include "platform/math/Math.h"

#include <array>
#include <cmath>
#include <cstdint>
#include <string>
#include <string_view>

namespace Vantor {

inline constexpr std::array<std::string_view, 3> NumberLetters{"K", "M", "B"};

float To360(float angle); // 0 to 360, both included
float To180(float angle); // -180 to 180
float AngleDistance(float angle, float targetAngle); // 0 to 180
int BeautifyNumber(int number); // rounds down to a rounder number: 137 gives 125; not used in this city
std::string ToStringShort(float number); // three significant digits; not used in this city
std::string ToStringShortWithLetter(int64_t number); // 1500: "1.5K"; not used in this city

inline int RoundToInt(float number) { return Platform::ToInt(Platform::RoundEven(number)); } // halves go to the even neighbour

inline float Whole(float number) { return std::trunc(number); }

inline float Fraction(float number) { return number - Whole(number); }

inline float Repeat(float value, float range) { // from 0 to below the range
    float rest = std::fmod(value, range);
    return rest < 0 ? rest + range : rest;
}

} // namespace Vantor
