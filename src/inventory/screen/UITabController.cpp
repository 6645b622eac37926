/*
 * Applies the look of the shown and the hidden tab in one pass.
 */
#include "inventory/screen/UITabController.h"

namespace Vantor {

void UITabController::Switch(const Tab& shown, const Tab& hidden) const {
    // The hidden tab goes first, so its page is off before the other one is switched on.
    for (const Tab* tab : {&hidden, &shown}) {
        bool isShown = tab == &shown;
        tab->Container->SetActive(isShown);
        tab->Background->SetColor(isShown ? _colorSettings.EnabledBackgroundColor : _colorSettings.DisabledBackgroundColor);
        tab->Text->SetColor(isShown ? _colorSettings.EnabledTextColor : _colorSettings.DisabledTextColor);
        tab->Stroke->SetActive(isShown);
        tab->BackStroke->SetActive(!isShown);
    }
}

} // namespace Vantor
