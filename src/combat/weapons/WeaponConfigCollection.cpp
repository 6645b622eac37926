/*
 * Looks guns up in the weapon catalogue by id and rarity, and checks the catalogue's content.
 * Lookups walk ConfigsWithChance in order, so the first entry with a matching id wins. GetConfig
 * answers an unknown id with null, and ConfigOf turns that null into KeyNotFound for callers that
 * need the gun to exist.
 */
#include "combat/weapons/WeaponConfigCollection.h"

#include "combat/weapons/WeaponStatsCalculator.h"
#include "platform/base/Text.h"
#include "platform/data/Enums.h"

namespace Vantor {

const WeaponConfig* WeaponConfigCollection::GetConfig(std::string_view id) const {
    for (const ConfigWithChance& entry : ConfigsWithChance)
        if (entry.Config->Id == id) return entry.Config;
    return nullptr;
}

const WeaponConfig& WeaponConfigCollection::ConfigOf(std::string_view id) const {
    const WeaponConfig* config = GetConfig(id);
    if (!config) throw KeyNotFound(Format("There is no weapon {0}", id));
    return *config;
}

bool WeaponConfigCollection::IsKnown(const WeaponSpecification& weapon) const {
    const WeaponConfig* config = GetConfig(weapon.WeaponID);
    return config && config->HasRarity(weapon.Rarity);
}

std::vector<std::string> WeaponConfigCollection::GetIds() const {
    std::vector<std::string> ids;
    for (const ConfigWithChance& entry : ConfigsWithChance) ids.push_back(entry.Config->Id);
    return ids;
}

// Entries with weight 0 can still be looked up by id but are left out here, so the result may be
// empty.
auto WeaponConfigCollection::GetWeapons(Rarity rarity) const -> std::vector<ConfigWithChance> {
    std::vector<ConfigWithChance> weapons;
    for (const ConfigWithChance& entry : ConfigsWithChance)
        if (entry.Weight > 0 && entry.Config->HasRarity(rarity)) weapons.push_back(entry);
    return weapons;
}

std::pair<WeaponModificationType, WeaponModificationPower> WeaponConfigCollection::GetModification(
    std::string_view id, Rarity rarity) const {
    const WeaponRarityVariation* variation = ConfigOf(id).GetVariation(rarity);
    // A missing rarity means no effect here, whereas an unknown id has already thrown in ConfigOf.
    if (!variation) return {WeaponModificationType::None, WeaponModificationPower::Zero};
    return {variation->Modification, variation->ModificationPower};
}

ResourceType WeaponConfigCollection::GetUpgradeResourceType(int tier) const {
    if (tier < 0 || tier >= std::ssize(UpgradeTypes)) throw OutOfRange("tier");
    return UpgradeTypes[tier];
}

void Check(const WeaponConfigCollection& collection, Problems& problems) {
    // WeaponStatsCalculator reads this gun's ReferenceDamage in its constructor, which throws
    // KeyNotFound without it.
    if (!collection.GetConfig(WeaponStatsCalculator::StandardWeaponId))
        problems.Add(
            "ConfigsWithChance", Format("needs {0}: the health of all enemies is measured by it", WeaponStatsCalculator::StandardWeaponId));
    for (auto [rarity, name] : MembersOf<Rarity>())
        if (collection.GetWeapons(rarity).empty())
            problems.Add("ConfigsWithChance", Format("rewards need a {0} weapon with a weight above 0", name));
    // This is the tier of a fully upgraded legendary gun. Tiers count from 0, so a highest tier of
    // 5 would need 6 entries.
    int highest = WeaponStatsCalculator::GetMaxUpgrade({.Rarity = Rarity::Legendary}) / WeaponStatsCalculator::StepsPerTier;
    if (std::ssize(collection.UpgradeTypes) <= highest) problems.Add("UpgradeTypes", Format("the tiers 0 to {0} need one each", highest));
}

void CheckGun(const WeaponSpecification& gun, std::string_view field, Problems& problems) {
    if (!Content::Only<WeaponConfigCollection>().IsKnown(gun)) problems.Add(field, Format("there is no {0} {1}", gun.Rarity, gun.WeaponID));
}

} // namespace Vantor
