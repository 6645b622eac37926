#pragma once

#include <functional>
#include <optional>
#include <string_view>

namespace Vantor {

// How the showing of an ad ended, and where in the game it was offered.
template <class E> struct AdShowResult {
    std::string_view Placement; // valid during the callback
    std::optional<E> Error = std::nullopt;

    bool IsSuccess() const { return !Error; }
};

template <class E> using AdShowCallback = Function<void(const AdShowResult<E>&)>; // may be empty

} // namespace Vantor
