#pragma once

#include "core/Core.h"
#include "core/persistence/InventoryState.h"

#include <string>
#include <vector>

namespace Vantor {

class ClothInfoPresenter;
class WeaponInfoPresenter;

// Opens the info panel that fits an item of the inventory, and steps through a chain of weapons with the panel's arrows.
// The inventory's presenter owns it and connects the grid's InfoClicked to OnInfoClicked.
class InfoPresenter final : public Owner {
public:
    InfoPresenter();
    ~InfoPresenter() override;

    Event<> InfoClosed;

    void Init();
    void OnInfoClicked(const std::string& stateId, const std::vector<std::string>& chain);

    void OnNavigationLeft() { Step(-1); }

    void OnNavigationRight() { Step(1); }

    void CloseInstantly(); // when the inventory closes under an open panel; raises InfoClosed if one was open

    bool IsOpened() const { return _isOpened; }

    bool HasWeaponUpgraded() const; // since the panel opened; not used in this city
    bool HasWeaponChanged() const; // upgraded, ranked up or given an addon: the player's guns need a refresh

    Routine ShowUpgradeTutorial(); // points at the upgrade button until it is used
    void BackupWeaponTutorial(const WeaponSpecification& weapon); // tops the wallet up to one upgrade

private:
    void Step(int direction);
    void TryShowInfo(const std::string& stateId, bool instantly);
    void ClosePanels();
    void OnInfoClosed();

    Own<WeaponInfoPresenter> _weaponInfoPresenter;
    Own<ClothInfoPresenter> _clothInfoPresenter;
    std::vector<std::string> _chain; // state ids
    int _node = -1; // index of the shown item in the chain; -1 for a cloth
    bool _isOpened = false;
};

} // namespace Vantor
