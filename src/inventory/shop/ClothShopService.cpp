/*
 * Decides on each fixed update whether the shop's window should be open, and calls the presenter
 * only when that answer changes. Scenes go both to the spawner, which places the shops, and to the
 * presenter, which collects the preview stages; OnStart creates the presenter, so it has to run
 * before AddScene. A guided purchase takes a hold that keeps the window wanted wherever the player
 * stands.
 */
#include "inventory/shop/ClothShopService.h"

#include "inventory/shop/ClothShopPresenter.h"
#include "inventory/shop/ClothShopView.h"
#include "inventory/shop/UIClothShopView.h"
#include "player/hub/PlayerService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

bool ShopShowBlockService::IsShowAllowed() const {
    return !Services::Get<CharacterTransportService>().HasTransport(Services::Get<PlayerService>().Player());
}

ClothShopService::ClothShopService() = default;
ClothShopService::~ClothShopService() = default;

void ClothShopService::OnStart() {
    _presenter = Make<ClothShopPresenter>(UISystem::Get<UIClothShopView>(), Content::Only<ClothShopConfig>());
    UISystem::Instance().AddWindowPresenter(PresenterType::ClothShop, *_presenter);
    // The unlocked state is derived from the quest line at each start. The spawner remembers it
    // for scenes that are added later.
    if (Services::Get<QuestLineStateService>().IsAnyDone<ChangeClothesConfig>()) _spawner.Unlock();
}

void ClothShopService::AddScene(Scene scene) {
    _spawner.AddScene(scene);
    for (ClothPreviewSetup* setup : scene.Components<ClothPreviewSetup>(Inactive::Include)) _presenter->AddClothPreviewSetup(*setup);
}

Routine ClothShopService::PresentUnlockRoutine() {
    if (Ref<ShopUnlockView> look = _spawner.FindLockedLook()) {
        _playerService->SetCameraHiddenObjectsUpdateEnabled(false); // the house would vanish before a player who is behind it
        // Runs when the routine ends, also if it is stopped during the camera flight.
        Undo hidesAgain([this] { _playerService->SetCameraHiddenObjectsUpdateEnabled(true); });
        co_await look->UnlockRoutine();
    }
    // The animation covers one shop at most. This call opens the others too, and it is what lets
    // the window open; without a locked look it is all that happens.
    UnlockShops();
}

bool ClothShopService::IsShopUiVisible() const { return _presenter->IsOpened(); }

IWindowPresenter& ClothShopService::GetPresenter() const { return *_presenter; }

Vector3 ClothShopService::GetShowAreaPosition() const {
    const auto& shops = Services::Get<LevelPreprocessConfig>().ClothShopSpawnPointPreprocessConfigs;
    if (shops.empty()) throw InvalidOperation("This level has no clothes shop");
    return shops.front().Position;
}

void ClothShopService::CutPrices(float pricesOff) { _presenter->Session().CutPrices(pricesOff); }

void ClothShopService::RestorePrices() { _presenter->Session().RestorePrices(); }

// The window

// A dead player does not count: the open window would hide the death and the way back.
bool ClothShopService::IsPlayerAtShop() const {
    // HasPlayer comes first because the checks after it ask for the player.
    return _playerService->HasPlayer() && _spawner.IsPointInShowArea(_playerService->Player().Position()) && IsPlayerAlive() &&
           _shopShowBlockService->IsShowAllowed();
}

bool ClothShopService::IsPlayerAlive() const { return !Services::Get<CharacterUnitService>().IsDead(_playerService->Player()); }

void ClothShopService::OnFixedUpdate() {
    bool isWanted = _tutorialPurchases.Any() || IsPlayerAtShop();
    // Acting on changes only is what lets the close button work. A player who closes the window
    // inside the area leaves both values true, so it stays closed; stepping out makes them false,
    // and stepping in again opens it.
    if (std::exchange(_isShowingShop, isWanted) == isWanted) return;
    isWanted ? _presenter->Show() : _presenter->Hide();
}

// The window disables the player and enables them again when it closes, also if this routine is stopped half way.
Routine ClothShopService::TutorialPurchaseRoutine(std::vector<std::string> ids) {
    // While this is held, OnFixedUpdate sees the window as wanted even if the player is outside
    // every show area.
    Undo running = _tutorialPurchases.Take();
    // Keeps the flag in step with the Show below. When the hold is gone and the player is not at a
    // shop, the next fixed update sees true turn to false and hides the window.
    _isShowingShop = true;
    _presenter->Show();
    RoutineHandle purchase = StartRoutine(_presenter->Session().TutorialPurchaseRoutine(std::move(ids)));
    Undo stopped([purchase] { purchase.Stop(); });
    // Death ends the wait too. Leaving the scope then stops the purchase first and releases the
    // hold after it.
    co_await Until([&] { return !purchase.IsRunning() || !IsPlayerAlive(); });
}

} // namespace Vantor
