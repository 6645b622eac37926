/*
 * Fills a fixed set of reward rows and turns a tap on the take button into GetReward.
 */
#include "construction/constructs/UIRewardPileOverhead.h"

#include "platform/base/Text.h"

namespace Vantor {

void UIRewardPileOverhead::Init() {
    UIStateOverhead::Init();
    // The base Init has just marked the overhead as hidden, so this only stores the look for the
    // next Show.
    ActivateState(true);
    _getRewardButton->Clicked.Unsubscribe(*this); // the pile's owner may initialise it again
    _getRewardButton->Clicked.Subscribe(*this, [this] { GetReward.Raise(); });
}

void UIRewardPileOverhead::InitOverhead(std::span<const RewardRow> rewards) {
    // Rows set the count: with three rows and two rewards, the third is switched off.
    for (size_t i = 0; i < _rewardItems.size(); ++i) {
        const RewardItem& item = _rewardItems[i];
        item.SceneObject->SetActive(i < rewards.size());
        if (i >= rewards.size()) continue;
        item.Image->SetSprite(rewards[i].Icon);
        item.AmountText->SetText(ToText(rewards[i].Amount));
    }
}

} // namespace Vantor
