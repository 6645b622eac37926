/*
 * Fills the reward window and turns its button clicks into state that can be polled. Clicks travel
 * from the view's events to the presenter, while amounts travel the other way through SetRewards
 * and SetModel.
 */
#include "activities/robbery_missions/UIRobberyMissionReward.h"

#include "platform/content/Content.h"
#include "ui/widgets/Rows.h"

namespace Vantor {

void UIRobberyMissionRewardItem::SetModel(const RobberyMissionRewardModel::RewardItemModel& model) {
    _icon->SetSprite(model.Icon);
    _rewardText->SetText(std::to_string(model.Amount));
}

void UIRobberyMissionReward::OnPrepared() {
    _closeButton->Clicked.Subscribe(*this, [this] { Closed.Raise(); });
    _rewardButton->Clicked.Subscribe(*this, [this] { Reward.Raise(); });
}

void UIRobberyMissionReward::SetModel(const RobberyMissionRewardModel& model) {
    FillRows(_rewardedItems, model.RewardedItems);
    FillRows(_normalItems, model.NormalItems);
    _rewardButton->SetActive(!model.RewardedItems.empty()); // no video for nothing
}

RobberyMissionRewardPresenter::RobberyMissionRewardPresenter(int rewardMultiplier, UIRobberyMissionReward& view)
    : _rewardMultiplier(rewardMultiplier), _view(view) {
    // Only notes the choice and leaves the window open; ExitRoutine hides it once the video is
    // dealt with.
    view.Reward.Subscribe(*this, [this] { _isRewardChosen = true; });
    view.Closed.Subscribe(*this, [this] { Hide(); });
}

// Rebuilds both lists from scratch, so it can be called again when a late gain arrives. With a
// multiplier of 2, an amount of 150 is listed as 300 and as 150.
void RobberyMissionRewardPresenter::SetRewards(const OrderedMap<ResourceType, int>& rewards) {
    RobberyMissionRewardModel model;
    for (const auto& [type, amount] : rewards) {
        const auto& icon = Content::Only<ResourceAssets>().TypeBindings.Get(type).WhiteOutlineSprite;
        model.RewardedItems.push_back({icon, amount * _rewardMultiplier});
        model.NormalItems.push_back({icon, amount});
    }
    _view->SetModel(model);
}

} // namespace Vantor
