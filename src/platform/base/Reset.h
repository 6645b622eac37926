#pragma once

namespace Vantor::Platform {

// Resets the platform between two tests: scenes are destroyed, clocks are at 0 and nothing is pending.
// Each module that keeps state between frames registers its own clean-up when it is first used.
void OnReset(void (*clear)());
void ResetPlatform(); // runs the clean-ups, the last registered first

} // namespace Vantor::Platform
