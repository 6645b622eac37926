#pragma once

#include "core/services/Services.h"
#include "inventory/shop/ShopModelFactory.h"

#include <string>
#include <vector>

namespace Vantor {

class CharacterSkin;
class InventoryService;
class ResourceService;
class UIClothShopView;

// One visit to a clothes shop, from opening to closing: trying on, buying, and the guided purchase. It changes the saved game in memory.
class ClothShopSessionPresenter final : public Owner {
public:
    ClothShopSessionPresenter(UIClothShopView& view, const ClothShopConfig& config);

    void Start(std::vector<Ref<CharacterSkin>> previews);
    void Stop();
    Routine TutorialPurchaseRoutine(std::vector<std::string> ids); // the window must be open

    void CutPrices(float pricesOff) { _pricesCoefficient = pricesOff; } // takes effect at the window's next refresh

    void RestorePrices() { _pricesCoefficient = 1; }

private:
    void RefreshModel();
    void PresentFocusedItem(std::string_view itemId);
    void OnItemClick(const std::string& itemId);
    void OnItemPurchase(const std::string& itemId);
    void Purchase(ClothShopItemModel item);
    Routine PresentPurchaseRoutine(std::string itemId);
    Routine TutorialItemRoutine(std::string itemId);
    bool AddSufficientResourceAmount(std::string_view itemId);

    Ref<UIClothShopView> _view;
    const ClothShopConfig& _config;
    Uses<InventoryService> _inventoryService;
    Uses<ResourceService> _resourceService;
    std::vector<Ref<CharacterSkin>> _previews; // during a visit
    ClothShopModel _currentShopModel;
    float _pricesCoefficient = 1;
    std::string _focusedItem;
    std::string _guidedItem; // the item of the guided purchase; neither the level nor a full bag may block it
    bool _isTutorial = false;
};

} // namespace Vantor
