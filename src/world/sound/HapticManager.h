#pragma once

#include "core/services/Hooks.h"
#include "core/services/ServicesInitter.h"
#include "platform/device/Window.h"

namespace Vantor {

// Vibrates the phone at most once a frame, so that several hits in one frame are felt as one.
class HapticManager final : public SceneServiceOf<HapticManager>, public IStart, public IUpdate {
public:
    static void ForceHaptic(Haptic preset); // uses up this frame's vibration even while vibration is off

    static void SetEnabled(bool isEnabled) { _isEnabled = isEnabled; }

    void OnStart() override;

    void OnUpdate() override { _isAvailable = true; }

    static void Describe(Describer<HapticManager>&) {}

private:
    static inline bool _isEnabled = true, _isAvailable = false;
};

} // namespace Vantor
