#pragma once

namespace Vantor {

inline constexpr int TestLevelIndex = 99; // reachable only from the developer menu

} // namespace Vantor
