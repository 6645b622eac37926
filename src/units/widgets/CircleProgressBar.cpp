/*
 * Fades a ring in and out, keeps it at a fixed distance from its root, and can fill it over a
 * given time.
 */
#include "units/widgets/CircleProgressBar.h"

#include "core/utility/Fading.h"

namespace Vantor {

static constexpr float Fade = 1; // s

void CircleProgressBar::OnPrepared() {
    if (_isHidden) SetVisibility(GetObject(), 0);
}

void CircleProgressBar::OnLateFrame() {
    if (!_root) return;
    // Measured once, on the first late frame with a root; a root set later inherits the same
    // offset.
    if (!_offset) _offset = GetObject().Position() - _root->Position();
    GetObject().SetPosition(_root->Position() + *_offset);
}

void CircleProgressBar::Appear() {
    if (_isActive) return;
    _isActive = true;
    SetActive(true);
    FadeTo(GetObject(), 1, Fade);
}

void CircleProgressBar::Disappear() {
    if (!_isActive) return;
    _isActive = false;
    FadeAway(*this, Fade);
}

void CircleProgressBar::AnimateProgress(float time, Function<void()> onComplete) {
    SetActive(true);
    // Ends an earlier run, whose `onComplete` is then not called.
    StopRoutines();
    StartRoutine(ProgressRoutine(time, std::move(onComplete)));
}

Routine CircleProgressBar::ProgressRoutine(float time, Function<void()> onComplete) {
    co_await Seconds(_appearDelay);
    Appear();
    SetProgress(0);
    // The delay is part of the total: with a time of 3 and a delay of 1, the ring fills in 2
    // seconds.
    co_await EachFrame(time - _appearDelay, [this](float progress) { SetProgress(progress); });
    if (onComplete) onComplete();
    Disappear();
}

} // namespace Vantor
