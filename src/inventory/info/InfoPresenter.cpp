/*
 * Shows the info of one item, picking the weapon or the cloth panel by looking up its state id in
 * the saved game. Init must run first, as it creates the two presenters that the other methods
 * use. OnInfoClicked stores the chain of ids that the arrows step through, and TryShowInfo does
 * the showing for both. Closing by button or by code ends in OnInfoClosed, which raises
 * InfoClosed.
 */
#include "inventory/info/InfoPresenter.h"

#include "core/persistence/StateServices.h"
#include "core/utility/ArrayExtensions.h"
#include "inventory/info/ClothInfoPresenter.h"
#include "inventory/info/UIWeaponInfoView.h"
#include "inventory/info/WeaponInfoPresenter.h"
#include "ui/root/UISystem.h"

namespace Vantor {

InfoPresenter::InfoPresenter() = default;
InfoPresenter::~InfoPresenter() = default;

// The panels' own presenters subscribe first, so a panel is already closing when InfoClosed is raised.
void InfoPresenter::Init() {
    auto& weaponView = UISystem::Get<UIWeaponInfoView>();
    auto& clothView = UISystem::Get<UIClothInfoView>();
    weaponView.Init();
    _weaponInfoPresenter = Make<WeaponInfoPresenter>(weaponView);
    _clothInfoPresenter = Make<ClothInfoPresenter>(clothView);
    weaponView.NavigationLeftClicked.Subscribe(*this, &InfoPresenter::OnNavigationLeft);
    weaponView.NavigationRightClicked.Subscribe(*this, &InfoPresenter::OnNavigationRight);
    weaponView.CloseClicked.Subscribe(*this, &InfoPresenter::OnInfoClosed);
    clothView.CloseClicked.Subscribe(*this, &InfoPresenter::OnInfoClosed);
}

void InfoPresenter::OnInfoClicked(const std::string& stateId, const std::vector<std::string>& chain) {
    // Copied, because later steps still need the list after this call.
    _chain = chain;
    _node = IndexOf(_chain, stateId);
    _weaponInfoPresenter->FlushHasUpgraded();
    _isOpened = true;
    TryShowInfo(stateId, false);
}

void InfoPresenter::Step(int direction) {
    // An item outside the chain, such as a cloth in a chain of weapons, has no neighbours to step
    // to.
    if (_node < 0) return;
    int count = int(_chain.size());
    // Adding count keeps the remainder from going negative. In a chain of 4, a step of -1 from 0
    // gives (0 - 1 + 4) % 4 = 3, and +1 from 3 gives 0.
    _node = (_node + direction + count) % count;
    TryShowInfo(_chain[_node], true);
}

// Searches the bag first, then what is worn. The result points into the saved game, so use it
// before the inventory changes.
static const ClothState* FindOwnedCloth(std::string_view stateId) {
    const InventoryState& inventory = SavedGame().InventoryState;
    if (const ClothState* inBag = FindBy(inventory.InventoryClothes, stateId, &ClothState::StateId)) return inBag;
    for (const auto& [part, worn] : inventory.EquippedClothes)
        if (worn.StateId == stateId) return &worn;
    return nullptr;
}

void InfoPresenter::TryShowInfo(const std::string& stateId, bool instantly) {
    // Leaves _isOpened set and raises no InfoClosed itself, so moving to the next item does not
    // count as closing.
    ClosePanels();
    bool hasArrows = _chain.size() > 1;
    if (const ClothState* cloth = FindOwnedCloth(stateId); cloth && !cloth->VisualId.empty())
        instantly ? _clothInfoPresenter->OpenInstantly(cloth->VisualId) : _clothInfoPresenter->Open(cloth->VisualId);
    else if (WeaponInfoPresenter::FindSlotState(stateId))
        instantly ? _weaponInfoPresenter->OpenInstantly(stateId, hasArrows) : _weaponInfoPresenter->Open(stateId, hasArrows);
    else
        OnInfoClosed(); // the item is gone, so no panel will raise the event
}

void InfoPresenter::ClosePanels() {
    if (_weaponInfoPresenter->IsOpened()) _weaponInfoPresenter->CloseInstantly();
    if (_clothInfoPresenter->IsOpened()) _clothInfoPresenter->CloseInstantly();
}

void InfoPresenter::CloseInstantly() {
    ClosePanels();
    // The flag keeps a second call, or one after the close button, from raising InfoClosed again.
    if (_isOpened) OnInfoClosed();
}

void InfoPresenter::OnInfoClosed() {
    // Cleared before the event, so a listener that calls CloseInstantly does not raise it once
    // more.
    _isOpened = false;
    InfoClosed.Raise();
}

// This and the methods below forward to the weapon presenter, so they too need Init.
bool InfoPresenter::HasWeaponUpgraded() const { return _weaponInfoPresenter->HasUpgraded(); }

bool InfoPresenter::HasWeaponChanged() const { return _weaponInfoPresenter->HasChanged(); }

Routine InfoPresenter::ShowUpgradeTutorial() { return _weaponInfoPresenter->ShowTutorial(); }

void InfoPresenter::BackupWeaponTutorial(const WeaponSpecification& weapon) { _weaponInfoPresenter->BackupWeaponTutorial(weapon); }

} // namespace Vantor
