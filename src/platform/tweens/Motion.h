#pragma once

#include "platform/math/Math.h"
#include "platform/time/Ease.h"

#include <concepts>
#include <utility>

namespace Vantor::Platform {

// The value that a tween changes. It reads the start value once, and then sets the value for each fraction of the time.
class Motion {
public:
    virtual ~Motion() = default;

    virtual void Begin() = 0; // reads the start value

    virtual void Arrange(bool /*isRelative*/) {} // after Begin

    virtual void Show(float fraction, const Easing& ease, int round) = 0; // round: the number of completed loops

    virtual void Stop() {} // its tween is over, or was killed on the way
};

// Interpolates from a to b, hitting both exactly, and extrapolates beyond 0 and 1.
template <class V> V Between(const V& a, const V& b, float fraction) {
    if (fraction == 0) return a;
    if (fraction == 1) return b;
    if constexpr (std::same_as<V, Color>)
        return {Between(a.r, b.r, fraction), Between(a.g, b.g, fraction), Between(a.b, b.b, fraction), Between(a.a, b.a, fraction)};
    else if constexpr (std::same_as<V, Quaternion>) {
        auto [angle, axis] = ToAngleAxis(Inverse(a) * b);
        return a * AngleAxis((angle > 180 ? angle - 360 : angle) * fraction, axis);
    } else
        return static_cast<V>(a + (b - a) * fraction);
}

template <class V> V Sum(const V& a, const V& b) {
    if constexpr (std::same_as<V, Color>)
        return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a};
    else if constexpr (std::same_as<V, Quaternion>)
        return a * b;
    else
        return static_cast<V>(a + b);
}

// Any value that can be read and written.
template <class V, class Get, class Set> class ValueMotion final : public Motion {
public:
    ValueMotion(Get get, Set set, V given) : _get(std::move(get)), _set(std::move(set)), _given(given) {}

    void Begin() override { _found = _get(); }

    void Arrange(bool isRelative) override { _to = isRelative ? Sum<V>(_found, _given) : _given; }

    void Show(float fraction, const Easing& ease, int round) override {
        _set(Between<V>(_found, _to, ease.At(fraction) + static_cast<float>(round)));
    }

private:
    Get _get;
    Set _set;
    V _given, _found{}, _to{};
};

} // namespace Vantor::Platform
