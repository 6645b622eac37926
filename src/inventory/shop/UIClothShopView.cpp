#include "inventory/shop/UIClothShopView.h"

#include "economy/rewards/ResourceService.h"
#include "hud/tutorials/TapTutorial.h"
#include "inventory/shop/ClothShopView.h"
#include "platform/base/Text.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Movement.h"

namespace Vantor {

void UIClothShopView::InitShopSetsAndItems(const ClothShopModel& model) {
    _closeButton->Clicked.Subscribe(*this, [this] { CloseClick.Raise(); });
    for (const auto& [title, items] : model.ClothSetsWithItems) {
        UIShopSetView& set = Clone(*_uiSetViewPrefab, &_scrollView->Content->GetObject());
        set.Init(title);
        for (const ClothShopItemModel& item : items) CreateCard(item.Id, set);
    }
    SetModel(model);
}

void UIClothShopView::CreateCard(const std::string& itemId, const UIShopSetView& set) {
    UIShopItem& card = Clone(*_uiShopItemPrefab, &set.ShopItemParent());
    card.GetObject().SetName(itemId);
    card.Init();
    card.FocusButton().Clicked.Subscribe(*this, [this, itemId] {
        if (!_slide.IsActive()) ItemClick.Raise(itemId); // the card that was meant has just moved away
    });
    card.PurchaseButton().Clicked.Subscribe(*this, [this, itemId] { PurchaseClick.Raise(itemId); });
    _shopItemsIds.Add(itemId, card);
}

void UIClothShopView::SetModel(const ClothShopModel& model) {
    for (const auto& [title, items] : model.ClothSetsWithItems) {
        for (const ClothShopItemModel& item : items) _shopItemsIds.Get(item.Id)->SetModel(item);
    }
}

void UIClothShopView::ShowStage(const ClothPreviewSetup& stage) {
    _preview->SetImage(stage.Picture());
    _characterRotator->SetTransform(stage.CharacterContainer());
}

// Scrolling

// Moves the list no further than the whole card, with its purchase button, needs to be in sight.
Vector2 UIClothShopView::GetTargetScrollPosition(std::string_view itemId) {
    Rectangle& content = *_scrollView->Content;
    RebuildLayout(content);
    KillTweens(content);
    _scrollView->StopMovement();
    const UIShopItem& card = *_shopItemsIds.Get(itemId);
    float middle = -content.GetObject().PointToLocal(card.GetObject().Position()).y, half = Rectangle::Of(card).Size().y / 2;
    float shown = _scrollView->Viewport->Size().y, range = std::max(0.0f, content.Size().y - shown);
    Vector2 now = content.AnchoredPosition();
    return {now.x, std::clamp(std::min(std::max(now.y, middle + half - shown), middle - half), 0.0f, range)};
}

void UIClothShopView::ScrollAnimated(std::string_view itemId) {
    Vector2 target = GetTargetScrollPosition(itemId);
    if (target != _scrollView->Content->AnchoredPosition()) _slide = SlideTo(*_scrollView->Content, target, 0.5f).With(Ease::OutSine);
}

void UIClothShopView::ScrollImmediately(std::string_view itemId) {
    _scrollView->Content->SetAnchoredPosition(GetTargetScrollPosition(itemId));
}

// Feedback

void UIClothShopView::HandleNotEnoughError(ResourceType type) { _notificator->ShowMessage(NotEnoughText(type)); }

void UIClothShopView::ShowGift(ResourceType type, int amount) {
    _notificator->ShowMessage(Format("A GIFT FOR YOU: +{0} {1}", amount, NameForPlayer(type)));
}

void UIClothShopView::ShowFullInventoryToast() {
    AlphaGroup& toast = *_fullInventoryToast;
    Rectangle& place = Rectangle::Of(toast);
    KillTweens(toast.GetObject());
    toast.SetActive(true);
    toast.SetAlpha(1);
    place.SetAnchoredPosition({});
    Sequence(toast.GetObject()).Append(SlideTo(place, {0, 300}, 1.5f)).Insert(1, FadeTo(toast, 0, 0.5f)).OnComplete(*this, [this] {
        _fullInventoryToast->SetActive(false);
    });
}

void UIClothShopView::PlayPurchaseFx() {
    for (const auto& effect : _purchaseFx) effect->Play();
}

// The guided purchase

void UIClothShopView::SetTutorialState(bool isActive) {
    _closeButton->SetInteractable(!isActive);
    _tutorialHandRoot->SetActive(false);
    if (!isActive) SetScrollActive(true);
}

void UIClothShopView::PointAt(const Object& target) {
    PointHandAt(*_tutorialHandRoot, target);
    _tutorialHandRoot->SetActive(true);
}

// The player may try and buy other things meanwhile.
Routine UIClothShopView::TargetItemTutorialClickRoutine(std::string itemId) {
    for (Ref<UIShopItem> card = _shopItemsIds.Get(itemId); !card->IsPurchased(); co_await NextFrame())
        PointAt((card->IsFocused() ? card->PurchaseButton() : card->FocusButton()).GetObject());
    _tutorialHandRoot->SetActive(false);
}

Routine UIClothShopView::RunCloseTutorial() {
    _closeButton->SetInteractable(true);
    SetScrollActive(true);
    PointAt(_closeButton->GetObject());
    while (IsOpened()) co_await NextFrame();
}

} // namespace Vantor
