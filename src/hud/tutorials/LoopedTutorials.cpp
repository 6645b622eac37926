/*
 * Plays tutorial hints as coroutines with a show, an active and a hide phase, which the presenter
 * awaits in that order. Undo objects in the presenter's routines clean up even if a routine ends
 * early: they deactivate the view and, in the slowed variant, restore the game's speed. The camera
 * hint works differently: its SetActive does the fading and swaps the hint with the joystick.
 */
#include "hud/tutorials/LoopedTutorials.h"

#include "core/time/GameTimeService.h"
#include "hud/controls/UIJoystick.h"
#include "hud/input/RawInput.h"
#include "platform/time/Clock.h"
#include "platform/tweens/Movement.h"

#include <cmath>

namespace Vantor {

static Wait AnimatorSeconds(const Animator& animator, float seconds) {
    // The wait uses the animator's own clock; otherwise, in a frozen game, an unscaled animation
    // would finish while the wait stood still.
    return Seconds(seconds, animator.RunsOn == AnimationClock::Unscaled ? TimeKind::Real : TimeKind::Scaled);
}

Routine UILoopedAnimatorTutorialView::ShowRoutine() {
    SetActive(true);
    co_await AnimatorSeconds(*_animator, _showDuration);
}

Routine UILoopedAnimatorTutorialView::ActiveStateRoutine() {
    _activeState = true;
    // The phase has no time limit and lasts until something outside this routine clears the flag.
    co_await Until([this] { return !_activeState; });
}

Routine UILoopedAnimatorTutorialView::HideRoutine() {
    _animator->SetTrigger(ParameterOf("Hide"));
    co_await AnimatorSeconds(*_animator, _hideDuration);
    SetActive(false);
}

void UIReleaseToShootTutorial::OnCreated() {
    _animator->SetEnabled(false);
    SetActive(false);
}

Routine UIReleaseToShootTutorial::ShowRoutine() {
    SetActive(true);
    _canvasGroup->SetAlpha(0);
    // This fade is not awaited. It runs beside the scaling, so the phase lasts 0.8 s, not 1.3 s.
    FadeTo(*_canvasGroup, 1, 0.5f).On(TimeKind::Real);
    _scaleOutTransform->SetLocalScale(Vector3(0.6f));
    _animator->SetEnabled(true);
    co_await ScaleTo(*_scaleOutTransform, 1, 0.8f).With(Ease::OutElastic, 1, 1).On(TimeKind::Real);
}

Routine UIReleaseToShootTutorial::ActiveStateRoutine() { co_await AnimatorSeconds(*_animator, _activeStateDuration); }

Routine UIReleaseToShootTutorial::HideRoutine() {
    constexpr float delay = 0.15f; // s
    // Tweens left from ShowRoutine would pull against the hiding ones.
    KillTweens(*_canvasGroup);
    KillTweens(*_scaleOutTransform);
    _animator->SetEnabled(false);
    _canvasGroup->SetAlpha(1);
    FadeTo(*_canvasGroup, 0, 0.25f).Delayed(delay).On(TimeKind::Real);
    // The fade ends after 0.15 + 0.25 = 0.4 s and the scaling after 0.55 s, so the view is already
    // invisible when it is deactivated.
    co_await ScaleTo(*_scaleOutTransform, 0.7f, 0.4f).Delayed(delay).With(Ease::InBack).On(TimeKind::Real);
    SetActive(false);
}

void UIRotateCameraTutorial::OnCreated() {
    _fingerLocalPositionBackup = _finger->LocalPosition();
    _dragTextColorBackup = _dragText->GetColor();
    _canvasGroup->SetAlpha(0);
    // The base version is called because this class's own SetActive would also switch the joystick
    // and start a fade.
    Component::SetActive(false);
}

void UIRotateCameraTutorial::SetActive(bool isActive) {
    KillTweens(*_canvasGroup);
    UISystem::Get<UIJoystick>().SetActive(!isActive);
    if (isActive) {
        Component::SetActive(true);
        FadeTo(*_canvasGroup, 1, 1);
        // The loop is stopped only when a fade-out completes. If the hint is shown again before
        // that, the loop is still running and must not be started twice.
        if (!IsTweening(*_dragText)) FadeTo(*_dragText, _textOpacity, _textAnimationTime).Looped(-1, Loop::BackAndForth);
        return;
    }
    FadeTo(*_canvasGroup, 0, 0.3f).OnComplete(*this, [this] {
        Component::SetActive(false);
        KillTweens(*_dragText);
        _finger->SetLocalPosition(_fingerLocalPositionBackup);
        _dragText->SetColor(_dragTextColorBackup);
    });
}

void UIRotateCameraTutorial::OnFrame() {
    float wave = float(std::sin(_waveFrequency * 57.29578 * Clock::LevelTime())) * _waveAmplitude + _waveAverage;
    // The offset is added to the saved position, not the current one, so the finger swings without
    // drifting away.
    _finger->SetLocalPosition(_fingerLocalPositionBackup + Vector3(wave, 0, 0));
}

static Undo HideAtTheEnd(Ref<UILoopedTutorialView> view) {
    return Undo([view] {
        if (view) view->SetActive(false);
    });
}

Routine UILoopedTutorialPresenter::PresentRoutine(Ref<UILoopedTutorialView> view) {
    Undo hide = HideAtTheEnd(view);
    co_await view->ShowRoutine();
    co_await view->ActiveStateRoutine();
    // The hint stays until the player moves. The dot product is the squared stick length, so the
    // limit of 1e-10 means a deflection of 0.00001.
    const RawInput& input = Services::Get<RawInput>();
    while (!input.TouchingMovement() && Dot(input.StickMovement(), input.StickMovement()) < 1e-10f) co_await NextFrame();
    co_await view->HideRoutine();
}

Routine UILoopedTutorialPresenter::PresentSlowedRoutine(Ref<UILoopedTutorialView> view, float freezeTime) {
    constexpr float slowedFor = 2; // s
    Ref time = Services::Get<GameTimeService>();
    Undo hide = HideAtTheEnd(view);
    bool isReturnScheduled = false;
    // Being declared last, this runs before the view is hidden. The flag it reads by reference is
    // declared earlier and so still exists then.
    Undo restoreSpeed([&isReturnScheduled, time, view] {
        if (time && view && !isReturnScheduled) time->SetTimeFrozenImmediately(*view, false);
    });
    co_await time->FreezeRoutine(*view, freezeTime);
    co_await view->ShowRoutine();
    // The UI root restores the speed, because it outlives the hint. In a frozen game the delay counts real time.
    After(UISystem::Instance(), slowedFor, [time, view] {
        if (view) UISystem::Instance().StartRoutine(time->UnfreezeRoutine(*view));
    }).On(freezeTime > 0 ? TimeKind::Scaled : TimeKind::Real);
    // From here the scheduled call is in charge of the speed. If the routine ends before this,
    // during the freeze or the show phase, restoreSpeed resets it at once.
    isReturnScheduled = true;
    co_await view->ActiveStateRoutine();
    co_await view->HideRoutine();
}

} // namespace Vantor
