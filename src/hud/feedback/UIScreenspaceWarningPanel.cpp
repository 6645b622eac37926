/*
 * Fades an image in and out, either as an endless pulse or as a single flash. The playing flag
 * records whether the pulse is wanted, which lets a flash interrupt it and hand back to it
 * afterwards.
 */
#include "hud/feedback/UIScreenspaceWarningPanel.h"

#include "platform/tweens/Movement.h"

namespace Vantor {

static constexpr float Pulse = 2, Fade = 0.25f; // seconds

void UIScreenspaceWarningPanel::StartLoop() {
    KillTweens(*_image);
    _image->SetAlpha(1);
    FadeTo(*_image, 0, Pulse).With(Ease::InCubic).Looped(-1);
}

void UIScreenspaceWarningPanel::Play() {
    // A repeated call leaves the running pulse alone rather than jumping back to full alpha.
    if (std::exchange(_isPlaying, true)) return;
    SetActive(true);
    StartLoop();
}

void UIScreenspaceWarningPanel::Stop() {
    if (!std::exchange(_isPlaying, false)) return;
    KillTweens(*_image);
    FadeTo(*_image, 0, Fade).OnComplete(*this, [this] { SetActive(false); });
}

void UIScreenspaceWarningPanel::PlayOnce() {
    SetActive(true);
    KillTweens(*_image);
    _image->SetAlpha(0);
    // Two loops back and forth make one rise and one fall, 0.5 s together.
    FadeTo(*_image, 1, Fade).Looped(2, Loop::BackAndForth).OnComplete(*this, [this] {
        if (_isPlaying)
            StartLoop();
        else
            SetActive(false);
    });
}

} // namespace Vantor
