/*
 * Polls video availability each frame, but touches the button and its tween only when the answer
 * changes.
 */
#include "online/ads/UIRewardedVideoButtonHandler.h"

namespace Vantor {

// Refreshes without comparing, since availability may have changed while the component was
// disabled.
void UIRewardedVideoButtonHandler::OnEnabled() { Refresh(true); }

void UIRewardedVideoButtonHandler::OnFrame() {
    if (_rewardedVideoService->IsVideoAvailable() != _isVideoAvailable) Refresh(false);
}

void UIRewardedVideoButtonHandler::Refresh(bool immediately) {
    _isVideoAvailable = _rewardedVideoService->IsVideoAvailable();
    tweenSequenceController->Play(_isVideoAvailable ? "Ready" : "NotReady", immediately);
    button->SetInteractable(_isVideoAvailable);
}

} // namespace Vantor
