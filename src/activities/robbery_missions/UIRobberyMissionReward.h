/*
 * Defines the reward window, the data it displays and the presenter that stands between it and the
 * service. The presenter builds a model from the held gains and hands it to the view, which fills
 * its rows. The view knows nothing of the choice's effect: it raises events, and the presenter
 * keeps their outcome as flags.
 */
#pragma once

#include "hud/feedback/ResourceAssets.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/UIButton.h"

#include <vector>

namespace Vantor {

struct RobberyMissionRewardModel {
    struct RewardItemModel {
        std::shared_ptr<const Sprite> Icon;
        int Amount = 0;
    };

    // Both lists have the same resources in the same order, so equal positions can be compared.
    std::vector<RewardItemModel> RewardedItems, NormalItems;
};

// One line of the gains.
class UIRobberyMissionRewardItem final : public Component {
public:
    void SetModel(const RobberyMissionRewardModel::RewardItemModel& model);

    static void Describe(Describer<UIRobberyMissionRewardItem>& type) {
        type.Fields<&UIRobberyMissionRewardItem::_icon, &UIRobberyMissionRewardItem::_rewardText>();
    }

private:
    Ref<Image> _icon;
    Ref<Label> _rewardText;
};

// The window at an island's exit: the gains as they are, and multiplied for a video.
class UIRobberyMissionReward final : public UIElement {
public:
    Event<> Reward, Closed;

    void SetModel(const RobberyMissionRewardModel& model);

    void OnPrepared() override;

    // Stays hidden until the presenter's Show.
    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<UIRobberyMissionReward>& type) {
        using View = UIRobberyMissionReward;
        type.Fields<&View::_rewardButton, &View::_closeButton, &View::_rewardedItems, &View::_normalItems>();
    }

private:
    Ref<UIButton> _rewardButton, _closeButton;
    std::vector<Ref<UIRobberyMissionRewardItem>> _rewardedItems, _normalItems;
};

// Fills and shows that window for RobberyMissionsService, which polls it for the player's choice.
class RobberyMissionRewardPresenter final : public Owner {
public:
    RobberyMissionRewardPresenter(int rewardMultiplier, UIRobberyMissionReward& view);

    void SetRewards(const OrderedMap<ResourceType, int>& rewards);

    // The flag and the visibility are set in one expression so that they cannot drift apart;
    // ExitRoutine waits on the flag.
    void Show() { _view->SetActive(_isActive = true); }

    void Hide() { _view->SetActive(_isActive = false); }

    bool IsActive() const { return _isActive; }

    bool IsRewardChosen() const { return _isRewardChosen; }

private:
    int _rewardMultiplier;
    Ref<UIRobberyMissionReward> _view;
    // _isRewardChosen is never reset, so one presenter serves a single exit.
    bool _isActive = false, _isRewardChosen = false;
};

} // namespace Vantor
