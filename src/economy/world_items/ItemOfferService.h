#pragma once

#include "core/persistence/GameState.h"
#include "economy/collectables/CollectableItem.h"
#include "economy/collectables/CollectableRewardRequest.h"
#include "economy/world_items/WorldOfferService.h"

namespace Vantor {

class CollectablesService;

// Offers items that lie at their points and can be taken once in the whole game.
class ItemOfferService : public WorldOfferService {
public:
    bool IsOffered(std::string_view spawnPointId) const final;

    int LyingCount() const { return int(_items.size()); }

protected:
    using UsedList = SavedList<std::string> PlayerState::*;

    ItemOfferService(std::string_view placement, UsedList usedList) : WorldOfferService(placement), _usedList(usedList) {}

    CollectableItem* Lay(const std::string& id, const Reward& reward); // null if the point is used up
    void RemovePoint(const std::string& id); // with its item
    Routine LootRoutine(std::string id, bool noLoot);

private:
    SavedList<std::string>& UsedIds() const;

    const UsedList _usedList;
    Uses<CollectablesService> _collectablesService;
    OrderedMap<std::string, CollectableRewardItem> _items;
};

} // namespace Vantor
