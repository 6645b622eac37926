/*
 * Turns the clock's time since 2016, in steps of 100 ns, into a hexadecimal id.
 */
#include "core/utility/DateTimeIdGenerator.h"

#include "platform/time/Clock.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cstdint>
#include <iterator>

namespace Vantor {

using namespace std::chrono;

std::string DateTimeIdGenerator::Generate() {
    using Ticks = duration<int64_t, std::ratio<1, 10'000'000>>;
    constexpr sys_days Baseline = 2016y / January / 1;
    static int64_t lastTick = 0;

    int64_t now = duration_cast<Ticks>(Platform::Clock::DeviceUtc() - Baseline).count();
    // Two calls within one step, or a clock set back, still give a greater number than before.
    lastTick = std::max(now, lastTick + 1);
    char text[16];
    return {text, std::to_chars(text, std::end(text), lastTick, 16).ptr};
}

} // namespace Vantor
