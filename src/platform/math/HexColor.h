/*
 * Reads a color from hexadecimal text, by packing its digits into one integer and splitting that
 * into bytes.
 */
#pragma once

#include "platform/math/Math.h"

#include <charconv>
#include <cstdint>
#include <optional>
#include <string_view>

namespace Vantor::Platform {

// Parses #E5383B, or #E5383BFF with alpha. Empty for any other text.
inline std::optional<Color> ReadHexColor(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
    uint32_t bits = 0;
    const char* end = text.data() + text.size();
    // Stopping early means a wrong digit, as at the G in #12G456.
    if (std::from_chars(text.data() + 1, end, bits, 16).ptr != end) return std::nullopt;
    // Adds full alpha: E5383B becomes E5383BFF.
    if (text.size() == 7) bits = bits << 8 | 0xFF;
    auto part = [&](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
    return Color{part(24), part(16), part(8), part(0)};
}

} // namespace Vantor::Platform
