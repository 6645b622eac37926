/*
 * Pops the warning up, holds it and fades it out; the shared flag stays set until the fade-out
 * ends, so Appear does nothing until then.
 */
#include "hud/banners/UIHeistWarning.h"

#include "platform/tweens/Movement.h"

namespace Vantor {

void UIHeistWarning::Appear() {
    constexpr float readingTime = 3; // s
    if (std::exchange(_isShowed, true)) return;
    SetActive(true);
    _canvasGroup->SetAlpha(0);
    FadeTo(*_canvasGroup, 1, 0.3f);
    GetObject().SetLocalScale(Vector3(0.2f));
    ScaleTo(*this, 1, 0.9f).With(Ease::OutBack);
    // The 3 s count from the call, so they include the 0.9 s of scaling up.
    _leaving = After(*this, readingTime, [this] { Disappear(); });
}

void UIHeistWarning::Disappear() {
    if (!_isShowed) return;
    _leaving.Kill();
    KillTweens(GetObject());
    KillTweens(*_canvasGroup);
    FadeTo(*_canvasGroup, 0, 0.5f).OnComplete(*this, [this] {
        _isShowed = false;
        SetActive(false);
    });
}

} // namespace Vantor
