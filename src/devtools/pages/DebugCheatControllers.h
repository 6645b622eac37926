#pragma once

#include "core/persistence/InventoryState.h"
#include "core/persistence/ResourceType.h"
#include "ui/developer/UIDebugGroup.h"

// Two pages of the developer menu. Each controller is a component on its page's object, and lives as long as its widgets.
namespace Vantor {

// Adds or spends any resource of the wallet.
class DebugResourceController final : public Component {
public:
    void Init();

    static void Describe(Describer<DebugResourceController>&) {}

private:
    void Select(ResourceType type);

    ResourceType _resourceType{};
    int _resourceAmount = 0;
    Ref<UIDebugLabelWithBGWidget> _name;
    Ref<UIDebugImageWidget> _preview;
};

// Spawns any weapon of the catalogue: into the inventory, or as a pickup when that is full.
class DebugWeaponController final : public Component {
public:
    void Init();

    static void Describe(Describer<DebugWeaponController>&) {}

private:
    void Refresh();
    void UpdateWeaponUpgrade();
    void UpdateWeapon();
    bool IsSelectionKnown() const;
    void SpawnWeapon() const;
    void GenerateWeapons(int pageIndex, int itemsPerPage);

    WeaponSpecification _weapon; // the selection
    Ref<UIDebugCollectionSelectWidget> _rarityWidget;
    Ref<UIDebugNumberWidget> _upgradeWidget;
    Ref<UIDebugLabelWithBGWidget> _name;
    Ref<UIDebugImageWidget> _preview;
};

} // namespace Vantor
