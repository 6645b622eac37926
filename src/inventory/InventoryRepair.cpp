/*
 * Repairs a saved inventory in place, in three passes: weapons with their addons, then clothes,
 * then ids. Within a pass, items are first moved to the bag and the bag is filtered afterwards, so
 * one filter handles both old and moved items.
 */
#include "inventory/InventoryRepair.h"

#include "combat/weapons/WeaponAddonConfigCollection.h"
#include "combat/weapons/WeaponConfigCollection.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/utility/DateTimeIdGenerator.h"
#include "platform/content/Content.h"
#include "units/skin/ClothAssets.h"

#include <algorithm>
#include <set>

namespace Vantor {

void RepairWeapon(WeaponSpecification& weapon) {
    constexpr int highestLevel = 200; // damage grows by a factor with each level, and must fit an int
    // The level is clamped first, since the upgrade limit is asked for the weapon as it then
    // stands. A saved level of 350 becomes 200, and -3 becomes 0.
    weapon.Level = std::clamp(weapon.Level, 0, highestLevel);
    weapon.Upgrade = std::clamp(weapon.Upgrade, 0, WeaponStatsCalculator::GetMaxUpgrade(weapon));
    for (AddonId& addon : weapon.AddonsIds)
        if (!addon.Id.empty() && !Content::Only<WeaponAddonConfigCollection>().GetConfig(addon)) addon.Id = ""; // an empty socket
}

static void RepairWeapons(InventoryState& state) {
    const auto& catalogue = Content::Only<WeaponConfigCollection>();
    const auto& addons = Content::Only<WeaponAddonConfigCollection>();
    KeepSavedItems(state.AddonStates, [&](const AddonState& owned) { return owned.Amount > 0 && addons.GetConfig({owned.AddonId}); });
    auto& slots = state.EquippedWeapons;
    while (slots.size() < catalogue.DefaultWeapons.size()) slots.Add(catalogue.DefaultWeapons[slots.size()]);
    // The index stays put because RemoveAt shifts the next slot into it. Empty extra slots land in
    // the bag too, and the filter below drops them.
    for (size_t extra = catalogue.DefaultWeapons.size(); extra < slots.size(); slots.RemoveAt(extra))
        state.InventoryWeapons.Add(slots[extra]);

    auto isValid = [&](const WeaponSlotState& slot) { return slot.Exists && catalogue.IsKnown(slot.Specification); };
    KeepSavedItems(state.InventoryWeapons, isValid);
    // An unknown equipped gun leaves an empty slot instead of being removed, so the other guns
    // keep their slot numbers.
    for (WeaponSlotState& slot : slots)
        if (slot.Exists && !isValid(slot)) slot = WeaponSlotState::CreateEmpty();
    // Comes last because RepairWeapon needs guns that the catalogue knows.
    for (auto* list : {&slots, &state.InventoryWeapons})
        for (WeaponSlotState& slot : *list)
            if (slot.Exists) RepairWeapon(slot.Specification);
}

static void RepairClothes(InventoryState& state) {
    const auto& clothes = Content::Only<ClothAssets>().Clothes;
    // Collected first, because taking clothes out inside the loop would change the map under it.
    std::vector<BodyPartType> misplaced;
    for (const auto& [part, cloth] : state.EquippedClothes) {
        const ClothData* data = clothes.Find(cloth.VisualId);
        if (!data || data->BodyPartsType != part) misplaced.push_back(part);
    }
    // Unknown clothes go to the bag as well, where the next line drops them; known ones on the
    // wrong body part stay there.
    for (BodyPartType part : misplaced) state.InventoryClothes.Add(state.EquippedClothes.Take(part));
    KeepSavedItems(state.InventoryClothes, [&](const ClothState& cloth) { return clothes.Contains(cloth.VisualId); });
}

static void RepairStateIds(InventoryState& state) {
    std::set<std::string> taken{""};
    // The first holder of an id keeps it. Equipped weapons come first, so if a bag item has the
    // same id, the bag item gets the new one.
    auto makeUnique = [&](SavedText& id) {
        while (!taken.insert(id).second) id = DateTimeIdGenerator::Generate();
    };
    for (auto* list : {&state.EquippedWeapons, &state.InventoryWeapons})
        for (WeaponSlotState& slot : *list)
            if (slot.Exists) makeUnique(slot.StateId);
    for (auto& [part, cloth] : state.EquippedClothes) makeUnique(cloth.StateId);
    for (ClothState& cloth : state.InventoryClothes) makeUnique(cloth.StateId);
}

void RepairInventory(InventoryState& state) {
    RepairWeapons(state);
    RepairClothes(state);
    RepairStateIds(state);
}

} // namespace Vantor
