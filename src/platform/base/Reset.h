#pragma once

namespace Vantor::Platform {

// Resets the platform between two tests: scenes are destroyed, clocks are at 0 and nothing is pending.
void ResetPlatform(); // runs the clean-ups, the last registered first

void OnReset(void (*clear)()); // registers a clean-up
void OnReset(void (*clear)(void* thing), void* thing);

// A static variable that starts anew with each test.
template <class T> class Renewed : public T {
public:
    Renewed() {
        OnReset([](void* thing) { *static_cast<T*>(thing) = T(); }, static_cast<T*>(this));
    }
};

} // namespace Vantor::Platform
