#pragma once

namespace Vantor {

// A weapon stat's value, either a float or an integer.
struct NumberWrapper {
    float Float = 0;
    int Int = 0;

    constexpr NumberWrapper() = default;

    constexpr NumberWrapper(float valueFloat) : Float(valueFloat) {}

    constexpr NumberWrapper(int valueInt) : Int(valueInt) {}

    constexpr NumberWrapper(float valueFloat, int valueInt) : Float(valueFloat), Int(valueInt) {}

    friend constexpr bool operator==(NumberWrapper, NumberWrapper) = default;
};

} // namespace Vantor
