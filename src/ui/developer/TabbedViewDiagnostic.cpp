/*
 * Switches the content of a tabbed view as its tabs are chosen and closed. Press and
 * ChooseFromContextMenu raise a tab's events, which AddTab ties to Activate and RemoveTab.
 * Activate takes the old target out before it puts the new one in, and AttachToPanel turns plain
 * children into tabs before it activates one.
 */
#include "ui/developer/TabbedViewDiagnostic.h"

namespace Vantor {

static constexpr std::string_view CloseTab = "Close Tab";

void TabButtonDiagnostic::SetSelected(bool isSelected) {
    _isSelected = isSelected;
    // A tab may have no target; it then keeps just its selected state.
    if (!Target) return;
    Target->IsDisplayed = isSelected;
    Target->FlexGrow = isSelected ? 1 : 0;
}

void TabButtonDiagnostic::Press(PointerButton button) {
    if (button == PointerButton::Primary) OnSelect.Raise(*this);
    if (button == PointerButton::Middle && IsCloseable) OnClose.Raise(*this);
}

std::vector<std::string> TabButtonDiagnostic::ContextMenu() const {
    if (!IsCloseable) return {};
    return {std::string(CloseTab)};
}

void TabButtonDiagnostic::ChooseFromContextMenu(std::string_view entry) {
    // IsCloseable is asked again here, since a caller may pass the entry without having read
    // ContextMenu.
    if (IsCloseable && entry == CloseTab) OnClose.Raise(*this);
}

void TabbedViewDiagnostic::AddTab(std::shared_ptr<TabButtonDiagnostic> tab, bool activate) {
    _tabs.push_back(tab);
    _tabBar.Add(tab);
    tab->OnClose.Subscribe(*this, &TabbedViewDiagnostic::RemoveTab);
    tab->OnSelect.Subscribe(*this, &TabbedViewDiagnostic::Activate);
    if (activate) Activate(*tab);
}

void TabbedViewDiagnostic::RemoveTab(TabButtonDiagnostic& tab) {
    auto found = std::ranges::find(_tabs, &tab, &std::shared_ptr<TabButtonDiagnostic>::get);
    if (found == _tabs.end()) return;
    // Kept for the choice of a neighbour, because the erase makes the iterator invalid.
    auto index = static_cast<size_t>(found - _tabs.begin());
    if (_activeTab == &tab) Deactivate();
    tab.OnClose.Unsubscribe(*this);
    tab.OnSelect.Unsubscribe(*this);
    _tabBar.Remove(tab);
    _tabs.erase(found);
    // The tab that moves into the gap takes over, or else the new last one. Of three tabs, closing
    // an active index 1 activates the former third, and closing an active index 2 activates index
    // 1.
    if (!_activeTab && !_tabs.empty()) Activate(*_tabs[std::min(index, _tabs.size() - 1)]);
}

void TabbedViewDiagnostic::Deactivate() {
    if (!_activeTab) return;
    if (_activeTab->Target) Remove(*_activeTab->Target);
    std::exchange(_activeTab, nullptr)->SetSelected(false);
}

void TabbedViewDiagnostic::Activate(TabButtonDiagnostic& tab) {
    Deactivate();
    _activeTab = &tab;
    tab.SetSelected(true);
    if (!tab.Target) return;
    Remove(*tab.Target); // a target that was found by its id is already a child
    Add(tab.Target);
    if (_isAttached) tab.Target->AttachToPanel();
}

void TabbedViewDiagnostic::AttachToPanel() {
    // A copy, because Remove takes tabs out of the children during the loop.
    for (const auto& child : std::vector(_content->Children())) {
        auto tab = std::dynamic_pointer_cast<TabButtonDiagnostic>(child);
        if (!tab) {
            // Hidden until a tab that has it as target is selected and sets IsDisplayed again.
            child->IsDisplayed = false;
            continue;
        }
        Remove(*tab);
        if (!tab->Target) tab->Target = FindNamed(tab->TargetId);
        AddTab(tab, false);
    }
    _isAttached = true;
    // An earlier choice is activated once more, as Activate skips the target's AttachToPanel until
    // _isAttached is set.
    if (!_tabs.empty()) Activate(_activeTab ? *_activeTab : *_tabs.front());
}

} // namespace Vantor
