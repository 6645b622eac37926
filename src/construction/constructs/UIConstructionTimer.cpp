/*
 * Drives a countdown's bar, text, icon and buttons. The look of the whole and the look of the
 * buttons are two separate named states, and each plays its clip only when its name changes, so
 * repeated calls don't restart it. The speed-up and skip buttons both raise SpeedUpClicked, so a
 * listener can't tell them apart.
 */
#include "construction/constructs/UIConstructionTimer.h"

#include "platform/base/Text.h"

namespace Vantor {

void UIConstructionTimer::Init() {
    _completeButton->Clicked.Subscribe(*this, [this] { CompleteClicked.Raise(); });
    _speedUpButton->Clicked.Subscribe(*this, [this] { SpeedUpClicked.Raise(); });
    _skipButton->Clicked.Subscribe(*this, [this] { SpeedUpClicked.Raise(); });
    SetSpeedUpButtonState(SpeedUpButtonState::NoButton, true);
}

void UIConstructionTimer::SetState(std::string_view state, bool immediately) {
    // The exchange stores the new name and yields the old one for the comparison. Only a view is
    // stored, so the text behind it must outlive the timer's use of it, as a literal does.
    if (std::exchange(_state, state) != state) _rootSequenceController->Play(state, immediately);
}

void UIConstructionTimer::SetButtonState(std::string_view state, bool immediately) {
    if (std::exchange(_buttonState, state) != state) _buttonSequenceStateController->Play(state, immediately);
}

void UIConstructionTimer::SetWaitingTimer(TimeData time) {
    constexpr float catchUp = 0.15f; // share of the gap that each call closes
    auto seconds = static_cast<int64_t>(time.TimeLeft.count());
    // The cast drops the fraction, so 12.9 and 12.1 both give 12 and the text is built once for
    // them. The initial -1 lets a first value of 0 be drawn too.
    if (std::exchange(_shownSeconds, seconds) != seconds) _time->SetText(GetUITextValue(time.TimeLeft));
    float fill = _timerBar->Filled();
    // A rising bar eases: from 0.2 towards 0.6 one call gives 0.2 + 0.4 * 0.15 = 0.26, so its
    // speed depends on how often this is called. A lower target is taken at once.
    _timerBar->SetFilled(fill < time.Percentage ? fill + (time.Percentage - fill) * catchUp : time.Percentage);
}

void UIConstructionTimer::SetSpeedUpTime(int minutes) { _timeText->SetText(Format("{0}min", minutes)); }

void UIConstructionTimer::SetSpeedUpButtonState(SpeedUpButtonState state, bool immediately) {
    // The order must match SpeedUpButtonState, whose value is the index.
    constexpr std::string_view names[] = {"NoButton", "SkipButton", "ReduceTimeButton"};
    SetButtonState(names[static_cast<int>(state)], immediately);
}

void UIConstructionTimer::SetWaitingCompleteClick(bool showButton, bool immediately) {
    _buildingAnimator->SetEnabled(false);
    SetButtonState(showButton ? "Complete" : "NoButton", immediately);
    if (_iconImage->IsActiveSelf()) _blinkImage->SetActive(true);
}

void UIConstructionTimer::ActivateBuildingIcon() {
    _iconImage->SetActive(false);
    _timerGear->SetActive(false);
    _blinkImage->SetActive(false);
    _buildingImage->SetActive(true);
    _buildingAnimator->SetEnabled(true);
}

void UIConstructionTimer::SetIcon(const std::shared_ptr<const Sprite>& icon) {
    _iconImage->SetActive(true);
    _timerGear->SetActive(true);
    _blinkImage->SetActive(true);
    _buildingImage->SetActive(false);
    // The resource image gets the sprite as well, so SetResourceText can follow and switch to it.
    // In the reverse order, this method would turn the item icon on again.
    for (const auto& image : {_iconImage, _iconResource, _blinkImage}) image->SetSprite(icon);
}

void UIConstructionTimer::SetLevelText(std::string_view text) {
    _iconText->SetActive(true);
    _resourceCounter->SetActive(false);
    _iconText->SetText(text);
}

void UIConstructionTimer::SetResourceText(std::string_view text) {
    _iconImage->SetActive(false);
    _iconText->SetActive(false);
    _blinkImage->SetActive(false);
    _iconResource->SetActive(true);
    _resourceCounter->SetActive(true);
    _resourceCounter->SetText(text);
}

} // namespace Vantor
