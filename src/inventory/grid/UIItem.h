#pragma once

#include "inventory/InventoryModels.h"
#include "platform/view/ParticleEffect.h"
#include "ui/widgets/Scrolling.h"
#include "ui/widgets/UIButton.h"

#include <optional>
#include <variant>
#include <vector>

namespace Vantor {

void ShowIconFitted(Image& image, std::shared_ptr<const Sprite> icon, Vector2 room); // as large as fits, in its own proportions

// The cell of one weapon or cloth. It draws a model and reports drags; the behaviour of its slot decides what they mean.
class UIItem final : public Component, public PointerListener {
public:
    Event<> BeginDrag, EndDrag;

    void SetModel(const WeaponItemModel& model);
    void SetModel(const ClothItemModel& model);
    const InventoryItemModel& Model() const;

    const WeaponItemModel* Weapon() const { return std::get_if<WeaponItemModel>(&_model); } // null for a cloth

    const ClothItemModel* Cloth() const { return std::get_if<ClothItemModel>(&_model); } // null for a weapon

    UIButton& SelectButton() const { return *_selectButton; }

    UIButton& EquipButton() const { return *_equipButton; }

    UIButton& RemoveButton() const { return *_removeButton; }

    UIButton& InfoButton() const { return *_infoButton; }

    void SetNotify(bool isNew);
    void ShowSelected(bool showEquipButton, bool showRemoveButton);

    void HideSelected() { _selectedContainer->SetActive(false); }

    void SetDragEnabled(bool isEnabled); // also drops a drag that is under way
    void SetLocked(bool isLocked);

    void SetSalvageSelect(bool isChosen) { _salvageSelectContainer->SetActive(isChosen); }

    void SetUpgradeSelect(bool isChosen) { _upgradeSelectContainer->SetActive(isChosen); } // not used in this city

    void PlaySalvageAnimation();

    uint8_t Handles() const override { return DragBegin | DragMove | DragEnd; }

    void OnPointer(PointerKind kind, PointerEvent& event) override;

    static void Describe(Describer<UIItem>& type) {
        using I = UIItem;
        type.Fields<&I::_face, &I::_frontStroke, &I::_backgroundColor, &I::_backgroundGlow, &I::_weaponIcon, &I::_clothIcon, &I::_notify,
            &I::_blink, &I::_selectedContainer, &I::_buttons, &I::_selectButton, &I::_equipButton, &I::_removeButton, &I::_infoButton>();
        type.Fields<&I::_respectText, &I::_respectRoot, &I::_levelText, &I::_tierContainer, &I::_tierIcons, &I::_upgradeContainer,
            &I::_upgradeDots, &I::_upgradeArrow, &I::_salvageSelectContainer, &I::_upgradeSelectContainer, &I::_equippedTextRoot,
            &I::_lockedRoot, &I::_salvageParticles, &I::_exclamationMark>();
    }

private:
    bool Draw(const InventoryItemModel& model); // the parts that weapons and clothes share; false without an icon
    void PassOnDrag(PointerKind kind, PointerEvent& event);

    Ref<Image> _frontStroke, _backgroundColor, _backgroundGlow, _weaponIcon, _clothIcon;
    Ref<Object> _face, _notify, _blink, _selectedContainer, _respectRoot, _tierContainer, _upgradeContainer, _upgradeArrow;
    Ref<Object> _salvageSelectContainer, _upgradeSelectContainer, _equippedTextRoot, _lockedRoot, _exclamationMark;
    Ref<Rectangle> _buttons;
    Ref<UIButton> _selectButton, _equipButton, _removeButton, _infoButton;
    Ref<Label> _respectText, _levelText;
    std::vector<Ref<Object>> _tierIcons, _upgradeDots;
    Ref<ParticleEffect> _salvageParticles;

    std::variant<WeaponItemModel, ClothItemModel> _model;
    std::optional<UIDragEventsPropagator> _propagator; // during a drag that moves the list instead
    std::optional<int> _draggingPointer;
    bool _dragEnabled = false;
};

} // namespace Vantor
