#pragma once

#include "core/Core.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Rectangle.h"
#include "ui/root/UIElement.h"

namespace Vantor {

// The frame of the developer menu: its open button, the navigation bar and the room for the pages. DebugMenuService drives it.
class UIDebugMenu final : public UIElement {
public:
    Event<> ToggleClicked, ClearClicked, NextPageClicked, PrevPageClicked;

    void Init();
    void RefreshNavigation(int counter, int pagesAmount, bool prevEnabled, bool nextEnabled);

    void ActivateNavigation(bool isActive);

    Object& GroupParent() const { return _pages->Content->GetObject(); }

    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<UIDebugMenu>& type) {
        type.Fields<&UIDebugMenu::_openToggle, &UIDebugMenu::_clearSettingsButton, &UIDebugMenu::_nextButton, &UIDebugMenu::_prevButton,
            &UIDebugMenu::_pageCounter, &UIDebugMenu::_enabledColor, &UIDebugMenu::_disabledColor, &UIDebugMenu::_navigationParent,
            &UIDebugMenu::_pages>();
    }

private:
    void SetUsable(Button& button, bool isUsable) const;

    Ref<Button> _openToggle, _clearSettingsButton, _nextButton, _prevButton;
    Ref<Label> _pageCounter;
    Color _enabledColor, _disabledColor;
    Ref<Object> _navigationParent;
    Ref<ScrollView> _pages; // a long page scrolls
};

} // namespace Vantor
