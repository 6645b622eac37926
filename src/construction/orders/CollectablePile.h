#pragma once

#include "construction/constructs/WorkbenchView.h"
#include "economy/collectables/CollectableRewardRequest.h"

#include <vector>

namespace Vantor {

// Products that lie in the slots of a workbench's pile, bottom first, until they fly into the wallet.
class CollectablePile {
public:
    int Count() const { return static_cast<int>(_shown.size()); }

    int CountOf(ResourceType type) const;

    void Add(const WorkbenchView& view, const Reward& reward); // into the next slot
    ResourceType GiveTop();
    void GiveExtra(const WorkbenchView& view, const Reward& reward); // creates an item that had no slot at the top, and gives it

    // Credits flying items at once. They are in neither the workbench's record nor the wallet, so a save would lose them.
    void SettleFlyingItems();
    void Clear(); // also removes the items on the pile

private:
    void Give(const CollectableRewardItem& item);

    std::vector<CollectableRewardItem> _shown, _flying;
};

} // namespace Vantor
