/*
 * Looks up addons by id and gathers the stat changes of the fitted ones. A plain search answers
 * null for an unknown id; the stricter lookup built on it throws, and the improvement getters and
 * the gathering go through that one. Additions and multiplications are returned as separate lists,
 * because they are applied at different steps. The check reports addons that the improvement
 * getters or the card could not handle.
 */
#include "combat/weapons/WeaponAddonConfigCollection.h"

#include "core/random/WeightedEnumerableExtensions.h"
#include "platform/base/Text.h"

namespace Vantor {

const WeaponAddonConfig* WeaponAddonConfigCollection::GetConfig(const AddonId& id) const {
    return FindBy(Configs, std::string_view(id.Id), &WeaponAddonConfig::Id);
}

const WeaponAddonConfig& WeaponAddonConfigCollection::ConfigOf(const AddonId& id) const {
    const WeaponAddonConfig* config = GetConfig(id);
    if (!config) throw KeyNotFound(Format("There is no addon {0}", id.Id));
    return *config;
}

StatType WeaponAddonConfigCollection::GetFirstImprovementStat(const AddonId& id) const {
    const WeaponAddonConfig& config = ConfigOf(id);
    // Must choose the same entry as `GetImprovementAmount`, or a card would pair one stat with the
    // amount of another. An addon without any change makes `at(0)` throw.
    return IsImprovementMultiplicative(id) ? config.StatMultiplication[0].Type : config.StatModifications.at(0).Type;
}

NumberWrapper WeaponAddonConfigCollection::GetImprovementAmount(const AddonId& id) const {
    const WeaponAddonConfig& config = ConfigOf(id);
    if (IsImprovementMultiplicative(id)) return config.StatMultiplication[0].Amount;
    const StatModification& first = config.StatModifications.at(0);
    // Both amounts are passed on; in a modification that passes its check, the one that does not
    // fit the stat's type is 0.
    return {first.AmountFloat, first.AmountInt};
}

// Entries are neither merged nor summed: two addons that each add 5 damage give two entries, in
// socket order.
std::vector<StatModification> WeaponAddonConfigCollection::GetStatAddition(const SavedList<AddonId>& ids) const {
    std::vector<StatModification> all;
    ForEachAddon(ids, [&](const WeaponAddonConfig& addon) { std::ranges::copy(addon.StatModifications, std::back_inserter(all)); });
    return all;
}

std::vector<StatMultiplication> WeaponAddonConfigCollection::GetStatMultiplication(const SavedList<AddonId>& ids) const {
    std::vector<StatMultiplication> all;
    ForEachAddon(ids, [&](const WeaponAddonConfig& addon) { std::ranges::copy(addon.StatMultiplication, std::back_inserter(all)); });
    return all;
}

const std::string& WeaponAddonConfigCollection::GetRandomId() const { return GetRandomElement(Configs).Id; }

std::string_view GetAddonStatLabel(StatType stat) {
    switch (stat) {
    case StatType::AttackDistance: return "RANGE";
    case StatType::Damage: return "DAMAGE";
    case StatType::CriticalChance: return "CRIT. CHANCE";
    case StatType::Accuracy: return "ACCURACY";
    case StatType::MagazineSize: return "MAGAZINE";
    // The empty label is also what the check below uses to recognise a stat that a card cannot
    // show.
    default: return {};
    }
}

void Check(const WeaponAddonConfig& config, Problems& problems) {
    // The second test picks the shown change as `GetFirstImprovementStat` does, multiplication
    // first. It runs only if one of the lists has an entry, so index 0 exists.
    if (config.StatModifications.empty() && config.StatMultiplication.empty())
        problems.Add("StatModifications", "an addon must change something");
    else if (GetAddonStatLabel(config.StatMultiplication.empty() ? config.StatModifications[0].Type : config.StatMultiplication[0].Type)
                 .empty())
        problems.Add("StatModifications", "the addon selection has no label for its first change");
    // Negative factors pass, and so do positive ones on fractional stats such as `CriticalChance`.
    if (std::ranges::any_of(config.StatMultiplication,
            [](const auto& change) { return change.Amount > 0 && StatModification::IsIntTypeStatic(change.Type); }))
        problems.Add("StatMultiplication", "a factor raises a whole number by 1 at most, whatever the addon's card promises");
}

} // namespace Vantor
