/*
 * Turns the values handed in by callers into texts, clips and button states of the daily window,
 * and passes taps out as events. The setters that remember their last value return early or skip
 * the clip when nothing has changed, so they can be called repeatedly without restarting an
 * animation. Initialize of the window also initialises the stash header and the slots, and has to
 * run once before taps can get through.
 */
#include "activities/daily_quests/UIDailyQuestsView.h"

#include "core/geometry/ColorExtensions.h"
#include "core/logging/Logger.h"
#include "platform/base/Text.h"
#include "platform/data/Enums.h"
#include "platform/tweens/Movement.h"

namespace Vantor {

void UIDailyProgress::Set(int amount, int max, bool immediately) {
    if (amount == _amount && max == _max) return;
    _amount = amount;
    _max = max;
    _amountLabel->SetText(Format("{0} / {1}", amount, max));
    // An earlier fill animation would otherwise go on writing to the image and fight with the new
    // value.
    KillTweens(*_progress);
    // 2 of 3 fills about 0.67 of the bar; a maximum of 0 gives an empty bar instead of a division
    // by zero.
    float filled = max > 0 ? float(amount) / float(max) : 0;
    if (immediately)
        _progress->SetFilled(filled);
    else
        FillTo(*_progress, filled, 0.2f).On(TimeKind::Real);
}

// A slot

void UIDailyQuestElement::Initialize() {
    _button->Clicked.Subscribe(*this, [this] { Clicked.Raise(); });
    // Matches the initial false of _isActiveNotification, so the first ActiveNotification(true)
    // plays the clip.
    _notification->PlayImmediately("Hide");
}

bool UIDailyQuestElement::TrySetState(SlotState state, bool immediately) {
    if (std::exchange(_state, state) == state) return false;
    Logger<UIDailyQuestElement>().Log(
        "{0} To State: {1} Immediately: {2}", GetObject().Name(), NameOf(state), immediately ? "True" : "False");
    // The clip is found by the name of the enum value, so renaming a state also requires renaming
    // its clip.
    _clips->Play(NameOf(state), immediately);
    RefreshButton();
    return true;
}

void UIDailyQuestElement::RefreshButton() { _button->SetInteractable(_state == SlotState::Active || _state == SlotState::Pending); }

void UIDailyQuestElement::SetSelected(bool isSelected, bool immediately) {
    if (std::exchange(_isSelected, isSelected) != isSelected) _clips->Play(isSelected ? "Select" : "Deselect", immediately);
}

void UIDailyQuestElement::SetDescription(std::string_view format) {
    // The inner call wraps the maximum in a colour tag and the outer one puts the result in place
    // of {0}. The maximum comes from the bar, so the progress has to be set before the
    // description.
    _description->SetText(Format(format, Format("<color=#{0}>{1}</color>", ToHex(_descriptionHighlightsColor), _bar->Max())));
}

void UIDailyQuestElement::SetAmountReward(int amount) { _rewardAmount->SetText(ToText(amount)); }

void UIDailyQuestElement::ActiveNotification(bool active, bool immediately) {
    if (std::exchange(_isActiveNotification, active) != active) _notification->Play(active ? "Show" : "Hide", immediately);
}

Tween UIDailyQuestElement::Claim() {
    _button->SetInteractable(false);
    // The state may have changed during the clip, so the button is set by the state at its end and
    // not simply switched on.
    return _clips->Play("Claim").OnComplete(*this, [this] { RefreshButton(); });
}

// The stash

void UIDailyQuestHeader::Initialize() {
    _states->PlayImmediately("");
    _button->Clicked.Subscribe(*this, [this] { Clicked.Raise(); });
}

void UIDailyQuestHeader::SetState(DailyQuestPopupModel::State state, bool immediately) {
    _states->Play(NameOf(state), immediately);
    _button->SetInteractable(state == DailyQuestPopupModel::State::ReadyForLoot);
}

void UIDailyQuestHeader::SetProgress(int amount, int maxAmount, bool immediately) {
    _description->SetText(Format(_descriptionFormat, maxAmount));
    _bar->Set(amount, maxAmount, immediately);
}

void UIDailyQuestHeader::SetTotalRewardAmount(int amount) {
    for (const auto& label : _claimRewardLabel) label->SetText(ToText(amount));
}

// The window

void UIDailyQuestsView::Initialize() {
    _header->Initialize();
    _showHide.Initialize();
    for (int i = 0; const auto& element : _elements) {
        element->Initialize();
        // The capture copies the counter at the time of subscribing, so each slot reports its own
        // number. The order of _elements therefore defines the slot numbers.
        element->Clicked.Subscribe(*this, [this, slot = i++] { QuestClicked.Raise(slot); });
    }
    for (const auto& button : _closeButtons) button->Clicked.Subscribe(*this, [this] { Closed.Raise(); });
    _skipButton->Clicked.Subscribe(*this, [this] { SkipClicked.Raise(); });
}

void UIDailyQuestsView::SetState(DailyQuestPopupModel::State state) {
    if (std::exchange(_state, state) == state) return;
    bool isWaiting = state == DailyQuestPopupModel::State::WaitForReset;
    // A hidden window takes the new state at once, as nobody would see the transition.
    _header->SetState(state, IsHided());
    for (const auto& element : _elements) element->SetActive(!isWaiting);
    _completeRoot->SetActive(isWaiting);
}

void UIDailyQuestsView::SetTimer(int seconds) {
    // Callers may pass the time every frame; the text is rebuilt only when the whole second
    // changes.
    if (std::exchange(_shownSeconds, seconds) != seconds)
        _timerLabel->SetText(Format(_timerLabelFormat, GetUITextValue(TimeSpan(seconds))));
}

UIDailyQuestElement* UIDailyQuestsView::GetFirstPendingElement() const {
    // State() is an optional, so the value sought is wrapped too. A slot that has no state yet
    // doesn't match.
    auto* found = FindBy(_elements, std::optional(DailyQuestPopupSlotModel::State::Pending), &UIDailyQuestElement::State);
    return found ? found->Get() : nullptr;
}

} // namespace Vantor
