/*
 * Builds the pages of the developer menu on demand and shows one at a time. Other code gets a page
 * through GetPageGroup, which clones the missing ones and leaves them hidden. ToggleOpenMenu shows
 * or hides the current page, and ChangePage swaps it for another. Page is the common checked
 * lookup and throws for an index outside the list.
 */
#include "ui/developer/DebugMenuService.h"

#include "core/utility/DeveloperSwitch.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "ui/developer/UIDebugMenu.h"
#include "ui/root/UISystem.h"

namespace Vantor {

void DebugMenuService::OnStart() {
    // Fetched even without the developer switch, because ResizeGroups needs its GroupParent when a
    // page is asked for.
    _menu = UISystem::Get<UIDebugMenu>();
    if (!DeveloperSwitch::IsOn()) return;
    _menu->SetActive(true);
    _menu->Init();
    _menu->ToggleClicked.Subscribe(*this, &DebugMenuService::ToggleOpenMenu);
    _menu->ClearClicked.Subscribe(*this, &DebugMenuService::ClearAllData);
    _menu->NextPageClicked.Subscribe(*this, &DebugMenuService::NextPage);
    _menu->PrevPageClicked.Subscribe(*this, &DebugMenuService::PrevPage);
}

void DebugMenuService::OnUpdate() {
    if (!DeveloperSwitch::IsOn()) return;
    std::span<const Touch> fingers = Input::Touches();
    // Four fingers may stay down for many frames; the test for Began lets the fourth toggle the
    // menu once.
    if ((fingers.size() >= 4 && fingers[3].Phase == TouchPhase::Began) || DeveloperSwitch::KeyWentDown(Key::P)) ToggleOpenMenu();
}

UIDebugGroup& DebugMenuService::Page(int index) const {
    if (index < 0 || index >= PagesAmount()) throw OutOfRange(Format("The developer menu has no page {0}", index));
    return *_groups[static_cast<size_t>(index)];
}

UIDebugGroup& DebugMenuService::GetPageGroup(int page) {
    // With one page, asking for page 2 adds two and returns the last; a negative page adds none
    // and throws in Page.
    if (page >= PagesAmount()) ResizeGroups(page + 1);
    return Page(page);
}

// An open menu closes, so that its page count is right when it opens again.
void DebugMenuService::ResizeGroups(int count) {
    while (PagesAmount() < count) {
        UIDebugGroup& page = Clone(*Content::Only<UIDebugWidgetPrefabs>().GlobalVerticalGroupPrefab, &_menu->GroupParent());
        page.GetObject().SetSiblingIndex(0);
        page.SetActive(false);
        _groups.push_back(page);
    }
    if (_isOpened) ToggleOpenMenu();
}

void DebugMenuService::ToggleOpenMenu() {
    // The lookup throws while there are no pages, before _isOpened changes.
    Page(_curPageIndex).SetActive(!_isOpened);
    _isOpened = !_isOpened;
    _menu->ActivateNavigation(_isOpened);
    if (!_isOpened) return;
    RefreshNavigation();
    Opened.Raise();
}

void DebugMenuService::ChangePage(int newPage) {
    // Looked up first, so that a bad index throws while the current page is still shown.
    UIDebugGroup& next = Page(newPage);
    Page(_curPageIndex).SetActive(false);
    next.SetActive(true);
    _curPageIndex = newPage;
    RefreshNavigation();
}

void DebugMenuService::RefreshNavigation() {
    _menu->RefreshNavigation(_curPageIndex, PagesAmount(), _curPageIndex > 0, _curPageIndex < PagesAmount() - 1);
}

void DebugMenuService::ClearAllData() {
    for (int i = 0; i < PagesAmount(); ++i) Page(i).Reset();
}

} // namespace Vantor
