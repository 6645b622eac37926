/*
 * Shows the head of a quest's row and plays its animations. The setters write straight to labels,
 * icons and bars; the routines are awaited by the row. They share the alpha of one canvas: FadeIn
 * starts it from 0, AnimateHide and SetComplete bring it back to 0, so a completed header stays
 * unseen until the next fade in.
 */
#include "quests/hud/UIQuestHeader.h"

#include "platform/tweens/Movement.h"
#include "platform/ui/Layout.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void UIQuestHeader::SetStepText(std::string_view text) {
    _stepText->SetText(text);
    // The comparison happens only in this call, so the title has to be set before the step text.
    _stepText->SetActive(!text.empty() && text != Title());
}

void UIQuestHeader::SetTimerActive(bool active) {
    // Both icons return to the running state whatever the flag, so that the next full timer can
    // play its pop again.
    _gearIcon->SetActive(true);
    _completeIcon->SetActive(false);
    for (const Ref<Object>& parent : _barParents) parent->SetActive(active);
}

void UIQuestHeader::SetTimerProgress(float progress) {
    for (const Ref<Image>& bar : _bars) bar->SetFilled(progress);
    // A visible icon means that the pop has started. Without this check each further report of 1
    // would restart the scale from 0.
    if (progress < 1 || _completeIcon->IsActiveSelf()) return;
    _gearIcon->SetActive(false);
    _completeIcon->SetActive(true);
    _completeIcon->GetObject().SetLocalScale(Vector3(0));
    ScaleTo(*_completeIcon, 1, 1).With(Ease::OutBack).On(TimeKind::Real);
}

void UIQuestHeader::SetTimerTime(TimeSpan time) {
    std::string text = GetUITextValue(time);
    _timerText->SetText(text);
    _smallTimerText->SetText(text);
}

void UIQuestHeader::SetSelected(bool active) {
    _questPoint->SetActive(active);
    _questSelectedBack->SetActive(active);
}

Tween UIQuestHeader::FadeIn() {
    _canvas->SetAlpha(0);
    Services::Get<SoundService>().PlayMissionFlyIn();
    return FadeTo(*_canvas, 1, 0.33f);
}

Routine UIQuestHeader::AnimateShow() { co_await FadeIn(); }

Routine UIQuestHeader::AnimateShowWithoutTitle() {
    _questText->SetActive(false);
    co_await Seconds(0.25f);
    co_await FadeIn();
}

Routine UIQuestHeader::AnimateNewQuest() {
    // Not awaited, so the fade and the nudge run together. The start point lies 2 units to the
    // left, which gives the direction (1, 0) and a nudge to the right.
    FadeIn();
    co_await AnimateReact(_canvas->GetObject().Position() - Vector3(2, 0, 0));
}

// The nudge runs in the row's own space, because the row may still be growing. Its text may change meanwhile, and with it the place where
// the canvas belongs.
Routine UIQuestHeader::AnimateReact(Vector3 initialPosition) {
    _questText->SetActive(true);
    Rectangle& place = Rectangle::Of(*_canvas);
    // An earlier nudge that is still running would keep writing the same position.
    KillTweens(place);
    auto findRest = [this, &place] {
        RebuildLayout(Rectangle::Of(*this));
        return place.AnchoredPosition();
    };
    Vector2 rest = findRest();
    Vector3 away = Normalize(_canvas->GetObject().Position() - initialPosition);
    Vector2 shift = Vector2(away.x, away.y) * _reactAmplitude;
    co_await SlideTo(place, rest + shift, 0.2f).With(Ease::OutQuad).OnComplete(*this, [&place, findRest, shift] {
        // The layout rebuild in findRest takes the canvas to its rest, so the shift is added again
        // before the slide back. If the rest went from x 0 to 10 and the shift is 5, the canvas is
        // put at 15 and slides to 10.
        Vector2 newRest = findRest();
        place.SetAnchoredPosition(newRest + shift);
        SlideTo(place, newRest, 0.33f).With(Ease::OutQuad).OnComplete(place, [findRest] { findRest(); });
    });
}

Routine UIQuestHeader::AnimateHide() {
    _canvas->SetAlpha(1);
    co_await FadeTo(*_canvas, 0, 0.4f);
}

Routine UIQuestHeader::SetComplete() {
    constexpr float NoPositionShift = 300; // canvas units
    _completeIcon->SetActive(false);
    _gearIcon->SetActive(false);
    Services::Get<SoundService>().PlayMissionCompleted();
    _completeEffect->Play();
    co_await Seconds(0.8f, TimeKind::Real);

    Rectangle& place = Rectangle::Of(*_completeText);
    place.SetAnchoredPosition({}); // the previous completion left it off to the side
    _completeText->SetActive(true);
    _completeText->SetText("COMPLETED!");
    _completeText->SetColor(_completeTextColor.WithAlpha(0));
    _completeText->GetObject().SetLocalScale(Vector3(0.6f));
    co_await Sequence(*this)
        .Join(FadeTo(*_canvas, 0, 0.4f))
        .Join(FadeTo(*_completeText, 1, 0.3f))
        .Join(ScaleTo(*_completeText, 1, 0.4f).With(Ease::OutBack, 1.5f))
        .On(TimeKind::Real);
    co_await SlideTo(place, {-NoPositionShift, 0}, 0.3f).With(Ease::InSine).On(TimeKind::Real);
    _completeText->SetActive(false);
}

Routine UIQuestHeader::SetFailed() { co_return; }

} // namespace Vantor
