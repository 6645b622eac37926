#pragma once

#include "platform/base/Event.h"
#include "platform/ui/Graphic.h"
#include "ui/overheads/UIOverheadElement.h"
#include "ui/widgets/UIButton.h"

#include <memory>
#include <vector>

namespace Vantor {

struct ResourceChestModel {
    std::shared_ptr<const Sprite> Icon;
    int Amount = 0;
    bool Tutorial = false; // the first chest: free, and without a choice
};

struct WeaponChestModel {
    int CombatPower = 0, ChestLevel = 0;
    int WeaponLevel = 0; // from 0
    int Chance = 0; // percent
    Color BackgroundColor, BackgroundGlowColor;
};

// What a loot chest offers: a weapon, or resources, free or twice as many for an ad.
class UIChestUnlockOverhead : public UIOverheadElement {
public:
    Event<> WeaponButtonClicked, ResourceAdButtonClicked, ResourceFreeButtonClicked;

    // These act on the button that was pressed last.
    virtual void ShowLoading() { SetLoading(true); }

    virtual void HideLoading() { SetLoading(false); }

    void SetResourceChest(const ResourceChestModel& model);
    void SetFreeWeaponChest(const WeaponChestModel& model);
    void SetAdWeaponChest(const WeaponChestModel& model); // with a better chance

    void ActivateTutorial() { _tutorial->SetActive(true); }

    void OnPrepared() override;

    static void Describe(Describer<UIChestUnlockOverhead>& type) {
        using Self = UIChestUnlockOverhead;
        type.Base<UIOverheadElement>();
        type.Fields<&Self::_tutorial, &Self::_freeButtonParent, &Self::_adButtonParent, &Self::_resourceParent, &Self::_weaponParent,
            &Self::_adIcon>();
        type.Optional<&Self::_resourceTutorialHiddenItems>();
        type.Fields<&Self::_resourceButtonIcon, &Self::_resourceIcon, &Self::_resourceAmount, &Self::_resourceButtonAmount>();
        type.Fields<&Self::_weaponLevel, &Self::_combatPower, &Self::_chance20, &Self::_chance50, &Self::_backgroundColor,
            &Self::_backgroundGlow>();
        type.Fields<&Self::_weaponButton, &Self::_resourceAdButton, &Self::_resourceFreeButton, &Self::_weaponButtonLoading,
            &Self::_weaponButtonContainer, &Self::_resourceAdButtonLoading, &Self::_resourceAdButtonContainer,
            &Self::_resourceFreeButtonLoading, &Self::_resourceFreeButtonContainer>();
    }

private:
    void SetWeapon(const WeaponChestModel& model, bool isDefaultChance);
    void SetLoading(bool isLoading);

    Ref<Object> _tutorial; // marks the button to press
    Ref<Object> _freeButtonParent, _adButtonParent; // the two looks of the weapon's button
    std::vector<Ref<Object>> _resourceTutorialHiddenItems;
    Ref<Object> _resourceParent, _weaponParent; // the two contents
    Ref<Object> _adIcon;

    Ref<Image> _resourceButtonIcon, _resourceIcon;
    Ref<Label> _resourceAmount, _resourceButtonAmount;

    Ref<Label> _weaponLevel, _combatPower, _chance20, _chance50;
    Ref<Image> _backgroundColor, _backgroundGlow;

    Ref<UIButton> _weaponButton, _resourceAdButton, _resourceFreeButton;
    Ref<Object> _weaponButtonLoading, _weaponButtonContainer; // the button's content while loading, and otherwise
    Ref<Object> _resourceAdButtonLoading, _resourceAdButtonContainer;
    Ref<Object> _resourceFreeButtonLoading, _resourceFreeButtonContainer;

    Ref<Object> _currentLoading, _currentContainer;
};

} // namespace Vantor
