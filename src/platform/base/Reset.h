#pragma once

namespace Vantor::Platform {

// Back to the state of a fresh start, between two tests of one program: scenes gone, clocks at 0, nothing waiting.
// Each part of the platform that keeps something between frames adds its own clearing when it is first used.
void OnReset(void (*clear)());
void ResetPlatform(); // the last added first

} // namespace Vantor::Platform
