#pragma once

#include "core/Core.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "inventory/shop/ClothShopSpawner.h"
#include "ui/root/WindowPresentersChecker.h"
#include "world/streaming/SceneReceivers.h"

#include <string>
#include <vector>

namespace Vantor {

class ClothShopPresenter;
class InventoryService;
class PlayerService;

// Says whether a shop's window may open now.
class ShopShowBlockService final : public Owner, public IService {
public:
    bool IsShowAllowed() const; // not while the player is in a vehicle
};

// The clothes shops of a level. Opens the shop's window while the player is in the show area of an unlocked shop.
class ClothShopService final : public Owner, public IService, public ISceneReceiver, public IStart, public IFixedUpdate {
public:
    using ComesAfter = ServiceList<InventoryService>; // OnStart builds a window that shows the inventory

    ClothShopService();
    ~ClothShopService() override;

    void UnlockShops() { _spawner.Unlock(); }

    Routine PresentUnlockRoutine(); // the camera visits the shop that opens

    bool IsShopUiVisible() const;
    Vector3 GetShowAreaPosition() const; // of the level's first shop; throws InvalidOperation if it has none
    IWindowPresenter& GetPresenter() const; // not used in this city

    // Keeps the window open and leads the player through buying these clothes; ends when the player closes it, or dies.
    Routine TutorialPurchaseRoutine(std::vector<std::string> ids);

    void CutPrices(float pricesOff); // multiplies all prices: 0.3 is 70% off
    void RestorePrices();

    void AddScene(Scene scene) override;
    void OnStart() override;
    void OnFixedUpdate() override;

private:
    bool IsPlayerAtShop() const;
    bool IsPlayerAlive() const;

    ClothShopSpawner _spawner;
    Own<ClothShopPresenter> _presenter;
    bool _isShowingShop = false; // what was last asked of the presenter; the close button does not change it
    Holds _tutorialPurchases;
    Uses<PlayerService> _playerService;
    Uses<ShopShowBlockService> _shopShowBlockService;
};

} // namespace Vantor
