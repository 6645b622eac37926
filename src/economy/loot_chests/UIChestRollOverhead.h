#pragma once

#include "economy/loot_chests/UIRollingSlot.h"
#include "platform/view/ParticleEffect.h"
#include "ui/overheads/UIOverheadElement.h"
#include "ui/widgets/UIButton.h"

#include <vector>

namespace Vantor {

// The widget over a roll chest: a grid of what it may give, which becomes a reel, and the buttons Roll, Reroll and Claim.
// LootChestWithRollPresenter makes all decisions.
class UIChestRollOverhead final : public UIOverheadElement {
public:
    void Init() override;

    UIRollingItem& GetInstanceItem() { return _rollingSlot->GetInstance(); }

    void Fill(std::vector<Ref<UIRollingItem>> items); // in the order of the rewards
    Routine Roll(int rollSelectedIndex);
    Routine PlayClaim();

    void ShowRollButton() { ShowButton(*_rollButton, true); }

    void ShowRerollButton() { ShowButton(*_rerollButton, true); }

    void ShowClaimButton() { ShowButton(*_claimButton, true); }

    void HideButtons();

    Event<> RollClicked, RerollClicked, ClaimClicked;

    static void Describe(Describer<UIChestRollOverhead>& type) {
        using Roll = UIChestRollOverhead;
        type.Base<UIOverheadElement>()
            .Fields<&Roll::_rollingSlot, &Roll::_claimButton, &Roll::_rollButton, &Roll::_rerollButton, &Roll::_claimsFx,
                &Roll::_contentSequenceController, &Roll::_cells>();
    }

private:
    static void ShowButton(UIButton& button, bool isShown, bool immediately = false);

    Ref<UIRollingSlot> _rollingSlot;
    Ref<UIButton> _claimButton, _rollButton, _rerollButton; // the parent of each has the clips Show and Hide
    std::vector<Ref<ParticleEffect>> _claimsFx; // by rarity
    Ref<TweenSequenceController> _contentSequenceController; // "Loot": the grid's look; "Roll": the reel's
    std::vector<Vector2> _cells; // of the grid, in the order in which they are filled

    std::vector<Ref<UIRollingItem>> _items;
    bool _isReroll = false;
    int _targetRollIndex = 0;
};

} // namespace Vantor
