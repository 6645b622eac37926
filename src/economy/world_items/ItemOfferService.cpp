/*
 * Lays reward items at spawn points, and takes them away when they are looted or their point is
 * removed. The item map tells what is lying, while the saved list of ids tells what has been used,
 * and the derived service chooses that list through a member pointer.
 */
#include "economy/world_items/ItemOfferService.h"

#include "core/persistence/StateServices.h"
#include "economy/collectables/CollectablesService.h"

namespace Vantor {

SavedList<std::string>& ItemOfferService::UsedIds() const { return SavedGame().PlayerState.*_usedList; }

bool ItemOfferService::IsOffered(std::string_view spawnPointId) const {
    const CollectableRewardItem* lying = _items.Find(spawnPointId);
    // An entry alone is not enough: its item must still exist.
    return lying && lying->Item;
}

void ItemOfferService::TrySpawnUnused(const std::string& id) {
    if (std::ranges::find(UsedIds(), id) == UsedIds().end()) TrySpawn(id);
}

CollectableItem& ItemOfferService::Lay(const std::string& id, const Reward& reward) {
    CollectableRewardRequest request{
        .Reward = reward, .Position = _points.Get(id)->GetObject().Position(), .Tier = 1, .ItemSpreadSpeed = 0};
    return *(_items[id] = _collectablesService->CreateManualFlightReward(request).at(0)).Item;
}

void ItemOfferService::RemovePoint(const std::string& id) {
    _collectablesService->ClearItem(_items.Take(id));
    _points.Remove(id);
}

Routine ItemOfferService::LootRoutine(std::string id, bool noLoot) {
    if (!IsOffered(id)) co_return;
    // Marking the id and taking the item happen before the first wait, so a second call for the
    // same id stops at the check above.
    UsedIds().Add(id);
    WithdrawOffer();
    CollectableRewardItem item = _items.Take(id);
    if (!noLoot) item.Credit = CollectablesService::TryCredit(item.Reward); // in the same save as the used id
    _points.Remove(id);
    co_await Seconds(0.7f);
    co_await _collectablesService->ManualFlightCollectRoutine(item, 0, noLoot);
}

} // namespace Vantor
