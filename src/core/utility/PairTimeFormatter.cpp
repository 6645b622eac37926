/*
 * Splits a time span into days, hours, minutes and seconds, then writes the largest unit that is
 * not zero and the one right after it. Smaller units are dropped: 95000 seconds give "1d 2h".
 */
#include "core/utility/PairTimeFormatter.h"

#include "core/utility/Flags.h"
#include "core/utility/LocalizedConstants.h"
#include "platform/base/Text.h"

#include <algorithm>
#include <cstdint>
#include <string_view>

namespace Vantor {

std::string PairTimeFormatter::Format(TimeSpan timeSpan, PairTimeFormatFlags flags) {
    struct Dimension {
        int64_t Value;
        std::string_view Unit;
    };

    auto seconds = static_cast<int64_t>(timeSpan.count());
    const Dimension dimensions[] = {{seconds / 86400, LocalizedConstants::TimerDays}, {seconds / 3600 % 24, LocalizedConstants::TimerHours},
        {seconds / 60 % 60, LocalizedConstants::TimerMinutes}, {seconds % 60, LocalizedConstants::TimerSeconds}};
    const Dimension* smallest = std::end(dimensions) - 1;
    // The search stops before the seconds and returns them if all larger units are zero, so an
    // empty span gives "0sec".
    const Dimension* first = std::find_if(dimensions, smallest, [](const Dimension& dimension) { return dimension.Value != 0; });

    std::string text = Platform::Format("{0}{1}", first->Value, first->Unit);
    // Only the next unit is considered: one day and five minutes give "1d", or "1d 0h" with
    // AppendZeroSecondaryValue.
    if (first != smallest && (first[1].Value != 0 || HasFlag(flags, PairTimeFormatFlags::AppendZeroSecondaryValue))) {
        text += Platform::Format(" {0}{1}", first[1].Value, first[1].Unit);
    }
    bool hasPlus = timeSpan > TimeSpan::zero() && HasFlag(flags, PairTimeFormatFlags::ExplicitPlusSign);
    return hasPlus ? "+" + text : text;
}

} // namespace Vantor
