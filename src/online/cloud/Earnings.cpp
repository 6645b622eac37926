#include "online/cloud/Earnings.h"

#include "economy/rewards/ResourceService.h"
#include "platform/base/Text.h"

#include <algorithm>

namespace Vantor {

static void AddGun(Earnings& earned, const WeaponSpecification& gun) {
    constexpr int levelWorth = 100; // more than the upgrades within a level
    std::string name = Format("{0} {1}", gun.WeaponID, int(gun.Rarity));
    ++earned[name];
    earned[name + " upgrades"] += gun.Level * levelWorth + gun.Upgrade;
    for (const AddonId& addon : gun.AddonsIds) ++earned[addon.Id];
}

static void AddBag(Earnings& earned, const InventoryState& bag) {
    for (const auto* slots : {&bag.EquippedWeapons, &bag.InventoryWeapons})
        for (const WeaponSlotState& slot : *slots)
            if (slot.Exists) AddGun(earned, slot.Specification);
    for (const ClothState& cloth : bag.InventoryClothes) ++earned[cloth.VisualId];
    for (const auto& [part, cloth] : bag.EquippedClothes) ++earned[cloth.VisualId];
    for (const AddonState& addon : bag.AddonStates) earned[addon.AddonId] += addon.Amount;
}

static void AddHome(Earnings& earned, const ConstructStates& home) {
    for (const auto& [type, amount] : home.StashState.StashedByType) earned[Format("{0}", type)] += amount;
    for (const WorkbenchState& bench : home.WorkbenchStates) earned[bench.Id] = 1;
    for (const ConstructionState& site : home.ConstructionStates)
        for (ResourceAmount paid : site.ResourcesEntered) earned[Format("{0} paid", site.Id)] += paid.Amount;
}

// Whatever was paid is still the player's, in another form: it counts among what the player has received, and once more as paid. So both
// only grow, whatever it was paid for.
static void AddWallet(Earnings& earned, const GameState& game) {
    for (const auto& [type, amount] : game.ResourcesState.Resources) {
        constexpr int64_t mostCounted = 1'000'000'000;
        int paid = ResourceService::Paid(game, type);
        earned[Format("{0}", type)] += int(std::min(amount + int64_t(paid), mostCounted));
        earned[Format("{0} paid", type)] = paid;
    }
}

// The endless quests come after the last chapter, so they count on from there.
static int StoryWorth(const LevelQuestLineState& line, int tasks) {
    constexpr int chapterWorth = 1000, questWorth = 100; // more than its quests, and more than its tasks
    int quests = line.ChapterIndex * chapterWorth + line.QuestIndex + line.LoopState.CompletedQuestCount;
    return line.IsQuestPassed ? (quests + 1) * questWorth : quests * questWorth + std::min(tasks, questWorth - 1);
}

Earnings EarningsOf(const GameState& game, const AnalyticsState& analytics, int tasksDone) {
    Earnings earned;
    earned[Format("game {0}", analytics.Guid)] = 1; // of the device on which it began
    earned["respect"] = game.PlayerState.MaxRespect;
    earned["bat"] = game.PlayerState.ToolLevel + int(game.ToolState.IsNotEmpty);
    earned["talents"] = game.TalentsState.CountPurchased;
    earned["day work"] = game.DailyQuestsState.QuestsCompleted +
                         int(std::ranges::count_if(game.DailyQuestsState.Slots, &DailyQuestSlotState::RewardPending));
    earned["dungeons"] = game.DungeonState.CompletedDungeonCount;
    for (const auto& [city, line] : game.QuestLineState.StatesByCityIndex)
        earned[Format("story {0}", city)] = StoryWorth(line, city == game.CityLoadState.ActiveCityIndex ? tasksDone : 0);
    for (const std::string& id : game.OneTimeSegmentState.CompletedIds) earned[id] = 1;
    AddWallet(earned, game);
    for (const WeaponSpecification& gun : game.CollectablesState.WaitingWeapons) AddGun(earned, gun);
    AddBag(earned, game.InventoryState);
    AddHome(earned, game.ConstructStates);
    return earned;
}

bool HasEarned(GameState game, int tasksDone) {
    game.InventoryState.InventoryClothes.clear(); // the first ones come with the person; a bought one shows in the wallet
    game.InventoryState.EquippedClothes.clear();
    for (auto& [city, line] : game.QuestLineState.StatesByCityIndex) {
        bool isPersonMade = line.ChapterIndex == 0 && line.QuestIndex + int(line.IsQuestPassed) == 1; // the first quest is just that
        if (isPersonMade) line = {};
    }
    AnalyticsState ofBoth;
    return !IsAllIn(EarningsOf(game, ofBoth, tasksDone), EarningsOf(GameState(), ofBoth));
}

bool IsAllIn(const Earnings& earned, const Earnings& other) {
    return std::ranges::all_of(earned, [&](const auto& entry) { return entry.Value <= other.ValueOr(entry.Key); });
}

} // namespace Vantor
