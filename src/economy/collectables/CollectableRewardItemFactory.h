#pragma once

#include "core/services/Services.h"
#include "economy/collectables/CollectableItem.h"
#include "economy/collectables/CollectableRewardRequest.h"

#include <vector>

namespace Vantor {

// Spawns and throws the items of a request. Resource items are pooled. Most callers want CollectablesService, which also collects them.
class CollectableRewardItemFactory final : public Owner, public IService {
public:
    std::vector<CollectableRewardItem> Create(const CollectableRewardRequest& request);
    void Create(const CollectableRewardRequest& request, std::vector<CollectableRewardItem>& buffer); // clears the buffer first

    static const CollectableItem& GetItemPrefab(const Reward& reward, int tier);

private:
    static constexpr int DefaultCapacityPool = 10, MaxSizePool = 40; // for each template

    CollectableItem& CreateCollectableItem(const CollectableItem& prefab, const CollectableRewardRequest& request);

    DictionaryComponentPool<CollectableItem> _pools{DefaultCapacityPool, MaxSizePool};
};

} // namespace Vantor
