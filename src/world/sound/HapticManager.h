#pragma once

#include "core/services/Hooks.h"
#include "core/services/ServicesInitter.h"
#include "platform/device/Window.h"

namespace Vantor {

// Lets the phone vibrate, once a frame at most: a burst of blows is one.
class HapticManager final : public SceneServiceOf<HapticManager>, public IStart, public IUpdate {
public:
    static void ForceHaptic(Haptic preset); // counts as this frame's one even while vibration is off

    static void SetEnabled(bool isEnabled) { _isEnabled = isEnabled; }

    void OnStart() override;

    void OnUpdate() override { _isAvailable = true; }

    static void Describe(Describer<HapticManager>&) {}

private:
    static inline bool _isEnabled = true, _isAvailable = false;
};

} // namespace Vantor
