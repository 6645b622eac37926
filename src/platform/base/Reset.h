#pragma once

#include <functional>

namespace Vantor::Platform {

// Resets the platform between two tests: scenes are destroyed, clocks are at 0 and nothing is pending.
void ResetPlatform(); // runs the clean-ups, the last registered first

void OnReset(std::function<void()> clear); // registers a clean-up

// A static variable that starts anew with each test.
template <class T> class Renewed : public T {
public:
    Renewed() {
        OnReset([this] { static_cast<T&>(*this) = T(); });
    }
};

} // namespace Vantor::Platform
