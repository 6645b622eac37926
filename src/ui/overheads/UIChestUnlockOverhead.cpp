/*
 * Switches one widget between a resource chest and a weapon chest, and reports which of its
 * buttons was pressed. The setters turn parts on and off explicitly, because the same widget may
 * have shown another kind of chest before. A press also records that button's loading and normal
 * content, which SetLoading then swaps.
 */
#include "ui/overheads/UIChestUnlockOverhead.h"

#include "core/utility/StringConstants.h"
#include "platform/base/Text.h"

namespace Vantor {

void UIChestUnlockOverhead::OnPrepared() {
    // The handler captures by reference and runs after connect has returned, so what is passed in
    // must be members of this widget, as below.
    auto connect = [this](UIButton& button, Event<>& clicked, const Ref<Object>& loading, const Ref<Object>& container) {
        button.Clicked.Subscribe(*this, [&, this] {
            // Set before the event is raised, so that a listener can call ShowLoading at once and
            // reach the button just pressed.
            _currentLoading = loading;
            _currentContainer = container;
            clicked.Raise();
        });
    };
    connect(*_weaponButton, WeaponButtonClicked, _weaponButtonLoading, _weaponButtonContainer);
    connect(*_resourceAdButton, ResourceAdButtonClicked, _resourceAdButtonLoading, _resourceAdButtonContainer);
    connect(*_resourceFreeButton, ResourceFreeButtonClicked, _resourceFreeButtonLoading, _resourceFreeButtonContainer);
}

void UIChestUnlockOverhead::SetLoading(bool isLoading) {
    // Needs an earlier press, since that is what sets both references.
    _currentLoading->SetActive(isLoading);
    _currentContainer->SetActive(!isLoading);
}

void UIChestUnlockOverhead::SetResourceChest(const ResourceChestModel& model) {
    _weaponButton->SetActive(false);
    _resourceAdButton->SetActive(true);
    // In the tutorial the ad button is the one left, without its ad icon, so the press still
    // arrives as ResourceAdButtonClicked.
    _resourceFreeButton->SetActive(!model.Tutorial);
    for (const auto& item : _resourceTutorialHiddenItems) item->SetActive(!model.Tutorial);
    _weaponParent->SetActive(false);
    _resourceParent->SetActive(true);
    _resourceIcon->SetSprite(model.Icon);
    _resourceButtonIcon->SetSprite(model.Icon);
    // The button shows the doubled reward: for an amount of 50 it reads 100, while the chest's own
    // label reads 50.
    _resourceButtonAmount->SetText(ToText(2 * model.Amount));
    _resourceAmount->SetText(ToText(model.Amount));
    _adIcon->SetActive(!model.Tutorial);
    _tutorial->SetActive(model.Tutorial);
}

void UIChestUnlockOverhead::SetFreeWeaponChest(const WeaponChestModel& model) {
    // A tutorial resource chest may have hidden these.
    for (const auto& item : _resourceTutorialHiddenItems) item->SetActive(true);
    SetWeapon(model, true);
}

void UIChestUnlockOverhead::SetAdWeaponChest(const WeaponChestModel& model) { SetWeapon(model, false); }

void UIChestUnlockOverhead::SetWeapon(const WeaponChestModel& model, bool isDefaultChance) {
    _weaponButton->SetActive(true);
    _resourceAdButton->SetActive(false);
    _resourceFreeButton->SetActive(false);
    // Both looks belong to the same button, so a free and an ad chest both raise
    // WeaponButtonClicked.
    _freeButtonParent->SetActive(isDefaultChance);
    _adButtonParent->SetActive(!isDefaultChance);

    _resourceParent->SetActive(false);
    _weaponParent->SetActive(true);
    _backgroundColor->SetColor(model.BackgroundColor);
    _backgroundGlow->SetColor(model.BackgroundGlowColor);
    _tutorial->SetActive(false);
    // Levels count from 0 in the model and from 1 on screen.
    _weaponLevel->SetText(Format(StringConstants::LvlSized, model.WeaponLevel + 1));
    _combatPower->SetText(ToText(model.CombatPower));
    _chance20->SetActive(false);
    _chance50->SetActive(false);
    if (isDefaultChance)
        _chance20->SetText(Format(StringConstants::ChanceSized, model.Chance));
    else
        _chance50->SetText(Format(StringConstants::ChanceGreenSized, model.Chance));
}

} // namespace Vantor
