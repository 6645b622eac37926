#pragma once

#include "core/utility/TimeSpanExtensions.h"

#include <string>

namespace Vantor {

enum class PairTimeFormatFlags { None = 0, AppendZeroSecondaryValue = 1, ExplicitPlusSign = 2 };

constexpr PairTimeFormatFlags operator|(PairTimeFormatFlags a, PairTimeFormatFlags b) {
    return static_cast<PairTimeFormatFlags>(static_cast<int>(a) | static_cast<int>(b));
}

// A time span by its two largest units: "1d 5h", "45sec".
struct PairTimeFormatter {
    static std::string Format(TimeSpan timeSpan, PairTimeFormatFlags flags = PairTimeFormatFlags::None);
};

} // namespace Vantor
