/*
 * Brings saved values back into the range that the game can work with, changing the records in
 * place. Repair goes through the game's record and then the analytics record, and small helpers
 * handle one kind of value each: counts, durations, time stamps, timers, amounts and map entries.
 * Entries that name something unknown are dropped, while numbers out of range are clamped or
 * reset. Several limits come from the configs, such as the number of talents, so the content must
 * be loaded first.
 */
#include "app/boot/SaveRepairService.h"

#include "activities/daily_quests/DailyQuestsConfig.h"
#include "combat/weapons/WeaponConfigCollection.h"
#include "construction/constructs/ConstructConfigs.h"
#include "core/persistence/StateServices.h"
#include "core/time/SystemClock.h"
#include "economy/talents/TalentsConfig.h"
#include "inventory/InventoryRepair.h"
#include "platform/content/Content.h"
#include "platform/data/Enums.h"
#include "platform/time/Clock.h"
#include "story/FightConfigs.h"
#include "story/QuestConfig.h"

#include <algorithm>

namespace Vantor {

namespace {

constexpr int MostCounted = 1'000'000; // out of reach in play, and far from overflowing
// Twice this still fits in a 32-bit int, so adding one full amount to another does not overflow.
constexpr int MostOwned = 999'999'999;

// Clamps each field passed in, so -5 becomes 0 and 2,000,000 becomes 1,000,000. The constraint
// admits plain int fields only; a field of another type needs a helper of its own.
void RepairCounts(std::same_as<int> auto&... counts) { ((counts = std::clamp(counts, 0, MostCounted)), ...); }

template <class K> void RepairCounts(OrderedMap<K, int>& counts) {
    for (auto& [key, count] : counts) RepairCounts(count);
}

// Seconds that were counted up: a value that is negative, not a number or over 30 years starts again at 0.
void RepairDurations(std::floating_point auto&... seconds) { ((seconds = seconds >= 0 && seconds < 1e9 ? seconds : 0), ...); }

// A start that lies ahead of the device's clock was written before that clock was set back. The timer begins again, or it would run on
// until the clock has caught up.
void RepairStamp(int64_t& unixSeconds) {
    int64_t now = DateTimeOffsetToTimestamp(Clock::DeviceUtc());
    constexpr int64_t tolerance = 60; // seconds; the game's clock does not follow each correction of the device's
    // With the clock at 1,000, a stamp of 1,050 is within the tolerance and stays, while 1,061
    // becomes 1,000.
    if (unixSeconds > now + tolerance) unixSeconds = now;
    // This comes last, so the result is not negative even if the device's own clock stands before
    // 1970.
    unixSeconds = std::max<int64_t>(unixSeconds, 0);
}

// An empty timer stays empty, since a repair must not start one.
void RepairTimer(std::optional<TimerState>& timer) {
    if (timer) RepairStamp(timer->StartedTimeStamp);
}

// An enum read from a file can hold a number that matches no member. Such a value has no name,
// which is how it is recognised here.
template <class E> bool IsMember(E value) { return !NameOf(value).empty(); }

template <class K, class V> void KeepSavedEntries(OrderedMap<K, V>& map, auto isValid) {
    for (const auto& [key, value] : map)
        if (!isValid(key, value)) map.Remove(key);
}

// Drops unknown types first, then clamps what is left. The caller passes the limit, because the
// player's own resources may go higher than the stash.
void RepairAmounts(OrderedMap<ResourceType, int>& amounts, int most) {
    KeepSavedEntries(amounts, [](ResourceType type, int) { return IsMember(type); });
    for (auto& [type, amount] : amounts) amount = std::clamp(amount, 0, most);
}

void RepairPlayer(PlayerState& player) {
    constexpr float farthest = 10'000; // metres from the city's middle
    // A coordinate that is not a number makes this comparison false, so such a place is dropped as
    // well.
    KeepSavedEntries(player.LatestCityPositions, [](int, Vector3Light place) { return place.ToVector3().Length() < farthest; });
    RepairCounts(player.MaxRespect);
    if (!IsMember(player.Gender)) player.Gender = CharacterGender::Male;
    // The upper limit is the number of upgrades, not the last index: with 3 upgrades, levels 0 to
    // 3 are valid.
    player.ToolLevel = std::clamp(player.ToolLevel, 0, int(GetConstructConfigs(0).ToolUpgradeConfigs.size()));
}

void RepairQuestLines(QuestLineState& lines) {
    for (auto& [city, line] : lines.StatesByCityIndex)
        RepairCounts(line.ChapterIndex, line.QuestIndex, line.LoopState.CompletedBattleAreaQuestCount, line.LoopState.CompletedQuestCount);
}

void RepairRewards(GameState& game) {
    auto& requests = game.BanditKillRewardState.RequestStates;
    KeepSavedEntries(requests, [](GangType gang, const BanditKillRewardRequestState& request) {
        return IsMember(gang) && Content::Only<WeaponConfigCollection>().IsKnown(request.WeaponSpecification);
    });
    // Requests for unknown weapons are gone by now, so RepairWeapon gets only weapons that the
    // collection knows.
    for (auto& [gang, request] : requests) {
        RepairWeapon(request.WeaponSpecification);
        RepairCounts(request.KillsRemaining);
    }
    RepairCounts(game.RewardGenerationState.WeaponGenerationCount, game.RewardGenerationState.LatestLegendaryWeaponGenerationIndex);
    RepairCounts(game.CollectablesState.PointCollectionCount);
    KeepSavedItems(game.CollectablesState.WaitingWeapons,
        [](const WeaponSpecification& weapon) { return Content::Only<WeaponConfigCollection>().IsKnown(weapon); });
    for (WeaponSpecification& weapon : game.CollectablesState.WaitingWeapons) RepairWeapon(weapon);
    RepairCounts(game.LootChestsState.LevelUnlockCount);
    RepairCounts(game.SingleUnlockLootChestsState.PointChestUnlockCounts);
}

void RepairConstructs(ConstructStates& constructs) {
    for (WorkbenchState& bench : constructs.WorkbenchStates) {
        constexpr int largestOrder = 1000;
        bench.ProducingAmount = std::clamp(bench.ProducingAmount, 0, largestOrder);
        RepairTimer(bench.TimerState);
    }
    for (ConstructionState& site : constructs.ConstructionStates) {
        RepairTimer(site.TimerState);
        // An entry of an unknown type is removed whole, as there is no telling which resource it
        // was.
        KeepSavedItems(site.ResourcesEntered, [](ResourceAmount entered) { return IsMember(entered.Type); });
        for (ResourceAmount& entered : site.ResourcesEntered) RepairCounts(entered.Amount);
    }
    StashState& stash = constructs.StashState;
    KeepSavedEntries(stash.StashedByType, [](ResourceType type, int amount) {
        // Until the player chooses a resource, the van brings 0 dollars. All price suites bring the same resources.
        return amount == 0 || GetConstructConfigs(0).StashConfig.IndexOf(type) >= 0;
    });
    // This also drops unknown types, which the test above lets through when their amount is 0, and
    // raises negative amounts of known types to 0.
    RepairAmounts(stash.StashedByType, MostCounted);
    // The fallback is read from a fresh StashState, so it follows the default if that ever
    // changes.
    if (!IsMember(stash.GatherType)) stash.GatherType = StashState().GatherType;
    RepairStamp(stash.LastIncomeTimeStamp);
}

void RepairDailyQuests(DailyQuestsState& daily) {
    while (daily.Slots.size() > DailySlotCount) daily.Slots.RemoveAt(DailySlotCount);
    while (!daily.Slots.empty() && daily.Slots.size() < DailySlotCount) daily.Slots.Add({.Id = ""}); // with none, day work has not begun
    for (int index = 0; DailyQuestSlotState & slot : daily.Slots) {
        RepairCounts(slot.GivenQuestsAmount);
        int ownSlot = Content::Only<DailyQuestsConfig>().TryGetConfig(slot.Id).SlotIndex;
        // If slot 0 holds a quest that belongs to slot 2, ownSlot is 2 and index is 0, so the id
        // is replaced. The increment must stay in the first operand: behind the && it would be
        // skipped for some slots, and the slots after them would be compared with the wrong index.
        if (ownSlot != index++ && ownSlot >= 0) slot.Id = "misplaced"; // it could run twice at once; an unknown quest is drawn anew
    }
    // Any index outside the slots ends as -1, which no slot has.
    if (daily.TrackedQuestIndex < 0 || daily.TrackedQuestIndex >= DailySlotCount) daily.TrackedQuestIndex = -1;
    RepairCounts(daily.StashTakenCount, daily.StashProgress, daily.QuestsCompleted);
    RepairStamp(daily.StashLastResettedTimestamp);
}

// Older builds noted the map's tutorial among the one-time segments.
void MoveFormerNotes(GameState& game) {
    if (game.OneTimeSegmentState.CompletedIds.Remove("map_tutorial")) game.TutorialsState.IsMapCompleted = true;
}

void RepairGame(GameState& game) {
    MoveFormerNotes(game);
    game.Version = GameState().Version; // from now on this build writes it
    RepairPlayer(game.PlayerState);
    RepairQuestLines(game.QuestLineState);
    RepairRewards(game);
    RepairConstructs(game.ConstructStates);
    RepairDailyQuests(game.DailyQuestsState);
    RepairAmounts(game.ResourcesState.Resources, MostOwned);
    RepairCounts(game.DungeonState.CompletedDungeonCount);
    for (AddonState& addon : game.InventoryState.AddonStates) RepairCounts(addon.Amount);
    // The count may equal the number of talents, which means that all are bought.
    game.TalentsState.CountPurchased = std::clamp(game.TalentsState.CountPurchased, 0, int(Content::Only<TalentsConfig>().Talents.size()));
    RepairDurations(game.RobberyMissionsState.LastMissionsGenerationTimeInSeconds);
    RepairStamp(game.DungeonState.CooldownStartDate);
    RepairStamp(game.AppSessionsState.LatestAppPauseTimestamp);
    for (RepeatedBattleAreaState& area : game.RepeatedBattleAreaStates.States) {
        constexpr int64_t never = 4'000'000'000; // the scripts' saves keep these fights away with it
        // This stamp lies far ahead of the clock, so RepairTimer would pull it back to now, and
        // the fight would return once its delay had run out.
        if (area.StartDelay && area.StartDelay->StartedTimeStamp != never) RepairTimer(area.StartDelay);
        RepairTimer(area.Cooldown);
    }
}

void RepairAnalytics(AnalyticsState& analytics) {
    // Only a missing id is replaced, because a new one would make the same player look like
    // another.
    if (analytics.Guid.empty()) analytics.Guid = NewGuid();
    RepairDurations(analytics.PlayTimeInSeconds, analytics.SessionDuration, analytics.LastCompletedTutorialPlayTime);
    RepairCounts(analytics.SessionNumber, analytics.WeaponGeneralUpgradeSum, analytics.MaxWeaponUpgrade);
    RepairCounts(analytics.AdCounter);
    RepairStamp(analytics.SessionLastFocusedTimestamp);
}

} // namespace

void SaveRepairService::Repair(GameState& game, AnalyticsState& analytics) {
    RepairGame(game);
    RepairAnalytics(analytics);
}

// AppServiceOrder places this service after the two state services whose records it changes, and
// before the cloud, session and level services. Keep it between them if that list changes.
void SaveRepairService::OnAwake() { Repair(SavedGame(), Services::Get<AnalyticsStateService>().GetAnalyticsState()); }

} // namespace Vantor
