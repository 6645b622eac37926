#pragma once

#include "core/persistence/GameState.h"
#include "economy/collectables/CollectableItem.h"
#include "economy/collectables/CollectableRewardRequest.h"
#include "economy/world_items/WorldOfferService.h"

namespace Vantor {

class CollectablesService;

// Offers items that lie at their points until they are taken. The ids of the used points are saved.
class ItemOfferService : public WorldOfferService {
public:
    bool IsOffered(std::string_view spawnPointId) const final;

    int LyingCount() const { return int(_items.size()); }

protected:
    using UsedList = SavedList<std::string> PlayerState::*;

    ItemOfferService(std::string_view placement, UsedList usedList) : WorldOfferService(placement), _usedList(usedList) {}

    void TrySpawnUnused(const std::string& id); // for the level's start; a running quest step may ask for a used point too
    CollectableItem& Lay(const std::string& id, const Reward& reward);
    void RemovePoint(const std::string& id); // with its item
    Routine LootRoutine(std::string id, bool noLoot);

private:
    SavedList<std::string>& UsedIds() const;

    const UsedList _usedList;
    Uses<CollectablesService> _collectablesService;
    OrderedMap<std::string, CollectableRewardItem> _items;
};

} // namespace Vantor
