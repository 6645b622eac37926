#pragma once

namespace Vantor {

inline constexpr int TestLevelIndex = 99; // the city that only the developer menu leads to

} // namespace Vantor
