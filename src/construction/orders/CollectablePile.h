#pragma once

#include "construction/constructs/WorkbenchView.h"
#include "economy/collectables/CollectableRewardRequest.h"

#include <vector>

namespace Vantor {

// Products that lie in the slots of a workbench's pile, bottom first, until they fly to the player. The wallet has an item from the moment
// that it leaves, because a save in mid-flight would find it neither here nor there.
class CollectablePile {
public:
    int Count() const { return static_cast<int>(_shown.size()); }

    int CountOf(ResourceType type) const;

    void Add(const WorkbenchView& view, const Reward& reward); // into the next slot
    ResourceType GiveTop();
    void GiveExtra(const WorkbenchView& view, const Reward& reward); // creates an item that had no slot at the top, and gives it

    void Clear();

private:
    static void Give(CollectableRewardItem item);

    std::vector<CollectableRewardItem> _shown;
};

} // namespace Vantor
