/*
 * Fills and animates the widgets for heists, timers and street races. A heist's Init has to come
 * before SetAmount, as it sets the total that the count is divided by. The heist bar and the timer
 * view kill the running tween on an element before they start another, so that two tweens do not
 * fight over one value. The race countdown is a single sequence that its coroutine waits for and
 * cleans up after.
 */
#include "hud/overheads/ActivityWidgets.h"

#include "core/utility/TimeSpanExtensions.h"
#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"

namespace Vantor {

void UIHeistProgressOverhead::Init(int totalItems) {
    if (totalItems < 1) throw OutOfRange("totalItems");
    _totalItems = totalItems;
    _tickImage->SetActive(false);
    // A tint left over from Bump would otherwise go on changing the color that is set next.
    KillTweens(*_progressBar);
    _progressBar->SetColor(_initialBarColor);
    SetAmount(0);
}

void UIHeistProgressOverhead::SetAmount(int collectedItems) {
    _text->SetText(Format("{0}/{1}", collectedItems, _totalItems));
    float least = _initialBarValue, share = float(collectedItems) / float(_totalItems);
    _progressBar->SetFilled(least == 1 ? least : least + Clamp01((share - least) / (1 - least)));
}

void UIHeistProgressOverhead::Bump() {
    KillTweens(*_progressBar);
    // The bar jumps to the collected color, holds it for half a second and then fades back over
    // 1.2 s. A further Bump in that time starts this over.
    _progressBar->SetColor(_collectedColor);
    TintTo(*_progressBar, _initialBarColor, 1.2f).Delayed(0.5f).With(Ease::OutCirc);

    Object& text = _text->GetObject();
    KillTweens(text);
    text.SetLocalScale(Vector3(1.5f));
    ScaleTo(text, 1, 0.7f).With(Ease::OutCirc);
}

void UIHeistProgressOverhead::AnimateCompetion() {
    Object& tick = _tickImage->GetObject();
    tick.SetActive(true);
    KillTweens(tick);
    tick.SetLocalScale(Vector3(1.5f));
    ScaleTo(tick, 1, 0.6f).With(Ease::OutBack);
    _tickImage->SetAlpha(0);
    FadeTo(*_tickImage, 1, 0.33f);

    // A Bump just before the end would otherwise tint the bar back to its initial color and wipe
    // out the completed one.
    KillTweens(*_progressBar);
    _progressBar->SetColor(_completedColor);
}

void UITimerOverhead::SetTimeAndProgress(float currentTime, float progress) {
    _timeText->SetText(GetTimeString(currentTime));
    // Starting from 0 with a target of 1, the fill goes 0.1, 0.19, 0.271 and so on, so jumps in
    // progress are smoothed out.
    _progress->SetFilled(Lerp(_progress->Filled(), progress, 0.1f));
}

std::string UITimerOverhead::GetTimeString(float currentSeconds) { return Vantor::GetTimeString(TimeSpan(currentSeconds)); }

static constexpr float TimerViewFade = 0.3f; // seconds of real time

void UITimerView::Init() {
    _base->SetActive(false);
    _base->SetAlpha(0);
}

void UITimerView::Show() {
    _base->SetActive(true);
    // Also stops a Hide that is still fading, whose completion would switch the group off while it
    // should be seen.
    KillTweens(*_base);
    FadeTo(*_base, 1, TimerViewFade).On(TimeKind::Real);
}

void UITimerView::Hide() {
    KillTweens(*_base);
    // The group goes inactive only after the fade, or the fade could not be seen.
    FadeTo(*_base, 0, TimerViewFade).On(TimeKind::Real).OnComplete(*this, [this] { _base->SetActive(false); });
}

std::string UITimerView::SetTimer(std::chrono::duration<double> time) { return GetTimeString(time); }

void UIRaceWidget::InitText(Label& text) {
    text.SetAlpha(0);
    text.GetObject().SetLocalScale(Vector3(0.3f));
}

Routine UIRaceWidget::TimerRoutine(Function<void(bool isLast)> onWord) {
    _base->SetActive(true);
    Sequence countdown(*this);
    countdown.On(TimeKind::Scaled); // a window that freezes the game holds the start, too
    const std::array texts{_text3, _text2, _text1, _textGo};
    // The lambda holds copies of the sequence and the labels, so it does not reach through the
    // widget, and it checks each label, as some may be gone by then.
    Undo clears([countdown, texts] { // also after a race that was broken off
        countdown.Kill();
        for (const Ref<Label>& text : texts)
            if (text) text->SetAlpha(0);
    });
    float start = 0; // seconds
    for (const Ref<Label>& text : texts) {
        InitText(*text);
        // The callback sits in the sequence at the word's own start, so it keeps step with the
        // text and is dropped when the countdown is killed.
        if (onWord) countdown.Insert(start, After(*this, 0, [onWord, isLast = text == _textGo] { onWord(isLast); }));
        countdown.Insert(start, FadeTo(*text, 1, 0.3f))
            .Insert(start, ScaleTo(*text, 1.1f, 0.2f).With(Ease::InQuart))
            .Insert(start + 0.2f, ScaleTo(*text, 1, 0.2f).With(Ease::OutQuart))
            .Insert(start + 0.4f, FadeTo(*text, 0, 0.3f));
        // A word is gone 0.7 s after its start, so it never overlaps the next. The last one starts
        // at 3 s, and the countdown ends at 3.7 s.
        start += 1;
    }
    co_await countdown;
}

std::string UIRaceWidget::GetPlaceText(int place) {
    // The tens digit decides first: 112 has a 1 there and gets "th", while 22 keeps its last digit
    // and gets "nd".
    int digit = place / 10 % 10 == 1 ? 0 : place % 10; // 11th, not 11st
    std::string_view ending = digit == 1 ? "st" : digit == 2 ? "nd" : digit == 3 ? "rd" : "th";
    return std::string(ToText(place)).append("<size=60%><voffset=0.5em>").append(ending).append("</voffset></size>");
}

} // namespace Vantor
