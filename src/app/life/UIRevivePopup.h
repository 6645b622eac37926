/*
 * The view of the offer: it starts hidden, raises an event for each button, and leaves the
 * decision and the counting to its presenter.
 */
#pragma once

#include "core/utility/FormatText.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/UIButton.h"

#include <string>

namespace Vantor {

// The revive offer, with its countdown.
class UIRevivePopup final : public UIElement {
public:
    // They carry no data: a subscriber learns only that the button was clicked.
    Event<> ReviveButtonClick, CloseButtonClick;

    // The progress is the share of the time that is left, from 1 down to 0: with 4 of 10 seconds
    // left it is 0.4.
    void SetTimerState(float secondsRemaining, float progress);
    Routine SetVisibleRoutine(bool isVisible);

    void OnPrepared() override;

    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<UIRevivePopup>& type) {
        type.Fields<&UIRevivePopup::_canvasGroup, &UIRevivePopup::_scaleRoot, &UIRevivePopup::_timerLabel,
            &UIRevivePopup::_timerLabelFormat, &UIRevivePopup::_timerFillImage, &UIRevivePopup::_reviveButton,
            &UIRevivePopup::_closeButton>();
    }

private:
    Ref<AlphaGroup> _canvasGroup;
    Ref<Rectangle> _scaleRoot;
    Ref<Label> _timerLabel;
    FormatText<1> _timerLabelFormat{"{0:0}"}; // formats the seconds left
    Ref<Image> _timerFillImage;
    Ref<UIButton> _reviveButton, _closeButton;
};

} // namespace Vantor
