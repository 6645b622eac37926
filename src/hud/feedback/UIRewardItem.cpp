/*
 * Handles the amount label of a reward item and the tween with which the item appears. The stored
 * amount and the displayed text are separate: setting the amount changes both, while counting
 * animates the text alone, so callers can still read the full amount during a countdown.
 */
#include "hud/feedback/UIRewardItem.h"

#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"

#include <cstdlib>

namespace Vantor {

void UIRewardItem::Init() {
    if (_amountLabel) _amountLabelLocalScaleBackup = _amountLabel->GetObject().LocalScale();
}

void UIRewardItem::SetAmountIfPossible(int amount) {
    if (!_amountLabel) return;
    _amount = amount;
    KillTweens(_amountLabel->GetObject());
    // Undoes what a killed punch left of its scale. The saved scale is 1 until Init has run.
    _amountLabel->GetObject().SetLocalScale(_amountLabelLocalScaleBackup);
    _amountLabel->SetText(ToText(amount));
}

Routine UIRewardItem::ChangeAmountIfPossibleRoutine(int newAmount) {
    if (!_amountLabel) co_return;
    SetAmountIfPossible(newAmount);
    co_await PunchScale(*_amountLabel, Vector3(0.3f), 0.2f, 0, 1);
}

// A tick lasts at least a frame, so a large difference takes longer than `time`.
Routine UIRewardItem::AnimateAmountText(int newAmount, float time) {
    if (!_amountLabel) co_return;
    // Equal amounts must not get past this, since the difference is a divisor below.
    if (time >= 0.01f && newAmount != _amount) {
        float interval = time * time / static_cast<float>(std::abs(newAmount - _amount));
        int current = _amount;
        for (float remaining = time; remaining > 0; remaining -= interval) {
            // Steps by 1 towards the target from either side and adds 0 once it is reached.
            current += (current < newAmount) - (current > newAmount);
            _amountLabel->SetText(ToText(current));
            co_await Seconds(interval);
        }
    }
    // Settles the text on the exact target, however many ticks ran.
    _amountLabel->SetText(ToText(newAmount));
}

void UIRewardItem::HideText(float time) {
    if (!_amountLabel) return;
    if (time < 0.01f)
        _amountLabel->SetAlpha(0);
    else
        FadeTo(*_amountLabel, 0, time);
}

void UIRewardItem::DisableAmountIfPossible() {
    if (_amountLabel) _amountLabel->SetActive(false);
}

Tween UIRewardItemTweenFactory::AppearActivationRootTween(UIRewardItem& item, float inScale, float outScale) {
    Object& root = item.ActivationRoot();
    root.SetActive(true);
    root.SetLocalScale(Vector3(0.5f));
    // Grows for 0.3 s, then settles and turns together for 0.4 s, 0.7 s in all. With scales 3 and
    // 1.5 the item goes from 0.5 up to 3 and back to 1.5.
    return Sequence(root)
        .Append(ScaleTo(root, inScale, 0.3f).With(Ease::InOutQuad))
        .Append(ScaleTo(root, outScale, 0.4f).With(Ease::OutBack))
        .Join(TurnLocalTo(root, WorldUp * 360, 0.4f, Turn::AddLocal).With(Ease::InOutQuad));
}

} // namespace Vantor
