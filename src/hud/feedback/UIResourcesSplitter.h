#pragma once

#include "core/Core.h"
#include "core/utility/Reward.h"
#include "hud/feedback/UIRewardItem.h"
#include "platform/time/Routine.h"

#include <vector>

namespace Vantor {

// Splits a reward item into a handful of smaller ones and flies these into their counter. The wallet holds the gain already.
class UIResourcesSplitter final : public Owner {
public:
    using Items = std::vector<Ref<UIRewardItem>>;

    explicit UIResourcesSplitter(Object& rewardItemsParent) : _rewardItemsParent(rewardItemsParent) {} // new items become its siblings

    RoutineOf<Items> SplitResource(Ref<UIRewardItem> sourceRewardItem, ResourceType resourceType, float radius); // canvas units

    // Ends when the last item is launched. The counter climbs from currentAmount as they land.
    Routine ResourcesFlyToCounterRoutine(
        Items items, ResourceType resourceType, Vector3 targetPosition, int currentAmount, float flyDuration);

    // The returned tween ends with the landing; the item destroys itself a second later.
    static Tween ResourceFlyAnimation(
        UIRewardItem& item, ResourceType resourceType, float duration, Vector3 targetPosition, int counterAmount);
    static int GetPartsCount(int amount);
    UIRewardItem& CreateUIRewardItem(ResourceType resourceType, int amount) const;

private:
    Ref<Object> _rewardItemsParent;
};

// Pops one reward item up beside the counters and flies it into its counter. The wallet holds the gain already. Not used in this city.
class UIFlyInCounter final : public Owner {
public:
    void FlyInCounter(const Reward& reward, float time);

    bool IsSomethingFlyingIn() const { return _flights.Any(); }

private:
    Holds _flights;
};

} // namespace Vantor
