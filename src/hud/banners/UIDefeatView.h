#pragma once

#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/ShowHideController.h"

namespace Vantor {

// The defeat window: says that the enemies were stronger, and shows the player's combat power. Not used in this city.
class UIDefeatView final : public UIElement {
public:
    Routine ShowRoutine(int combatPower); // ends when the player has closed it

    void OnCreated() override { _showHide.Initialize(); }

    static void Describe(Describer<UIDefeatView>& type) {
        type.Fields<&UIDefeatView::_showHide, &UIDefeatView::_goButton, &UIDefeatView::_combatPowerText>();
    }

private:
    ShowHideController _showHide;
    Ref<Button> _goButton;
    Ref<Label> _combatPowerText;
};

} // namespace Vantor
