/*
 * Starts two opposite looping fades when enabled and kills them when disabled.
 */
#include "hud/banners/ScreenFrames.h"

#include "platform/tweens/Movement.h"

namespace Vantor {

void UIScreenspacePoliceChase::OnEnabled() {
    constexpr float Flash = 0.4f; // s
    // Opposite starts keep the lights alternating: after 0.4 s red is at 0 and blue at 1.
    _red->SetAlpha(1);
    _blue->SetAlpha(0);
    FadeTo(*_red, 0, Flash).Looped(-1, Loop::BackAndForth);
    FadeTo(*_blue, 1, Flash).Looped(-1, Loop::BackAndForth);
}

void UIScreenspacePoliceChase::OnDisabled() {
    KillTweens(*_red);
    KillTweens(*_blue);
}

} // namespace Vantor
