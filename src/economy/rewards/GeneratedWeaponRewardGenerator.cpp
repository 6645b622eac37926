/*
 * Generates a weapon in two draws: first a rarity from a weight table, then a weapon of that
 * rarity whose family was not given lately. With adaptation on, the table follows the history in
 * _state: the first weapons use fixed tables, a long app pause forces a legendary one, a recent
 * legendary rules out the next, and a long run without one shifts the weights. Generate updates
 * that history after the draws, so each roll sees only the weapons before it.
 */
#include "economy/rewards/GeneratedWeaponRewardGenerator.h"

#include "combat/weapons/WeaponConfigCollection.h"
#include "core/persistence/GameState.h"
#include "core/random/WeightedEnumerableExtensions.h"
#include "core/time/AppSessionService.h"
#include "platform/data/Enums.h"

#include <algorithm>

namespace Vantor {

bool WeaponRewardGeneratorAdaptationConfig::IsLegendaryWeaponGuaranteed(TimeSpan appPauseDuration) const {
    // The limit itself counts: with 8 hours configured, a pause of exactly 8 hours is enough.
    return appPauseDuration >= std::chrono::hours(LegendaryGuaranteedAppPauseDurationHours);
}

std::vector<WeightedRarity> WeaponRewardGeneratorAdaptationConfig::GetLegendaryImprovePeriodRarityWeights(
    std::span<const WeightedRarity> source, int multiplier) const {
    std::vector<WeightedRarity> table;
    for (const WeightedRarity& row : source) {
        const WeightedRarity* delta = FindBy(LegendaryImprovePeriodWeightsDelta, row.Value, &WeightedRarity::Value);
        // A rarity without a delta keeps its weight. A weight of 10 with a delta of -2 falls to 4
        // at multiplier 3, and stays at 0 from multiplier 5 on.
        table.push_back({row.Value, std::max(0.0f, row.Weight + (delta ? delta->Weight : 0) * static_cast<float>(multiplier))});
    }
    return table;
}

Reward CreateNewWeaponReward(const std::string& weaponId, Rarity rarity) {
    return Reward::CreateWithWeaponSpecification({.WeaponID = weaponId, .Rarity = rarity, .AddonsIds = SavedList<AddonId>()});
}

void GeneratedWeaponRewardGenerator::Init() {
    auto& session = Services::Get<AppSessionService>();
    // The subscription below reports only later updates, so the pause already known is checked
    // here.
    ScheduleLegendaryWeaponGenerationIfNeeded(session.GetLatestAppPauseDuration());
    session.LatestAppPauseDurationUpdated.Subscribe(*this, &GeneratedWeaponRewardGenerator::ScheduleLegendaryWeaponGenerationIfNeeded);
}

void GeneratedWeaponRewardGenerator::ScheduleLegendaryWeaponGenerationIfNeeded(TimeSpan appPauseDuration) {
    // While the start tables are in use, a long pause neither schedules a weapon nor is forgotten.
    if (IsGameStartAdaptationActive(_state.WeaponGenerationCount)) return;
    if (!_adaptationConfig.IsLegendaryWeaponGuaranteed(appPauseDuration)) return;
    _state.IsLegendaryWeaponGenerationScheduled = true;
    // Uses the pause up, so it cannot schedule a second legendary weapon.
    Services::Get<AppSessionService>().ForgetLatestAppPause();
}

Reward GeneratedWeaponRewardGenerator::Generate(const RewardGeneratorConfigEntry& entry) {
    const auto& source = entry.WeaponGenerationConfig.RarityWeights;
    // An entry without adaptation rolls its own table unchanged, yet still moves the counters
    // below and so affects later adaptive rolls.
    Rarity rarity = entry.IsWeaponGenerationAdaptationEnabled ? RollRarity(GetAdaptiveRarityWeights(source)) : RollRarity(source);
    const std::string& weaponId = PickWeapon(rarity);
    RememberFamily(weaponId);

    if (rarity == Rarity::Legendary) {
        _state.IsLegendaryWeaponGenerationScheduled = false;
        // Stored before the count goes up, so it is this weapon's own index, counted from 0.
        _state.LatestLegendaryWeaponGenerationIndex = _state.WeaponGenerationCount;
    }
    ++_state.WeaponGenerationCount;
    return CreateNewWeaponReward(weaponId, rarity);
}

// The legendary weight is shared out evenly among the other rows.
static std::vector<WeightedRarity> WithoutLegendary(std::span<const WeightedRarity> source) {
    std::vector<WeightedRarity> table(source.begin(), source.end());
    float legendary = 0;
    for (const WeightedRarity& row : table)
        if (row.Value == Rarity::Legendary) legendary += row.Weight;
    std::erase_if(table, [](const WeightedRarity& row) { return row.Value == Rarity::Legendary; });
    // The legendary rows are already gone, so the size counts only those that share. Weights of 60
    // and 30 with a legendary 10 become 65 and 35. An empty table skips the loop and with it the
    // division.
    for (WeightedRarity& row : table) row.Weight += legendary / static_cast<float>(table.size());
    return table;
}

std::vector<WeightedRarity> GeneratedWeaponRewardGenerator::GetAdaptiveRarityWeights(std::span<const WeightedRarity> source) const {
    int index = _state.WeaponGenerationCount, latest = _state.LatestLegendaryWeaponGenerationIndex;
    auto copy = [](std::span<const WeightedRarity> table) { return std::vector<WeightedRarity>(table.begin(), table.end()); };
    // The start tables come first, so they also take precedence over a scheduled legendary weapon.
    if (IsGameStartAdaptationActive(index)) return copy(_adaptationConfig.GameStartRarityWeights[std::max(index, 0)].RarityWeights);
    if (_state.IsLegendaryWeaponGenerationScheduled) return {{Rarity::Legendary, 1}};

    bool hadLegendary = latest >= 1;
    // The number of weapons since the last legendary one: with that at index 10 and the next at
    // 13, the result is 2, for 11 and 12. Before the first legendary, the weapons from the start
    // tables are left out instead.
    int legendaryFree = index - latest - (hadLegendary ? 1 : _adaptationConfig.GetGameStartRaritiesGenerationCount());
    if (hadLegendary && legendaryFree <= _adaptationConfig.LegendarySkipPeriodGenerationCount) return WithoutLegendary(source);

    // Grows by one with each further weapon without a legendary. With a delay of 5, a run of 7
    // gives a multiplier of 2.
    int improvement = legendaryFree - _adaptationConfig.LegendaryImprovePeriodDelayGenerationCount;
    return improvement >= 1 ? _adaptationConfig.GetLegendaryImprovePeriodRarityWeights(source, improvement) : copy(source);
}

// The draw stays below the sum, so rounding never yields a legendary weapon from a table that has none.
Rarity GeneratedWeaponRewardGenerator::RollRarity(std::span<const WeightedRarity> table) {
    double sum = 0;
    for (const WeightedRarity& row : table) sum += row.Weight;
    double left = sum * GameRandom().Fraction();
    for (auto [rarity, name] : MembersOf<Rarity>()) {
        const WeightedRarity* row = FindBy(table, rarity, &WeightedRarity::Value);
        // Takes off the weights in the order of the enum until the draw is used up. With 70 and 30
        // for the first two rarities and a fraction of 0.8, 80 falls to 10 and then to -20, so the
        // second is chosen.
        if (row && (left -= row->Weight) < 0) return rarity;
    }
    // Reached when no weight brings the draw below zero, as with an empty table or one whose
    // weights are all 0.
    return Rarity::Legendary;
}

static std::string_view WeaponFamilyOf(std::string_view weaponId) {
    return NameOf(Content::Only<WeaponConfigCollection>().GetWeaponDropType(weaponId));
}

const std::string& GeneratedWeaponRewardGenerator::PickWeapon(Rarity rarity) const {
    auto pool = Content::Only<WeaponConfigCollection>().GetWeapons(rarity);
    auto candidates = pool;
    // Despite its name, the saved list holds the family names written by RememberFamily, so a
    // weapon is skipped if any of its family was given lately.
    std::erase_if(
        candidates, [&](const auto& weapon) { return Contains(_state.LastGivenWeaponConfigIds, WeaponFamilyOf(weapon.Config->Id)); });
    // If the recent families cover the whole pool, a repeat is allowed. The returned reference
    // leads into the config, not into the local lists, so it outlives this call.
    return GetRandomElement(candidates.empty() ? pool : candidates).Config->Id;
}

void GeneratedWeaponRewardGenerator::RememberFamily(std::string_view weaponId) {
    std::string_view family = WeaponFamilyOf(weaponId);
    auto& recent = _state.LastGivenWeaponConfigIds;
    // The oldest entry makes room, so a full list keeps its length. A family repeated through the
    // fallback in PickWeapon takes a second place.
    if (recent.size() >= MaxIgnored) recent.RemoveAt(0);
    recent.Add(std::string(family));
}

} // namespace Vantor
