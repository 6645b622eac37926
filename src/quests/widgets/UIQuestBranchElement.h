/*
 * Declares a quest card that an owner fills with text and numbers and then switches between looks.
 * Plain setters pass their values straight on to the widgets, while the animated enabled state
 * goes through one tween, _enabledChange, and completion goes through routines. Besides its own
 * widgets the card drives a label handed in by Init, so the methods that touch that label need
 * Init to have run.
 */
#pragma once

#include "bandits/spawning/CombatPowerHardnessType.h"
#include "hud/overheads/ActivityWidgets.h"
#include "platform/tweens/Tween.h"
#include "platform/view/ParticleEffect.h"
#include "ui/widgets/UIButton.h"

#include <string>
#include <vector>

namespace Vantor {

// A quest's card: title, description, required combat power, timer and progress. All its animations run in real time.
// Not used in this city.
class UIQuestBranchElement final : public Component {
public:
    // One entry for each hardness to be coloured; SetCombatPowerHardness looks it up by Type.
    struct HardnessColorBinding {
        CombatPowerHardnessType Type = CombatPowerHardnessType::None;
        Color TextColor;
    };

    // Passed on from the button, which Init subscribes to, so nothing is raised before Init.
    Event<> Clicked;

    void Init(Label& completeText); // call first; several cards may share the label

    bool Enabled() const { return _enabled; } // changes only when the animation ends

    void SetEnabledInstant(bool isEnabled);

    void SetEnabledAnimated(bool isEnabled) { CreateEnabledStateChangeTween(isEnabled); }

    // Hands the tween back so that a caller can await it, as ShowRestart does. The card keeps it
    // too, and the next switch kills it.
    Tween CreateEnabledStateChangeTween(bool isEnabled);

    bool IsAnimatingEnabledStateChange() const { return _enabledChange.IsActive(); }

    // The enabled colour is the one Init recorded; the disabled one is a described field.
    Color GetBackgroundColor(bool isEnabled) const { return isEnabled ? _initialBackgroundColor : _disabledBackgroundColor; }

    Color GetTitleColor(bool isEnabled) const { return isEnabled ? _initialTextColor : _disabledTextColor; }

    // Both conditions must hold, so an enabled card with an empty text shows no description.
    bool ShouldActivateDescription(bool isElementEnabled) const { return isElementEnabled && !_questDescription->Text().empty(); }

    void SetGray();

    bool Active() const { return _active; }

    void SetActive(bool isActive); // switches the card, not this component's object
    void FadeInAnimated();
    // Also gives the background its initial size back, but does not activate the card as
    // FadeInAnimated does.
    void FadeInInstant();

    void SetInteractable(bool interactable) { _button->SetInteractable(interactable); }

    void SetTitle(std::string_view questTitle) { _questTitle->SetText(questTitle); }

    void SetDescription(std::string_view description);
    void SetCombatPower(int power);
    void SetCombatPowerHardness(CombatPowerHardnessType hardnessType);

    void SetTimerShowing(bool isShowing) { isShowing ? _timerView->Show() : _timerView->Hide(); }

    void SetTimerTime(std::chrono::duration<double> time) { _timerView->SetTime(time); }

    void SetTimerProgress(float progress) { _timerView->SetProgress(progress); }

    void SetProgressBarActivity(bool active) { _progressBarPivot->SetActive(active); }

    void SetProgressBarProgress(float newProgress) { _progressBar->SetFilled(newProgress); }

    // Call this before the card's completion: the label may stand where an earlier completion left
    // it, and none of the routines puts it back.
    void ResetCompleteText() { _completeText->GetObject().SetPosition(_completeTextPivot->Position()); }

    Object& FlyInPivot() const { return *_flyInPivot; }

    // Brings up the complete label; either of the next two routines takes it away again.
    Routine StartQuestCompletionRoutine();
    Routine QuestCompleteRoutine(bool withInitialPause, float additiveDuration);
    Routine EndQuestCompletionRoutine(Vector3 position);
    Routine ShowFailed();
    Routine ShowRestart();

    static void Describe(Describer<UIQuestBranchElement>& type) {
        using Self = UIQuestBranchElement;
        type.Fields<&Self::_waitTime, &Self::_noPositionShift, &Self::_completeTextString, &Self::_powerPreText,
            &Self::_disabledBackgroundColor, &Self::_disabledTextColor, &Self::_failedBackgroundColor, &Self::_failedPointColor,
            &Self::_failedNameColor, &Self::_failedDescriptionColor, &Self::_hardnessColorBindings>();
        type.Fields<&Self::_base, &Self::_point, &Self::_background, &Self::_flyInPivot, &Self::_completeTextPivot, &Self::_pointParent,
            &Self::_questTitle, &Self::_questDescription, &Self::_progressBarPivot, &Self::_progressBar, &Self::_timerView, &Self::_button,
            &Self::_completionEffects>();
        // With _powerRequirement unset, both combat power setters return without effect.
        type.Optional<&Self::_powerRequirement, &Self::_powerRequirementPreText, &Self::_powerRequirementPivot, &Self::_exclamationMark>();
    }

private:
    // First step of both kinds of switch. It resets scale, point and title but leaves _enabled to
    // the caller.
    void BeginEnabledLook(bool isEnabled);

    float _waitTime = 0; // seconds before the completion look
    float _noPositionShift = 0; // canvas units that the complete label slides
    // _powerPreText is joined to the number without a space of its own: "Power " and 120 give
    // "Power 120".
    std::string _completeTextString, _powerPreText;
    Color _disabledBackgroundColor, _disabledTextColor, _failedBackgroundColor, _failedPointColor, _failedNameColor,
        _failedDescriptionColor;
    std::vector<HardnessColorBinding> _hardnessColorBindings;

    Ref<AlphaGroup> _base;
    Ref<Image> _point, _background, _progressBar;
    Ref<Object> _flyInPivot, _completeTextPivot, _pointParent, _powerRequirementPivot, _exclamationMark, _progressBarPivot;
    Ref<Label> _questTitle, _questDescription, _powerRequirement, _powerRequirementPreText;
    Ref<UITimerView> _timerView;
    Ref<UIButton> _button;
    std::vector<Ref<ParticleEffect>> _completionEffects;

    // Set by Init, not through Describe like the references above.
    Ref<Label> _completeText;
    Color _initialBackgroundColor, _initialPointColor, _initialTextColor, _initialDescriptionColor;
    Vector2 _initialSize;
    // Kept so that a new switch can kill the old one and IsAnimatingEnabledStateChange can ask
    // about it.
    Tween _enabledChange;
    // _active follows SetActive alone; the state in which the object starts is not read.
    bool _enabled = false, _active = false;
};

} // namespace Vantor
