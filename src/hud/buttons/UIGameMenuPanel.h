#pragma once

#include "core/Core.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

enum class PanelButtonType { Close = 1, Inventory, Map, Crew, None };
enum class ButtonState { Normal, Active, Disabled };

// A button of the menu panel, with one look for each state. The active one is raised. Not used in this city.
class UIPanelButton final : public Component {
public:
    struct ButtonStatePreset {
        Vantor::ButtonState ButtonState = ButtonState::Normal;
        std::shared_ptr<const Sprite> Icon;
        Color BackGroundColor{0, 0, 0, 0}, TextColor{0, 0, 0, 0};
        bool IsInteractable = false;
    };

    Event<> OnClick;

    void SetState(ButtonState newState);

    void SetEnabled(bool isEnabled) { _button->SetEnabled(isEnabled); } // input only: the look stays

    void SetNotification(bool isShown) { _notification->SetActive(isShown); }

    bool IsDisabled() const { return _currentState == ButtonState::Disabled; }

    Object& ButtonTransform() const { return _backgorund->GetObject(); }

    void OnPrepared() override;

    static void Describe(Describer<UIPanelButton>& type) {
        type.Fields<&UIPanelButton::_buttonPresets, &UIPanelButton::_isAnimated, &UIPanelButton::_icon, &UIPanelButton::_backgorund,
            &UIPanelButton::_notification, &UIPanelButton::_button, &UIPanelButton::_label, &UIPanelButton::_startPosition,
            &UIPanelButton::_upPosition>();
    }

private:
    void MoveBackgroundTo(const Object& place);

    std::vector<ButtonStatePreset> _buttonPresets;
    bool _isAnimated = false;
    Ref<Image> _icon, _backgorund, _notification;
    Ref<UIButton> _button;
    Ref<Label> _label;
    Ref<Object> _startPosition, _upPosition;
    ButtonState _currentState = ButtonState::Normal;
};

// A row of menu buttons. The screen that places it drives it. Not used in this city.
class UIGameMenuPanel final : public UIElement {
public:
    struct MenuButton {
        Ref<UIPanelButton> Button;
        PanelButtonType Type = PanelButtonType::None;
    };

    Event<PanelButtonType> OnMenuSelect;

    void Appear() { SetActive(true); }

    void Hide() { SetActive(false); }

    void ResetButtons();
    void SetState(PanelButtonType buttonType, bool isEnabled);
    void Activate(PanelButtonType selectedItem);
    void CloseTutorialActivate(bool isActive); // while it is on, only the close button takes input
    void SetAllButtonsState(bool isEnabled);

    void OnButtonClicked(PanelButtonType type) { OnMenuSelect.Raise(type); }

    void OnCreated() override;

    static void Describe(Describer<UIGameMenuPanel>& type) {
        type.Fields<&UIGameMenuPanel::_panelButtons, &UIGameMenuPanel::_tutorialView>();
    }

private:
    std::vector<MenuButton> _panelButtons;
    Ref<Object> _tutorialView;
};

} // namespace Vantor
