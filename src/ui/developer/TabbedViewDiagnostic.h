#pragma once

#include "ui/developer/VisualElement.h"

namespace Vantor {

// One tab of a tabbed view, and the element that it shows.
class TabButtonDiagnostic final : public VisualElement {
public:
    enum class PointerButton { Primary, Secondary, Middle };

    explicit TabButtonDiagnostic(std::string text, std::shared_ptr<VisualElement> target = nullptr)
        : VisualElement(Role::Label, std::move(text)), Target(std::move(target)) {}

    Event<TabButtonDiagnostic&> OnSelect, OnClose;
    bool IsCloseable = false;
    std::string TargetId; // names the target of a tab that has none yet
    std::shared_ptr<VisualElement> Target;

    bool IsSelected() const { return _isSelected; }

    void SetSelected(bool isSelected);
    void Press(PointerButton button);
    std::vector<std::string> ContextMenu() const;
    void ChooseFromContextMenu(std::string_view entry); // not used in this city

private:
    bool _isSelected = false;
};

// A bar of tabs above the content of the active one.
class TabbedViewDiagnostic final : public VisualElement {
public:
    TabbedViewDiagnostic() { _content = &AddPart("content"); }

    void AddTab(std::shared_ptr<TabButtonDiagnostic> tab, bool activate);
    void RemoveTab(TabButtonDiagnostic& tab);
    void Activate(TabButtonDiagnostic& tab);

    const std::vector<std::shared_ptr<TabButtonDiagnostic>>& Tabs() const { return _tabs; }

    const TabButtonDiagnostic* ActiveTab() const { return _activeTab; }

    void AttachToPanel() override; // tabs that were added as plain children become tabs; the first tab is shown if none is

private:
    void Deactivate();

    VisualElement& _tabBar = AddPart("tabs");
    std::vector<std::shared_ptr<TabButtonDiagnostic>> _tabs;
    TabButtonDiagnostic* _activeTab = nullptr;
    bool _isAttached = false;
};

} // namespace Vantor
