#pragma once

#include "core/utility/FormatText.h"
#include "inventory/shop/ShopModelFactory.h"
#include "platform/content/Content.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

// A resource's icon with an amount, which turns red when the player cannot pay it.
class UIPriceItem final : public Component {
public:
    void SetModel(const UIPriceModel& price);

    static void Describe(Describer<UIPriceItem>& type) {
        using Item = UIPriceItem;
        type.Fields<&Item::_icon, &Item::_amountLabel, &Item::_amountLabelFormat, &Item::_availableColor, &Item::_unavailableColor>();
    }

private:
    Ref<Image> _icon;
    Ref<Label> _amountLabel;
    FormatText<1> _amountLabelFormat{"{0}"};
    Color _availableColor, _unavailableColor;
};

// Raises a focused card and slides its purchase button out from behind it. An interrupted move takes only the share of time that is left.
class ClothItemAnimation final : public Component {
public:
    void SetButtonVisible(bool isVisible);
    void HideWithoutAnimation();

    static void Describe(Describer<ClothItemAnimation>& type) {
        using Slide = ClothItemAnimation;
        type.Fields<&Slide::_cardRoot, &Slide::_purchaseButton, &Slide::_disabledOnFocused, &Slide::_cardOffsetY, &Slide::_buttonOffsetY,
            &Slide::_duration>();
    }

private:
    friend void Check(const ClothItemAnimation& animation, Problems& problems);
    void KillMoves();

    Ref<Rectangle> _cardRoot, _purchaseButton;
    Ref<AlphaGroup> _disabledOnFocused; // fades out meanwhile
    float _cardOffsetY = 50, _buttonOffsetY = 150; // canvas units: the focused card, the hidden button
    float _duration = 0.3f; // seconds
    bool _isVisible = false; // true also while the button slides out
};

// One card of the clothes shop.
class UIShopItem final : public Component {
public:
    void Init();
    void SetModel(const ClothShopItemModel& item);

    UIButton& FocusButton() const { return *_focusButton; }

    UIButton& PurchaseButton() const { return *_purchaseButton; }

    bool IsPurchased() const { return _isPurchased; }

    bool IsFocused() const { return _focusedRoot->IsActiveSelf(); } // its purchase button is out

    static void Describe(Describer<UIShopItem>& type) {
        using Item = UIShopItem;
        type.Fields<&Item::_canvasGroup, &Item::_focusButton, &Item::_purchaseButton, &Item::_priceItem, &Item::_smallPriceItem,
            &Item::_iconImage, &Item::_backgroundColor, &Item::_backgroundGlow, &Item::_strokeImage, &Item::_titleLabel,
            &Item::_respectLabel, &Item::_respectLabelFormat, &Item::_focusedRoot, &Item::_purchasedRoot, &Item::_notPurchasedRoots,
            &Item::_requiredLevelRoot, &Item::_requiredLevelText>();
    }

private:
    friend void Check(const UIShopItem& item, Problems& problems);

    Ref<AlphaGroup> _canvasGroup;
    Ref<UIButton> _focusButton, _purchaseButton;
    Ref<UIPriceItem> _priceItem, _smallPriceItem;
    Ref<Image> _iconImage, _backgroundColor, _backgroundGlow, _strokeImage;
    Ref<Label> _titleLabel, _respectLabel, _requiredLevelText;
    Ref<Object> _focusedRoot, _purchasedRoot, _requiredLevelRoot;
    std::vector<Ref<Object>> _notPurchasedRoots;
    FormatText<1> _respectLabelFormat{"{0}"};
    bool _isPurchased = false;
    std::string _requiredLevelFormat; // the label's text in the template
};

// The block of one outfit in the shop's list: a title and its cards.
class UIShopSetView final : public Component {
public:
    void Init(std::string_view title);

    Object& ShopItemParent() const { return *_shopItemParent; }

    static void Describe(Describer<UIShopSetView>& type) {
        type.Fields<&UIShopSetView::_setTitle, &UIShopSetView::_shopItemParent, &UIShopSetView::_titleFormat>();
    }

private:
    Ref<Label> _setTitle;
    Ref<Object> _shopItemParent;
    FormatText<1> _titleFormat{"{0}"};
};

} // namespace Vantor
