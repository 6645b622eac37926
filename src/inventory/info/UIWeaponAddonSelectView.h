#pragma once

#include "inventory/info/WeaponInfoModel.h"
#include "platform/ui/Graphic.h"
#include "ui/widgets/UIButton.h"

#include <vector>

namespace Vantor {

// One addon socket of the weapon info panel. A locked one can be used all the same.
class UIAddonWidget final : public Component {
public:
    UIButton& Button() const { return *_button; }

    void SetModel(const AddonWidgetModel& model);

    static void Describe(Describer<UIAddonWidget>& type) {
        using Widget = UIAddonWidget;
        type.Fields<&Widget::_lockedColor, &Widget::_button, &Widget::_background, &Widget::_icon, &Widget::_lock>();
    }

private:
    Color _lockedColor;
    Ref<UIButton> _button;
    Ref<Image> _background, _icon, _lock;
};

// A tile of the addon selection.
class WeaponAddonSlot final : public Component {
public:
    UIButton& Button() const { return GetObject().Get<UIButton>(); }

    void Show(const WeaponAddonModel* addon); // null: empty

    static void Describe(Describer<WeaponAddonSlot>& type) {
        type.Fields<&WeaponAddonSlot::_backgroundImage, &WeaponAddonSlot::_iconImage>();
    }

private:
    Ref<Image> _backgroundImage, _iconImage;
};

// The overlay of the weapon info panel in which the player picks one of the owned addons for a socket.
class UIWeaponAddonSelectView final : public Component {
public:
    Event<AddonId> RankUpClicked; // the choice is confirmed
    Event<> CloseClicked;

    void Init();
    void SetModel(std::vector<WeaponAddonModel> addons);
    void Select(int index); // -1: none

    void Show() { SetActive(true); }

    void Hide() { SetActive(false); }

    static void Describe(Describer<UIWeaponAddonSelectView>& type) {
        using View = UIWeaponAddonSelectView;
        type.Fields<&View::_chosenSlot, &View::_statAmount, &View::_slotsParent, &View::_slotPrefab, &View::_slotCount, &View::_fitButton,
            &View::_cancelButton, &View::_buttonEnabled, &View::_buttonDisabled, &View::_buttonFx>();
    }

private:
    void AddSlot();

    Ref<WeaponAddonSlot> _chosenSlot;
    Ref<Label> _statAmount;
    Ref<Object> _slotsParent, _buttonFx;
    const WeaponAddonSlot* _slotPrefab = nullptr;
    int _slotCount = 0; // shown even when empty; more are added when the player owns more addons
    Ref<UIButton> _fitButton, _cancelButton;
    std::shared_ptr<const Sprite> _buttonEnabled, _buttonDisabled;

    std::vector<Ref<WeaponAddonSlot>> _slots;
    std::vector<WeaponAddonModel> _addons;
    int _selected = -1;
};

} // namespace Vantor
