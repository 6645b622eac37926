/*
 * Tracks which items are marked for salvage and turns them into resources. Selection events of the
 * grid reach Mark, which works out the yield anew and sends it to the view. Button clicks are only
 * passed on as the handler's own events, so showing, paying and hiding are left to calls from
 * outside. Marks and clicks are ignored between StartSalvageItems and StopSalvageItems. The
 * inventory state is held by reference and must outlive the handler.
 */
#include "inventory/screen/SalvageHandler.h"

#include "combat/weapons/WeaponConfigCollection.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "inventory/grid/InventoryUtils.h"
#include "inventory/grid/InventoryViewController.h"
#include "inventory/shop/ClothShopConfig.h"
#include "platform/content/Content.h"

namespace Vantor {

// Gives half the dollar price, rounded down but at least 1: a price of 25 gives 12, and a price of
// 1 gives 1. An item that the shop lists without a dollar price gives 0, one that it doesn't list
// gives the fixed value.
int CalculateClothSalvageResources(const ClothShopConfig& shop, std::string_view visualId) {
    constexpr int NotForSaleValue = 10;
    const auto* item = shop.TryFindItemWithId(visualId);
    if (!item) return NotForSaleValue;
    const ResourceAmount* price = FindBy(item->Price, ResourceType::Dollar, &ResourceAmount::Type);
    return price ? std::max(price->Amount / 2, 1) : 0;
}

SalvageHandler::SalvageHandler(InventoryViewController& controller, UISalvageView& view, InventoryState& state)
    : _view(view), _state(state) {
    // The inner handler keeps a reference to the event, which works because the events are members
    // of this object and not locals.
    auto forward = [this](UIButton& button, Event<>& event) {
        button.Clicked.Subscribe(*this, [this, &event] {
            if (!_isSalvaging) event.Raise();
        });
    };
    forward(view.SalvageButton(), SalvageButtonClicked);
    forward(view.SalvageModeButton(), SalvageModeEntered);
    forward(view.CloseButton(), SalvageModeExitted);
    controller.ItemSelected.Subscribe(*this, [this](const std::string& stateId) { Mark(stateId, true); });
    controller.ItemDeselected.Subscribe(*this, [this](const std::string& stateId) { Mark(stateId, false); });
}

void SalvageHandler::Show() {
    _isShown = true;
    _selectedItems.clear();
    _view->SetSalvageModeButtonActive(false);
    _view->Show();
}

void SalvageHandler::Hide() {
    _isShown = false;
    StopSalvageItems();
    // Show hid this button whatever its setting, so the last value given to
    // SetSalvageButtonEnabled is put back.
    _view->SetSalvageModeButtonActive(_isButtonEnabled);
    _view->Hide();
}

void SalvageHandler::SetSalvageButtonEnabled(bool isEnabled) {
    _isButtonEnabled = isEnabled;
    _view->SetSalvageModeButtonActive(isEnabled && !_isShown);
}

void SalvageHandler::Mark(const std::string& stateId, bool isMarked) {
    // The list must stay as it was paid for, even if the grid reports deselections while the items
    // vanish.
    if (_isSalvaging) return;
    // Erasing first keeps each id in the list once, so an item that is marked twice is not paid
    // twice.
    std::erase(_selectedItems, stateId);
    if (isMarked) _selectedItems.push_back(stateId);
    UpdateResourcesView();
}

SalvageYield SalvageHandler::CalculateSalvageResources() const {
    SalvageYield yield;
    for (const std::string& id : _selectedItems) {
        // Ids are looked up anew each time, as weapons first and then as clothes. One that is in
        // neither list adds nothing.
        if (int index = InventoryUtils::FindWeapon(_state.InventoryWeapons, id); index >= 0) {
            const WeaponSpecification& weapon = _state.InventoryWeapons[index].Specification;
            WeaponResources resources = WeaponStatsCalculator::CalculateWeaponSalvageResources(weapon);
            yield[ResourceType::Dollar] += resources.Money;
            // The tier picks the resource, so blueprints of weapons whose tiers share a type add
            // up in one entry, and others get their own.
            yield[Content::Only<WeaponConfigCollection>().GetUpgradeResourceType(WeaponStatsCalculator::GetTier(weapon))] +=
                resources.Blueprints;
        } else if (index = InventoryUtils::FindCloth(_state.InventoryClothes, id); index >= 0) {
            yield[ResourceType::Dollar] +=
                CalculateClothSalvageResources(Content::Only<ClothShopConfig>(), _state.InventoryClothes[index].VisualId);
        }
    }
    return yield;
}

// Resources that the marked items no longer yield are listed with 0, which hides their counters.
void SalvageHandler::UpdateResourcesView() {
    SalvageYield yield = CalculateSalvageResources();
    for (ResourceType type : Content::Only<WeaponConfigCollection>().UpgradeTypes) yield[type] += 0;
    yield[ResourceType::Dollar] += 0;
    _view->UpdateResources(yield);
}

// The lessons count as done from here on: one that began anew would give another gun to salvage.
void SalvageHandler::StartSalvageItems() {
    SavedGame().TutorialsState.IsSalvageCompleted = true;
    // Paying comes before the removal, because the yield is calculated from the items still in the
    // state.
    for (const auto& [type, amount] : CalculateSalvageResources()) Services::Get<ResourceService>().Add(type, amount);
    for (const std::string& id : _selectedItems) {
        if (int index = InventoryUtils::FindWeapon(_state.InventoryWeapons, id); index >= 0)
            _state.InventoryWeapons.RemoveAt(index);
        else if (index = InventoryUtils::FindCloth(_state.InventoryClothes, id); index >= 0)
            _state.InventoryClothes.RemoveAt(index);
    }
    _isSalvaging = true;
    // The ids are still listed but no longer found, so every amount is 0 and the counters
    // disappear.
    UpdateResourcesView();
}

void SalvageHandler::StopSalvageItems() {
    _isSalvaging = false;
    _selectedItems.clear();
}

} // namespace Vantor
