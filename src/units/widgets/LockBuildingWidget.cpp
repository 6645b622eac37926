/*
 * Shows a lock's icon, texts and progress, and fades the whole widget out.
 */
#include "units/widgets/LockBuildingWidget.h"

#include "core/utility/Fading.h"
#include "platform/base/Text.h"

namespace Vantor {

void LockBuildingWidget::Appear() {
    SetActive(true);
    SetProgress(0);
    // A fade still running from `Disappear` would otherwise pull the visibility down again.
    StopFading(GetObject());
    SetVisibility(GetObject(), 1);
}

// Only the visibility changes; the object stays active.
void LockBuildingWidget::Disappear() { FadeTo(GetObject(), 0, 0.5f); }

void LockBuildingWidget::SetData(const LockData& lockData) {
    _icon->Shown = lockData.Icon;
    _amountText->Text = lockData.Amount;
    _unlockText->Text = lockData.Text;
}

void LockBuildingWidget::SetAmount(int amount) { _amountText->Text = ToText(amount); }

void LockBuildingWidget::Bounce() { PunchScale(*_backGround, Vector3(1.2f), 0.5f, 10, 1); }

} // namespace Vantor
