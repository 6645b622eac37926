/*
 * Runs the window's logic on a model that is rebuilt, never patched piecemeal, whenever the
 * wallet, the bag, the focus or a purchase changes it. A click sets the focus, refreshes the cards
 * and dresses the previews; a purchase is checked against the live inventory and wallet, paid,
 * added to the bag and then celebrated. The guided purchase drives the same click handlers with
 * some limits lifted. Start and Stop must be paired, since Stop removes the subscriptions that
 * Start makes on longer-lived services and on the previews.
 */
#include "inventory/shop/ClothShopSessionPresenter.h"

#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "hud/feedback/UIResourceCountersPanel.h"
#include "inventory/InventoryItemEquipVisualiser.h"
#include "inventory/InventoryService.h"
#include "inventory/screen/UIInventoryView.h"
#include "inventory/shop/UIClothShopView.h"
#include "online/analytics/AnalyticsService.h"
#include "player/clothes/PlayerClothManager.h"
#include "ui/root/UISystem.h"
#include "units/character/CharacterAnimator.h"
#include "units/skin/CharacterSkin.h"
#include "units/skin/CharacterSkinService.h"
#include "world/sound/SoundService.h"

namespace Vantor {

static CharacterAnimator& AnimatorOf(const Ref<CharacterSkin>& preview) { return preview->GetObject().Get<CharacterAnimator>(); }

ClothShopSessionPresenter::ClothShopSessionPresenter(UIClothShopView& view, const ClothShopConfig& config) : _view(view), _config(config) {
    // Creates the cards before the first visit; later refreshes only hand the view a new model.
    view.InitShopSetsAndItems(ShopModelFactory(config).CreateClothShopModel(_pricesCoefficient, _focusedItem));
    view.PurchaseClick.Subscribe(*this, &ClothShopSessionPresenter::OnItemPurchase);
    view.ItemClick.Subscribe(*this, &ClothShopSessionPresenter::OnItemClick);
}

void ClothShopSessionPresenter::Start(std::vector<Ref<CharacterSkin>> previews) {
    _previews = std::move(previews);
    // Comes before PresentFocusedItem, which looks items up in the current model.
    RefreshModel();
    _resourceService->AmountSet.Subscribe(*this, &ClothShopSessionPresenter::RefreshModel);
    // The bag opens over the shop, and what is salvaged there can be bought again.
    UISystem::Get<UIInventoryView>().CloseButtonClicked.Subscribe(*this, &ClothShopSessionPresenter::RefreshModel);
    for (const auto& preview : _previews) {
        CharacterAnimator& animator = AnimatorOf(preview);
        // Applies the animation's own movement to the preview's body, adding the step to its
        // position and multiplying the turn onto its rotation.
        animator.RootMotionUpdated.Subscribe(*this, [&body = animator.GetObject()](const RootMotion& motion) {
            body.SetPose({body.Position() + motion.DeltaPosition, body.Rotation() * motion.DeltaRotation});
        });
        animator.ActivateClothShopLayer(true);
    }
    PresentFocusedItem("");
    UISystem::Get<UIResourceCountersPanel>().SetVisibleOnly(std::array{ResourceType::Dollar});
}

void ClothShopSessionPresenter::Stop() {
    _resourceService->AmountSet.Unsubscribe(*this);
    UISystem::Get<UIInventoryView>().CloseButtonClicked.Unsubscribe(*this);
    // Emptying the list first means that a purchase routine still running after the visit finds no
    // previews to dress.
    for (const auto& preview : std::exchange(_previews, {})) {
        CharacterAnimator& animator = AnimatorOf(preview);
        animator.SetRootMotionFlags(CharacterRootMotionFlags::None);
        animator.RootMotionUpdated.Unsubscribe(*this);
        animator.ActivateClothShopLayer(false);
    }
    Services::Get<PlayerClothManager>().RefreshSkinClothes();
    // Otherwise the next visit would open with the last card still focused.
    _focusedItem.clear();
    UISystem::Get<UIResourceCountersPanel>().ActivateAllCounters();
}

void ClothShopSessionPresenter::RefreshModel() {
    _currentShopModel = ShopModelFactory(_config).CreateClothShopModel(_pricesCoefficient, _focusedItem);
    // The factory knows nothing of the guided purchase, so its level lock is lifted here. It has
    // to happen before SetModel, and OnItemPurchase reads the same flag.
    if (ClothShopItemModel* guided = _currentShopModel.FindItem(_guidedItem)) guided->IsUnlockedByPlayerLevel = true;
    _view->SetModel(_currentShopModel);
}

// Trying on

// The previews wear what the player wears, with this item in its place.
void ClothShopSessionPresenter::PresentFocusedItem(std::string_view itemId) {
    const GameState& game = SavedGame();
    OrderedMap<BodyPartType, std::string> clothes;
    for (const auto& [part, cloth] : game.InventoryState.EquippedClothes) clothes[part] = cloth.VisualId;
    // Replaces the entry of one body part and leaves the others. An id that is not in the model
    // changes nothing, so the previews show the player's own clothes. The saved game is only read
    // here.
    if (const ClothShopItemModel* item = _currentShopModel.FindItem(itemId)) clothes[item->BodyPartsType] = item->Id;
    for (const auto& preview : _previews) Services::Get<CharacterSkinService>().SetClothes(*preview, game.PlayerState.Gender, clothes);
}

void ClothShopSessionPresenter::OnItemClick(const std::string& itemId) {
    // Set before the refresh, because the focus is copied into the new model.
    _focusedItem = itemId;
    RefreshModel();
    _view->ScrollAnimated(itemId);
    PresentFocusedItem(itemId);
}

// Buying

// The button of a bought item takes a moment to slide away, so a double tap gets here twice.
void ClothShopSessionPresenter::OnItemPurchase(const std::string& itemId) {
    const ClothShopItemModel* item = _currentShopModel.FindItem(itemId);
    // Asks the inventory itself and not the model's IsPurchased, which is only as fresh as the
    // last refresh.
    if (!item || _inventoryService->IsClothTaken(itemId) || !item->IsUnlockedByPlayerLevel) return;
    // The whole price is checked before anything is spent. If an item costs 500 of one resource
    // and 10 of another, and the wallet holds 500 and 5, the second is reported and nothing is
    // paid.
    for (auto [type, amount] : item->Prices)
        if (_resourceService->Get(type) < amount) return _view->HandleNotEnoughError(type);
    if (!_inventoryService->HasEmptyInventorySlots() && itemId != _guidedItem) return _view->ShowFullInventoryToast();
    Purchase(*item);
}

// Takes a copy on purpose: a change of the wallet can run RefreshModel, which replaces the model
// that the caller's pointer leads into.
void ClothShopSessionPresenter::Purchase(ClothShopItemModel item) {
    for (auto [type, amount] : item.Prices) _resourceService->Spend(type, amount);
    _inventoryService->AddCloth(item.Id);
    _focusedItem = item.Id;
    StartRoutine(Services::Get<InventoryItemEquipVisualiser>().ToInventoryButtonRoutine(item.Id));
    Services::Get<SoundService>().PlayMissionStart();
    // A price without dollars is reported as 0. The last argument tells whether a price
    // coefficient was in force.
    const ResourceAmount* money = FindBy(item.Prices, ResourceType::Dollar, &ResourceAmount::Type);
    Services::Get<AnalyticsService>().SendClothPurchase(item.Title, item.Id, money ? money->Amount : 0, _pricesCoefficient != 1);
    StartRoutine(PresentPurchaseRoutine(item.Id));
}

// The id is passed by value because the routine outlives the call that started it.
Routine ClothShopSessionPresenter::PresentPurchaseRoutine(std::string itemId) {
    UIPortraitCharacterCamera& portrait = UISystem::GetPortraitCharacterCamera();
    Services::Get<PlayerClothManager>().DressUp(portrait.Skin->Get<CharacterSkin>());
    portrait.UpdateTexture();
    for (const auto& preview : _previews) AnimatorOf(preview).BuyNewCloth();
    PresentFocusedItem(itemId);
    RefreshModel();
    _view->SetScrollActive(false);
    _view->PlayPurchaseFx();
    co_await Seconds(2, TimeKind::Real);
    // The guided purchase keeps the list locked, so that the player cannot scroll away from the
    // next item.
    if (!_isTutorial) _view->SetScrollActive(true);
}

// The guided purchase

Routine ClothShopSessionPresenter::TutorialPurchaseRoutine(std::vector<std::string> ids) {
    _isTutorial = true;
    _view->SetTutorialState(true);
    RefreshModel();
    // Clears the guided state on every way out, including a stopped routine. The presenter or its
    // view may be gone by then, hence the checked reference.
    Undo guide([self = Ref(*this)] {
        if (!self || !self->_view) return;
        self->_isTutorial = false;
        self->_guidedItem.clear();
        self->_view->SetTutorialState(false);
        self->_view->SetModel(self->_currentShopModel);
    });
    for (const std::string& id : ids)
        while (!_inventoryService->IsClothTaken(id)) co_await TutorialItemRoutine(id); // again if the money was spent in the bag meanwhile
    // From here on the level and a full bag count again, while the player is led to the close
    // button.
    _guidedItem.clear();
    co_await _view->RunCloseTutorial();
}

Routine ClothShopSessionPresenter::TutorialItemRoutine(std::string itemId) {
    _guidedItem = itemId;
    // Topping up comes before the refresh, so the card already shows the price as affordable.
    bool wasToppedUp = AddSufficientResourceAmount(itemId);
    RefreshModel();
    _view->ScrollImmediately(itemId);
    if (wasToppedUp) PresentFocusedItem(itemId);
    co_await NextFrame();
    _view->SetScrollActive(false);
    co_await _view->TargetItemTutorialClickRoutine(itemId);
}

// Returns whether anything was missing.
bool ClothShopSessionPresenter::AddSufficientResourceAmount(std::string_view itemId) {
    bool wasShort = false;
    // Uses the list price without the coefficient: at 0.3 a cloth listed at 1000 costs 300, yet
    // the wallet is filled up to 1000. The `|=` still calls TopUp for each resource after one was
    // found short.
    if (const auto* item = _config.TryFindItemWithId(itemId))
        for (auto [type, amount] : item->Price) wasShort |= _resourceService->TopUp(type, amount);
    return wasShort;
}

} // namespace Vantor
