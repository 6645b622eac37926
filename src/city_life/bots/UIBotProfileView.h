/*
 * Declares the window that presents one rival player, and the model it is filled from. The caller
 * runs ShowRoutine with a model and a preview camera, listens to CloseButtonClick and runs
 * HideRoutine to close.
 */
#pragma once

#include "inventory/InventoryModels.h"
#include "inventory/grid/UIItem.h"
#include "inventory/grid/UISlot.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"
#include "ui/root/UIPreviewCameras.h"
#include "ui/widgets/UICharacterRotator.h"

namespace Vantor {

struct BotProfileModel {
    std::vector<WeaponItemModel> EquippedWeapons; // by slot; an empty slot has no icon
    // A body part without an entry leaves its slot empty.
    OrderedMap<BodyPartType, ClothItemModel> EquippedClothes;
    std::string Nickname;
    int TotalRespect = 0;
    std::shared_ptr<const Sprite> RespectRankIconSprite;
};

// The window with a rival player's figure, name, respect, guns and clothes.
class UIBotProfileView final : public UIElement {
public:
    // Raised by each of the close buttons. The view does not hide itself on a click; that is left
    // to the listener.
    Event<> CloseButtonClick;

    // Still true during the closing animation, as the object is switched off at its end.
    bool IsOpened() const { return IsActiveSelf(); }

    Routine ShowRoutine(const BotProfileModel& model, UICharacterCamera& characterCamera);

    Routine HideRoutine() { return AnimateActivationRoutine(false); }

    void OnCreated() override;

    static void Describe(Describer<UIBotProfileView>& type) {
        using View = UIBotProfileView;
        type.Fields<&View::_canvasGroup, &View::_scaleRoot, &View::_nicknameLabel, &View::_respectIconImage, &View::_totalRespectLabel,
            &View::_characterRotator, &View::_itemPrefab, &View::_hatSlot, &View::_bodySlot, &View::_legsSlot, &View::_equippedWeaponSlots,
            &View::_closeButtons>();
    }

private:
    // A share of the full scale, not a scale of its own.
    static constexpr float ClosedScale = 0.3f;

    void SetModel(const BotProfileModel& model);
    Routine AnimateActivationRoutine(bool isActive);

    Ref<AlphaGroup> _canvasGroup;
    Ref<Object> _scaleRoot;
    Ref<Label> _nicknameLabel, _totalRespectLabel;
    Ref<Image> _respectIconImage;
    Ref<UICharacterRotator> _characterRotator; // beside the CameraImage
    const UIItem* _itemPrefab = nullptr;
    Ref<UISlot> _hatSlot, _bodySlot, _legsSlot;
    SlotList _equippedWeaponSlots;
    std::vector<Ref<Button>> _closeButtons;
    // Read in OnCreated before the root is shrunk; read afterwards, it would make the open window
    // too small.
    Vector3 _localScaleBackup;
};

} // namespace Vantor
