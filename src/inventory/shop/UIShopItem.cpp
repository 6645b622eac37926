/*
 * Shows one shop item on a card, with its price, its ownership and level lock, and the purchase
 * button that slides out on focus. UIShopItem::Init puts the card in its hidden pose and keeps the
 * label's format; SetModel may then run as often as needed, and passes the focus on to
 * ClothItemAnimation, which ignores a repeated state. The Check functions report content that
 * these methods could not work with.
 */
#include "inventory/shop/UIShopItem.h"

#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"

namespace Vantor {

void UIPriceItem::SetModel(const UIPriceModel& price) {
    _icon->SetSprite(price.Sprite);
    _amountLabel->SetText(Format(_amountLabelFormat, price.Amount));
    _amountLabel->SetColor(price.IsEnabled ? _availableColor : _unavailableColor);
}

void ClothItemAnimation::KillMoves() {
    KillTweens(*_disabledOnFocused);
    KillTweens(*_cardRoot);
    KillTweens(*_purchaseButton);
}

void ClothItemAnimation::SetButtonVisible(bool isVisible) {
    if (std::exchange(_isVisible, isVisible) == isVisible) return;
    // The button's present place tells how much of the way is left. With an offset of 150 and a
    // duration of 0.3 s, a button at 50 is one third hidden: showing it takes 0.1 s, hiding it 0.2
    // s.
    float hiddenShare = std::min(std::abs(_purchaseButton->AnchoredPosition().y / _buttonOffsetY), 1.0f);
    float seconds = (isVisible ? hiddenShare : 1 - hiddenShare) * _duration;
    KillMoves();
    if (isVisible) _purchaseButton->SetActive(true);
    FadeTo(*_disabledOnFocused, isVisible ? 0 : 1, seconds).With(Ease::Linear).On(TimeKind::Real);
    SlideTo(*_cardRoot, {0, isVisible ? _cardOffsetY : 0}, seconds, AxisY);
    SlideTo(*_purchaseButton, {0, isVisible ? 0 : _buttonOffsetY}, seconds, AxisY)
        .With(Ease::Linear)
        .On(TimeKind::Real)
        .OnComplete(*this, [this] { _purchaseButton->SetActive(_isVisible); });
}

void ClothItemAnimation::HideWithoutAnimation() {
    KillMoves();
    _isVisible = false;
    _disabledOnFocused->SetAlpha(1);
    _cardRoot->SetAnchoredPosition({_cardRoot->AnchoredPosition().x, 0});
    _purchaseButton->SetAnchoredPosition({_purchaseButton->AnchoredPosition().x, _buttonOffsetY});
    _purchaseButton->SetActive(false);
}

void Check(const ClothItemAnimation& animation, Problems& problems) {
    // SetButtonVisible divides by this offset.
    if (animation._buttonOffsetY == 0) problems.Add("buttonOffsetY", "must not be 0");
}

void Check(const UIShopItem& item, Problems& problems) {
    if (!item._requiredLevelText) return;
    if (std::string mistake = FindFormatMistake(item._requiredLevelText->Text(), 1, 1); !mistake.empty())
        problems.Add("requiredLevelText", mistake);
}

void UIShopItem::Init() {
    GetObject().Get<ClothItemAnimation>().HideWithoutAnimation();
    // Must be read before SetModel fills the label; a later call would take the finished text for
    // the format.
    _requiredLevelFormat = _requiredLevelText->Text();
}

void UIShopItem::SetModel(const ClothShopItemModel& item) {
    _iconImage->SetSprite(item.IconSprite);
    _backgroundColor->SetRgb(item.BackgroundColor);
    _backgroundGlow->SetRgb(item.BackgroundGlow);
    _strokeImage->SetRgb(item.StrokeColor);
    _titleLabel->SetText(item.Title);
    _titleLabel->SetColor(item.StrokeColor);
    _respectLabel->SetText(Format(_respectLabelFormat, item.Respect));
    // The item needs at least one price, and both price views show the first.
    _priceItem->SetModel(item.PriceModels.at(0));
    _smallPriceItem->SetModel(item.PriceModels.at(0));

    _isPurchased = item.IsPurchased;
    _canvasGroup->SetAlpha(item.IsPurchased ? 0.5f : 1);
    // A purchased item above the player's level shows none of these three groups, only the faded
    // card.
    _purchasedRoot->SetActive(item.IsPurchased && item.IsUnlockedByPlayerLevel);
    for (const auto& root : _notPurchasedRoots) root->SetActive(!item.IsPurchased && item.IsUnlockedByPlayerLevel);
    _requiredLevelRoot->SetActive(!item.IsPurchased && !item.IsUnlockedByPlayerLevel);
    // The level counts from 0 in the model and from 1 on the card: 4 is shown as 5.
    _requiredLevelText->SetText(Format(_requiredLevelFormat, item.RequiredPlayerLevel + 1));

    bool isFocused = item.IsFocused && !item.IsPurchased;
    GetObject().Get<ClothItemAnimation>().SetButtonVisible(isFocused);
    _focusedRoot->SetActive(isFocused);
}

void UIShopSetView::Init(std::string_view title) { _setTitle->SetText(Format(_titleFormat, title)); }

} // namespace Vantor
