/*
 * Finds a weapon's variation by rarity and checks its content: stat changes must use the amount
 * that fits their type, and variations need distinct rarities and modifications with settings.
 */
#include "combat/weapons/WeaponConfig.h"

#include "combat/weapons/WeaponModificationsConfig.h"
#include "platform/base/Text.h"

namespace Vantor {

const WeaponRarityVariation& WeaponConfig::VariationOf(Rarity rarity) const {
    const WeaponRarityVariation* variation = GetVariation(rarity);
    if (!variation) throw KeyNotFound(Format("The weapon {0} has no rarity {1}", Id, rarity));
    return *variation;
}

void Check(const StatModification& change, Problems& problems) {
    // `Damage` is a whole-number stat, so an `AmountFloat` of 0.5 on it is reported. Two zeros
    // pass.
    if (change.IsIntType() ? change.AmountFloat != 0 : change.AmountInt != 0)
        problems.Add("Type", Format("{0} is changed by its {1}", change.Type, change.IsIntType() ? "AmountInt" : "AmountFloat"));
}

void Check(const WeaponConfig& config, Problems& problems) {
    for (const WeaponRarityVariation& variation : config.RarityVariations) {
        // Compares addresses, so the loop must take references. When two variations share a
        // rarity, the lookup can return only one, and the other is reported.
        if (config.GetVariation(variation.Rarity) != &variation) problems.Add("RarityVariations", variation.Name + " repeats a rarity");
        // The power must be covered by every loaded settings object, and each one that lacks it
        // adds its own problem.
        for (const auto* modifications : Content::All<WeaponModificationsConfig>())
            if (!modifications->Covers(variation.Modification, variation.ModificationPower))
                problems.Add("RarityVariations", variation.Name + " has a modification without settings for its power");
    }
}

} // namespace Vantor
