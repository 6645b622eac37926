#pragma once

#include "core/services/Services.h"
#include "inventory/info/WeaponInfoModel.h"

#include <string>
#include <vector>

namespace Vantor {

class ResourceService;
class UIWeaponInfoView;

// Fills the weapon info panel for one owned weapon, and upgrades the weapon or fits addons to it. It changes the saved game in memory.
class WeaponInfoPresenter final : public Owner {
public:
    static constexpr int AddonSockets = 5;

    explicit WeaponInfoPresenter(UIWeaponInfoView& view);

    static WeaponSlotState* FindSlotState(std::string_view stateId); // in the bag, or else equipped

    void Open(const std::string& stateId, bool arrowsAvailable);
    void OpenInstantly(const std::string& stateId, bool arrowsAvailable);
    void CloseInstantly();

    bool IsOpened() const { return _isOpened; }

    WeaponInfoModel CreateModel(const std::string& stateId, bool arrowsAvailable);

    void UpgradeSelectedWeapon();
    void RankUp();

    bool HasUpgraded() const { return _hasUpgraded; }

    bool HasChanged() const { return _hasChanged; } // by an upgrade, a rank-up or an addon

    void FlushHasUpgraded() { _hasUpgraded = _hasChanged = false; }

    Routine ShowTutorial();
    static void BackupWeaponTutorial(const WeaponSpecification& weapon);

private:
    WeaponSpecification& Weapon() const;
    WeaponUpgradeModel GetUpgradeModel(const WeaponSpecification& weapon) const;
    void Fill(const std::string& stateId, bool arrowsAvailable);
    void ShowChange();
    void HandleCloseRequest();
    void HandleExpansionToggle();
    void AddonWidgetClicked(int addonIndex);
    void FitAddon(const AddonId& id);
    Routine ShowCombatPowerRoutine();

    Ref<UIWeaponInfoView> _view;
    Uses<ResourceService> _resourceService;
    std::string _stateId;
    int _addonIndex = 0; // the socket that the addon selection is open for
    bool _arrowsAvailable = false, _expanded = false, _isOpened = false, _hasUpgraded = false, _hasChanged = false;
};

// "RANGE \n+1.0": the first improvement of an addon. Throws OutOfRange for a stat without a label.
std::string GenerateAddonDescription(StatType stat, NumberWrapper amount, bool isMultiplicative);

} // namespace Vantor
