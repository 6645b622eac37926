#pragma once

#include "construction/farming/FarmItemConfig.h"
#include "core/Core.h"
#include "economy/collectables/CollectableSpawnPoint.h"
#include "economy/loot_chests/SingleUnlockLootChestPresenter.h"
#include "economy/world_items/GoldBatService.h"
#include "economy/world_items/RewardOfferServices.h"
#include "platform/content/Content.h"

namespace Vantor {

// Everything that saved games name by an id or by its position. The game never reads this record: the checker compares it with the
// content, so that nothing which a player's save relies on is renamed, removed or moved by accident.
struct SavedIdsConfig {
    std::vector<std::string> Clothes, Weapons, Addons, Constructs, DailyQuests, Segments;
    std::vector<IdOf<FarmSpawnPoint>> Nodes;
    std::vector<IdOf<SingleUnlockLootChestSpawnPoint>> Chests;
    std::vector<IdOf<CollectableSpawnPoint>> Collectables;
    std::vector<IdOf<GoldBatSpawnPoint>> GoldenBats;
    std::vector<IdOf<RewardOfferSpawnPoint>> Offers;
    OrderedMap<std::string, std::vector<std::string>> Chapters; // of the first city, in order: the titles of all their quests
};

void Check(const SavedIdsConfig& saved, Problems& problems);

} // namespace Vantor
