#pragma once

#include "inventory/shop/UIShopItem.h"
#include "platform/view/ParticleEffect.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/UICharacterRotator.h"
#include "ui/widgets/UIPopUpNotificator.h"

namespace Vantor {

class ClothPreviewSetup;

// The window of the clothes shops: a stage on which the player tries things on, and a list of outfits with a card for each piece.
// ClothShopPresenter opens it and ClothShopSessionPresenter fills it.
class UIClothShopView final : public UIElement {
public:
    Event<std::string> ItemClick, PurchaseClick; // with the cloth's id
    Event<> CloseClick;

    void InitShopSetsAndItems(const ClothShopModel& model); // once a level
    void SetModel(const ClothShopModel& model);
    void ShowStage(const ClothPreviewSetup& stage);

    void Show() { SetActive(true); }

    void Hide() { SetActive(false); }

    bool IsOpened() const { return IsActiveSelf(); }

    void ScrollAnimated(std::string_view itemId);
    void ScrollImmediately(std::string_view itemId);

    void SetScrollActive(bool isActive) { _scrollView->SetInteractable(isActive); }

    void HandleNotEnoughError(ResourceType type);
    void ShowFullInventoryToast();
    void PlayPurchaseFx();

    // The guided purchase: only the button that the hand points at responds, and the window stays open until all is bought.
    void SetTutorialState(bool isActive);
    Routine TargetItemTutorialClickRoutine(std::string itemId);
    Routine RunCloseTutorial();

    static void Describe(Describer<UIClothShopView>& type) {
        using View = UIClothShopView;
        type.Fields<&View::_scrollView, &View::_uiSetViewPrefab, &View::_uiShopItemPrefab, &View::_fullInventoryToast, &View::_preview,
            &View::_characterRotator, &View::_tutorialHandRoot, &View::_closeButton, &View::_purchaseFx, &View::_notificator>();
    }

private:
    void CreateCard(const std::string& itemId, const UIShopSetView& set);
    float GetTargetScrollYPosition(std::string_view itemId);
    void RefreshButtons();
    Routine GuideTapRoutine(Ref<UIButton> button);
    void PointAt(Vector3 position, float turn); // degrees; the hand comes from the right for 0

    Ref<AlphaGroup> _fullInventoryToast;
    Ref<ScrollView> _scrollView;
    const UIShopSetView* _uiSetViewPrefab = nullptr;
    const UIShopItem* _uiShopItemPrefab = nullptr;
    Ref<CameraImage> _preview;
    Ref<UICharacterRotator> _characterRotator;
    Ref<Object> _tutorialHandRoot;
    Ref<UIButton> _closeButton;
    std::vector<Ref<ParticleEffect>> _purchaseFx;
    Ref<UIPopUpNotificator> _notificator;

    OrderedMap<std::string, Ref<UIShopItem>> _shopItemsIds;
    bool _isTutorial = false;
    Ref<UIButton> _guidedButton; // the hand points at it
};

} // namespace Vantor
