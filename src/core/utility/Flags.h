/*
 * Tells whether two enum values share at least one bit.
 */
#pragma once

#include <utility>

namespace Vantor {

template <class E> constexpr bool HasFlag(E flags, E flag) { return (std::to_underlying(flags) & std::to_underlying(flag)) != 0; }

} // namespace Vantor
