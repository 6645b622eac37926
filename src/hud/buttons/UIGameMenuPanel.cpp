/*
 * Gives menu buttons their look by state and reports which one was clicked. A click passes through
 * the button's OnClick to the panel's OnMenuSelect and changes no state itself, so a listener has
 * to call Activate to move the highlight.
 */
#include "hud/buttons/UIGameMenuPanel.h"

#include "platform/tweens/Tween.h"

namespace Vantor {

void UIPanelButton::OnPrepared() {
    _button->Clicked.Subscribe(*this, [this] { OnClick.Raise(); });
}

void UIPanelButton::SetState(ButtonState newState) {
    const ButtonStatePreset* found = FindBy(_buttonPresets, newState, &ButtonStatePreset::ButtonState);
    // A state with no preset falls back to the defaults: no icon, transparent colors and no
    // interaction.
    ButtonStatePreset preset = found ? *found : ButtonStatePreset();
    _icon->SetSprite(preset.Icon);
    _backgorund->SetColor(preset.BackGroundColor);
    _button->SetInteractable(preset.IsInteractable);
    _label->SetColor(preset.TextColor);
    // The old state is read as the new one is stored, so activating an active button again starts
    // no movement.
    bool wasActive = std::exchange(_currentState, newState) == ButtonState::Active;
    if (!_isAnimated) return;
    if (newState == ButtonState::Active && !wasActive) MoveBackgroundTo(*_upPosition);
    if (newState == ButtonState::Normal && wasActive) MoveBackgroundTo(*_startPosition);
}

void UIPanelButton::MoveBackgroundTo(const Object& place) {
    constexpr float duration = 0.3f; // seconds
    Object& background = ButtonTransform();
    // Ends a move still under way, so that two tweens do not pull the background to different
    // places.
    KillTweens(background);
    MoveLocalTo(background, place.LocalPosition(), duration).On(TimeKind::Real);
    ScaleTo(background, place.LocalScale(), duration).On(TimeKind::Real);
}

void UIGameMenuPanel::OnCreated() {
    // The type is captured by value, because the loop's bindings end with each pass.
    for (const auto& [button, type] : _panelButtons) button->OnClick.Subscribe(*this, [this, type] { OnButtonClicked(type); });
    Hide();
}

void UIGameMenuPanel::ResetButtons() {
    for (const MenuButton& entry : _panelButtons) entry.Button->SetState(ButtonState::Normal);
}

void UIGameMenuPanel::SetState(PanelButtonType buttonType, bool isEnabled) {
    if (const MenuButton* entry = FindBy(_panelButtons, buttonType, &MenuButton::Type))
        entry->Button->SetState(isEnabled ? ButtonState::Normal : ButtonState::Disabled);
}

void UIGameMenuPanel::Activate(PanelButtonType selectedItem) {
    for (const auto& [button, type] : _panelButtons) {
        // Skipped buttons keep their state, so selecting Close returns the other enabled buttons
        // to Normal and leaves none of them active.
        if (type == PanelButtonType::Close || type == PanelButtonType::None || button->IsDisabled()) continue;
        button->SetState(type == selectedItem ? ButtonState::Active : ButtonState::Normal);
    }
}

void UIGameMenuPanel::CloseTutorialActivate(bool isActive) {
    _tutorialView->SetActive(isActive);
    // Turning the tutorial off enables every button, including those that SetAllButtonsState had
    // switched off.
    for (const auto& [button, type] : _panelButtons) button->SetEnabled(!isActive || type == PanelButtonType::Close);
}

void UIGameMenuPanel::SetAllButtonsState(bool isEnabled) {
    for (const MenuButton& entry : _panelButtons) entry.Button->SetEnabled(isEnabled);
}

} // namespace Vantor
