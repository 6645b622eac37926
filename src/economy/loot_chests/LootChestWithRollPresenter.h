#pragma once

#include "economy/loot_chests/UIChestRollOverhead.h"
#include "economy/rewards/RollRewardGeneratorService.h"
#include "online/analytics/RepeatedAdInteractionTracker.h"
#include "world/props/LootChestView.h"

#include <string>
#include <vector>

namespace Vantor {

// Runs roll chests for LootChestService: the player sees every weapon that may come, rolls, may roll again for a video, and claims.
class LootChestWithRollPresenter final : public Owner {
public:
    LootChestWithRollPresenter();

    // Ends with the claim. There is one widget, so a second chest lands when the first is gone.
    Routine RollLoot(std::string chestId, std::string placementId, int level, Vector3 worldPoint, Vector3 hintLookDirection);

private:
    struct RollState {
        Ref<LootChestView> ChestView;
        std::string PlacementId;
        std::vector<Reward> PossibleRewards;
        int RollCount = 0; // rerolls bought
        int PreviousRoll = -1, SelectedIndex = -1;
        bool CanChoose = false; // Reroll and Claim respond; false during a spin, a video or the claim
    };

    std::vector<Ref<UIRollingItem>> GenerateRollingItems();
    void Choose(Routine (LootChestWithRollPresenter::*choice)());
    Routine RollRoutine();
    Routine RerollRoutine();
    Routine ClaimRewardRoutine();

    Uses<RollRewardGeneratorService> _generator;
    RepeatedAdInteractionTracker<std::string> _interactionTracker;
    Ref<UIChestRollOverhead> _overhead;
    RoutineHandle _currentRoutine;
    std::optional<RollState> _roll;
};

} // namespace Vantor
