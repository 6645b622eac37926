#pragma once

#include "construction/constructs/UIStateOverhead.h"
#include "platform/ui/Graphic.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

// Lists what a quest's reward pile holds, with a button to take it. From afar it is only a sign.
class UIRewardPileOverhead final : public UIStateOverhead {
public:
    struct RewardRow {
        std::shared_ptr<const Sprite> Icon;
        int Amount = 0;
    };

    struct RewardItem {
        Ref<Object> SceneObject;
        Ref<Platform::Image> Image;
        Ref<Label> AmountText;
    };

    Event<> GetReward;

    void Init() override;
    void InitOverhead(std::span<const RewardRow> rewards); // those beyond its rows are not shown

    void ActivateState(bool isNear) { SetState(isNear ? "Near" : "Far"); }

    static void Describe(Describer<UIRewardPileOverhead>& type) {
        type.Base<UIStateOverhead>().Fields<&UIRewardPileOverhead::_rewardItems, &UIRewardPileOverhead::_getRewardButton>();
    }

private:
    std::vector<RewardItem> _rewardItems;
    Ref<UIButton> _getRewardButton;
};

} // namespace Vantor
