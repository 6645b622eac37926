#pragma once

#include "core/Core.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "core/utility/Reward.h"
#include "economy/collectables/CollectableRewardRequest.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"
#include "platform/time/Routine.h"
#include "units/character/PlayerHooks.h"

#include <span>
#include <vector>

namespace Vantor {

class CollectablesService;
class Player;
class ResourceService;
class UIResourceFeedback;

// How RewardApplyService throws a reward out.
struct CollectableRewardApplyRequest {
    Vantor::Reward Reward;
    Vector3 StartPoint;
    Vector3 Direction{}; // zero: an upward burst
    float SpreadSpeed = 5; // m/s
    float SpreadAngle = 0; // degrees
    float ManualFlightCollectDelay = 2; // seconds that each item waits before it flies to the player
    float BetweenManualFlightsDelay = 0.15f; // seconds
    RewardCredit Credit = RewardCredit::OnArrival;
};

// Throws a reward out at a point and flies its items to the player one after another. The player has the reward from the start, because
// the game may end before they arrive. Also keeps the "+5" lines over the player's head.
class RewardApplyService final : public Owner, public IService, public ILateUpdate, public IPlayerCreated {
public:
    void OnPlayerCreated(Player& player) override;

    // These end when the last item has arrived. Once begun, the reward arrives even if the calling routine is stopped.
    Routine ApplyCollectableRewardRoutine(CollectableRewardApplyRequest applyRequest);
    Routine ApplyDirectionalCollectableRewardRoutine(
        Reward reward, Vector3 startPoint, Vector3 direction, RewardCredit credit = RewardCredit::OnArrival);

    // Credit at once, without items. Rewards that are not resources are skipped.
    void AddResourceRewards(std::span<const Reward> rewards);
    Routine ApplyResourceRewardsRoutine(std::vector<Reward> rewards, Routine animationRoutine); // without the "+5" lines

    void SetAllowHidePlayerFeedback(bool isAllowed);
    void SetTemporaryShowPlayerFeedback(bool isShow);

    static std::vector<int> SplitIntoSteps(int amount); // the shares that are thrown 0.04 s apart

    void OnLateUpdate() override;

private:
    Routine ApplyRoutine(CollectableRewardApplyRequest request);
    Routine ThrowAndCollectRoutine(CollectableRewardApplyRequest request);

    Uses<ResourceService> _resourceService;
    Uses<CollectablesService> _collectablesService;
    Ref<UIResourceFeedback> _playerResourceFeedback;
    Ref<Object> _player;
};

} // namespace Vantor
