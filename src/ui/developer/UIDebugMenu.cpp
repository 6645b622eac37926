/*
 * Turns the frame's four buttons into events for whoever drives the menu, and draws the page
 * number and arrow states from what it is handed, without keeping a page index itself.
 */
#include "ui/developer/UIDebugMenu.h"

#include "platform/base/Text.h"

namespace Vantor {

void UIDebugMenu::Init() {
    ActivateNavigation(false);
    _openToggle->Clicked.Subscribe(*this, [this] { ToggleClicked.Raise(); });
    _clearSettingsButton->Clicked.Subscribe(*this, [this] { ClearClicked.Raise(); });
    _nextButton->Clicked.Subscribe(*this, [this] { NextPageClicked.Raise(); });
    _prevButton->Clicked.Subscribe(*this, [this] { PrevPageClicked.Raise(); });
}

void UIDebugMenu::ActivateNavigation(bool isActive) {
    _navigationParent->SetActive(isActive);
    _pages->SetActive(isActive);
}

void UIDebugMenu::RefreshNavigation(int counter, int pagesAmount, bool prevEnabled, bool nextEnabled) {
    SetUsable(*_prevButton, prevEnabled);
    SetUsable(*_nextButton, nextEnabled);
    // The counter is zero-based: 0 of 3 pages shows as 1 / 3.
    _pageCounter->SetText(Format("{0} / {1}", counter + 1, pagesAmount));
    // Scrolling stops before the content returns to its origin, so leftover motion can't carry the
    // new page away.
    _pages->StopMovement();
    _pages->Content->SetAnchoredPosition({});
}

void UIDebugMenu::SetUsable(Button& button, bool isUsable) const {
    button.SetInteractable(isUsable);
    button.GetObject().Get<Image>().SetColor(isUsable ? _enabledColor : _disabledColor);
}

} // namespace Vantor
