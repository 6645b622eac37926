#pragma once

#include "online/ads/IRewardedVideoService.h"
#include "platform/data/Type.h"
#include "ui/tweening/TweenSequenceController.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

// Keeps a button that offers a reward for a video interactable only while a video is available.
class UIRewardedVideoButtonHandler final : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override;

    static void Describe(Describer<UIRewardedVideoButtonHandler>& type) {
        type.Fields<&UIRewardedVideoButtonHandler::button, &UIRewardedVideoButtonHandler::tweenSequenceController>();
    }

private:
    void Refresh(bool immediately);

    Ref<UIButton> button;
    Ref<TweenSequenceController> tweenSequenceController; // "Ready" and "NotReady"
    bool _isVideoAvailable = false;
    Uses<IRewardedVideoService> _rewardedVideoService;
};

} // namespace Vantor
