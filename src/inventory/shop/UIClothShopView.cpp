/*
 * Builds the clothes shop's window from a model, then keeps its cards in step with later models.
 * Cards are found by cloth id in _shopItemsIds, which the setup fills and which updating,
 * scrolling and the tutorial read, so InitShopSetsAndItems has to run before them. Clicks leave as
 * events and change nothing here; a new look comes back through SetModel. In the tutorial,
 * _isTutorial and _guidedButton decide which card button responds, and RefreshButtons has to
 * follow a change of either.
 */
#include "inventory/shop/UIClothShopView.h"

#include "core/persistence/ResourceService.h"
#include "inventory/shop/ClothShopView.h"
#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"
#include "platform/ui/Layout.h"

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
    // Init comes before the first SetModel, which overwrites the label text that Init keeps as a
    // format.
    card.Init();
    card.FocusButton().Clicked.Subscribe(*this, [this, itemId] { ItemClick.Raise(itemId); });
    card.PurchaseButton().Clicked.Subscribe(*this, [this, itemId] { PurchaseClick.Raise(itemId); });
    _shopItemsIds.Add(itemId, card);
}

void UIClothShopView::SetModel(const ClothShopModel& model) {
    // Looks up a card for each id in the model, so a later model may bring only ids that
    // InitShopSetsAndItems has seen.
    for (const auto& [title, items] : model.ClothSetsWithItems)
        for (const ClothShopItemModel& item : items) _shopItemsIds.Get(item.Id)->SetModel(item);
    RefreshButtons();
}

void UIClothShopView::RefreshButtons() {
    for (const auto& [id, card] : _shopItemsIds)
        for (UIButton* button : {&card->FocusButton(), &card->PurchaseButton()})
            button->SetInteractable(!_isTutorial || button == _guidedButton.Get());
}

void UIClothShopView::ShowStage(const ClothPreviewSetup& stage) {
    _preview->SetImage(stage.Picture());
    _characterRotator->SetTransform(stage.CharacterContainer());
}

// Scrolling

float UIClothShopView::GetTargetScrollYPosition(std::string_view itemId) {
    Rectangle& content = *_scrollView->Content;
    RebuildLayout(content);
    KillTweens(content);
    _scrollView->StopMovement();
    float card = content.GetObject().PointToLocal(_shopItemsIds.Get(itemId)->GetObject().Position()).y;
    // A list shorter than its viewport gives 0 here, since std::clamp needs an upper bound that is
    // not below the lower one.
    float range = std::max(0.0f, content.Size().y - _scrollView->Viewport->Size().y);
    return std::clamp(-card - Rectangle::Of(*_uiShopItemPrefab).Size().y, 0.0f, range);
}

void UIClothShopView::ScrollAnimated(std::string_view itemId) {
    // The target is computed before SlideTo is called, so the KillTweens inside can't hit the new
    // slide.
    SlideTo(*_scrollView->Content, {0, GetTargetScrollYPosition(itemId)}, 0.5f, AxisY).With(Ease::OutSine);
}

void UIClothShopView::ScrollImmediately(std::string_view itemId) {
    Rectangle& content = *_scrollView->Content;
    content.SetAnchoredPosition({content.AnchoredPosition().x, GetTargetScrollYPosition(itemId)});
}

// Feedback

void UIClothShopView::HandleNotEnoughError(ResourceType type) { _notificator->ShowMessage(NotEnoughText(type)); }

void UIClothShopView::ShowFullInventoryToast() {
    AlphaGroup& toast = *_fullInventoryToast;
    Rectangle& place = Rectangle::Of(toast);
    // A toast that is still moving starts over: its tweens end, then alpha and place are reset.
    KillTweens(toast.GetObject());
    toast.SetActive(true);
    toast.SetAlpha(1);
    place.SetAnchoredPosition({});
    // The fade starts at 1 s and takes 0.5 s, so it ends together with the slide at 1.5 s.
    Sequence(toast.GetObject()).Append(SlideTo(place, {0, 300}, 1.5f)).Insert(1, FadeTo(toast, 0, 0.5f)).OnComplete(*this, [this] {
        _fullInventoryToast->SetActive(false);
    });
}

void UIClothShopView::PlayPurchaseFx() {
    for (const auto& effect : _purchaseFx) effect->Play();
}

// The guided purchase

void UIClothShopView::SetTutorialState(bool isActive) {
    _isTutorial = isActive;
    // With no guided button, the refresh below disables all card buttons until GuideTapRoutine
    // names one.
    _guidedButton = nullptr;
    RefreshButtons();
    _closeButton->SetInteractable(!isActive);
    _tutorialHandRoot->SetActive(false);
    if (!isActive) SetScrollActive(true);
}

Routine UIClothShopView::TargetItemTutorialClickRoutine(std::string itemId) {
    Ref<UIShopItem> card = _shopItemsIds.Get(itemId);
    // The focus tap comes first: a card's purchase button is switched off until SetModel shows the
    // card as focused.
    co_await GuideTapRoutine(card->FocusButton());
    co_await GuideTapRoutine(card->PurchaseButton());
}

void UIClothShopView::PointAt(Vector3 position, float turn) { _tutorialHandRoot->SetPose({position, FromEuler({0, 0, turn})}); }

// The hand follows the button, which the list moves, instead of hanging below it.
Routine UIClothShopView::GuideTapRoutine(Ref<UIButton> button) {
    Owner listener;
    bool isTapped = false;
    button->Clicked.Subscribe(listener, [&isTapped] { isTapped = true; });
    _guidedButton = button;
    RefreshButtons();
    _tutorialHandRoot->SetActive(true);
    while (!isTapped) {
        PointAt(button->GetObject().Position(), 0);
        co_await NextFrame();
    }
    _guidedButton = nullptr;
    RefreshButtons();
    _tutorialHandRoot->SetActive(false);
}

Routine UIClothShopView::RunCloseTutorial() {
    // SetTutorialState(true) has disabled this button, and without it the player could not leave.
    _closeButton->SetInteractable(true);
    SetScrollActive(true);
    PointAt(_closeButton->GetObject().PointToWorld({0, 40, 0}), -90); // from below: the button is in the corner of the screen
    _tutorialHandRoot->SetActive(true);
    while (IsOpened()) co_await NextFrame();
}

} // namespace Vantor
