#pragma once

#include "core/persistence/InventoryState.h"
#include "inventory/screen/UISalvageView.h"

#include <string>
#include <vector>

namespace Vantor {

class InventoryViewController;
struct ClothShopConfig;

int CalculateClothSalvageResources(const ClothShopConfig& shop, std::string_view visualId); // dollars

// Keeps the bag items that are marked for salvage, shows what they would give, and turns them into resources.
class SalvageHandler final : public Owner {
public:
    SalvageHandler(InventoryViewController& controller, UISalvageView& view, InventoryState& state);

    Event<> SalvageButtonClicked, SalvageModeEntered, SalvageModeExitted;

    void Show();
    void Hide(); // forgets the marks

    bool IsShown() const { return _isShown; }

    void SetSalvageButtonEnabled(bool isEnabled); // the button that enters the mode

    void StartSalvageItems(); // pays and removes the items; clicks are ignored until StopSalvageItems
    void StopSalvageItems();

    const std::vector<std::string>& GetSelectedItems() const { return _selectedItems; }

    bool IsSelected(std::string_view id) const { return Contains(_selectedItems, id); }

private:
    void Mark(const std::string& stateId, bool isMarked);
    SalvageYield CalculateSalvageResources() const;
    void UpdateResourcesView();

    Ref<UISalvageView> _view;
    InventoryState& _state;
    std::vector<std::string> _selectedItems; // state ids
    bool _isButtonEnabled = false, _isShown = false, _isSalvaging = false;
};

} // namespace Vantor
