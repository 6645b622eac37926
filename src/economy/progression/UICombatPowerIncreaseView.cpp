/*
 * Counts a label from the old combat power to the new one while the view fades in and out again.
 * The last target is kept in _lastCombatPower, and one stored tween drives both the number and the
 * fades, so killing that tween stops everything at once.
 */
#include "economy/progression/UICombatPowerIncreaseView.h"

#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"

namespace Vantor {

void UICombatPowerIncreaseView::SetState(int combatPower) {
    _lastCombatPower = combatPower;
    ShowNumber(float(combatPower));
}

void UICombatPowerIncreaseView::ShowNumber(float number) { _combatPowerLabel->SetText(ToText(int(number))); }

// The animation is one tween, so it still ends properly when the window that waits for it closes.
Routine UICombatPowerIncreaseView::TransitToNewStateRoutine(int combatPower) {
    // Stored before the animation, so a call that interrupts it counts from the earlier target:
    // after 100 to 150, a call with 130 shows -20.
    int before = std::exchange(_lastCombatPower, combatPower), change = combatPower - before;
    if (change == 0) co_return;
    // Without this, the old tween could hide the view in the middle of the new animation.
    _transition.Kill();
    SetActive(true);
    Color color = change > 0 ? _positiveChangeColor : _negativeChangeColor;
    _combatPowerChange->SetText(Format(change > 0 ? "+{0}" : "{0}", change));
    _combatPowerChange->SetColor(color);
    _arrow->SetColor(color);
    _arrow->GetObject().SetLocalRotation(FromEuler({0, 0, change > 0 ? 90.0f : -90.0f}));
    _baseCanvas->SetAlpha(0);

    Tween count = To<float>(*this, [before] { return float(before); }, [this](float now) { ShowNumber(now); }, float(combatPower), 1.2f);
    // The fade in (0 to 0.4 s) and the count (0 to 1.2 s) start together. The fade out begins at 1
    // s, overlaps the end of the count and finishes at 1.7 s.
    _transition = Sequence(*this)
                      .Append(FadeTo(*_baseCanvas, 1, 0.4f))
                      .Join(count.With(Ease::OutQuad))
                      .Insert(1, FadeTo(*_baseCanvas, 0, 0.7f))
                      .On(TimeKind::Real)
                      .OnComplete(*this, [this] { SetActive(false); });
    co_await Tween(_transition);
}

Routine UICombatPowerIncreaseView::IncreaseRespectNumber(float currentRespect, float totalRespect) {
    float direction = totalRespect > currentRespect ? 1 : -1;
    while ((totalRespect - currentRespect) * direction >= 1) {
        currentRespect += (totalRespect - currentRespect) * 0.13f + direction;
        ShowNumber(currentRespect);
        co_await Seconds(0.33f, TimeKind::Real);
    }
    // The last step can pass the target by a fraction, so the exact number is set at the end.
    ShowNumber(totalRespect);
}

} // namespace Vantor
