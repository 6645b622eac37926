#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "ui/developer/UIDebugGroup.h"

namespace Vantor {

class UIDebugMenu;

// Owns the pages of the developer menu. Other services ask for a page in their start hooks and add widgets to it. The menu shows only
// with the developer switch; then its button, the key P or a fourth finger on the screen, opens and closes it.
class DebugMenuService final : public Owner, public IService, public IStart, public IUpdate {
public:
    Event<> Opened;

    UIDebugGroup& GetPageGroup(int page); // creates the missing pages up to this one

    UIDebugGroup& AddAsLastGroup() { return GetPageGroup(PagesAmount()); } // not used in this city

    int PagesAmount() const { return static_cast<int>(_groups.size()); }

    bool IsOpened() const { return _isOpened; }

    void ToggleOpenMenu();
    void ChangePage(int newPage);

    void NextPage() { ChangePage(_curPageIndex + 1); }

    void PrevPage() { ChangePage(_curPageIndex - 1); }

    void ClearAllData();

    void OnStart() override;
    void OnUpdate() override;

    static void Describe(Describer<DebugMenuService>& type) { type.View<&DebugMenuService::IsOpened>(); }

private:
    UIDebugGroup& Page(int index) const;
    void ResizeGroups(int count);
    void RefreshNavigation();

    Ref<UIDebugMenu> _menu;
    std::vector<Ref<UIDebugGroup>> _groups;
    bool _isOpened = false;
    int _curPageIndex = 0;
};

} // namespace Vantor
