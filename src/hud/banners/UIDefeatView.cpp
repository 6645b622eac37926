/*
 * Runs the defeat window in strict order, awaiting the end of the opening, the button click and
 * the end of the closing.
 */
#include "hud/banners/UIDefeatView.h"

#include "platform/base/Text.h"

namespace Vantor {

Routine UIDefeatView::ShowRoutine(int combatPower) {
    _combatPowerText->SetText(ToText(combatPower));
    _showHide.Show(false);
    co_await WaitEndShowElement(_showHide);
    co_await WaitClickButton(_goButton);
    _showHide.Hide(false);
    co_await WaitEndHideElement(_showHide);
}

} // namespace Vantor
