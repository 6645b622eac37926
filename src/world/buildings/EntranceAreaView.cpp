/*
 * Animates floor markers by tweening their scale and opacity.
 */
#include "world/buildings/EntranceAreaView.h"

#include "core/utility/Fading.h"

namespace Vantor {

void EntranceAreaView::SetEntered(bool isEntered) {
    constexpr float grown = 1.3f, seconds = 0.3f;
    // Repeated calls with the same value must not restart the tween.
    if (std::exchange(_isEntered, isEntered) == isEntered) return;
    KillTweens(*_scaleRoot);
    // Scales from the size saved in OnPrepared, not the current one, so interrupted tweens cannot
    // make the marker drift in size.
    ScaleTo(*_scaleRoot, _localScaleBackup * (isEntered ? grown : 1), seconds);
}

void EntranceAreaView::Fade(float alpha, float time) { FadeTo(GetObject(), alpha, time); }

void EntranceAreaView::FadeIn(float time) {
    SetActive(true);
    Fade(1, time);
}

void EntranceAreaView::FadeOut(float time) { FadeAway(*this, time); }

void FloorTutorial::OnEnabled() {
    // Starts from invisible, or the fade in Appear would have nothing to show.
    SetVisibility(GetObject(), 0);
    Appear();
}

void FloorTutorial::Appear() { FadeTo(GetObject(), 1, 1); }

void FloorTutorial::Disappear() { FadeTo(GetObject(), 0, 1); }

} // namespace Vantor
