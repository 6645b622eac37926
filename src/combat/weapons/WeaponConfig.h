#pragma once

#include "combat/weapons/PlayerAttackerStaticConfig.h"
#include "combat/weapons/StatType.h"
#include "combat/weapons/WeaponModificationType.h"
#include "combat/weapons/WeaponView.h"
#include "core/persistence/InventoryState.h"
#include "platform/look/Material.h"
#include "units/character/CharacterAnimator.h"
#include "world/sound/SoundConfig.h"

#include <memory>
#include <string>
#include <vector>

namespace Vantor {

enum class WeaponDropType { Pistol, Shotgun, Rifle, Auto, Smg, Explosive }; // the family; rewards avoid repeating it

// The look and the special effect of one weapon at one rarity.
struct WeaponRarityVariation {
    Vantor::Rarity Rarity = Vantor::Rarity::Common;
    std::string Name;
    std::shared_ptr<const Sprite> Icon;
    const WeaponView* Prefab = nullptr;
    const Object* CollectablePrefab = nullptr; // the pickup in the world: a template with a CollectableItem
    WeaponAnimationType AnimationType = WeaponAnimationType::OneHanded;
    WeaponSound Sound = WeaponSound::Pistol;
    float ProjectileSpawnHeight = 0; // m above the character's feet
    float CollectableOverheadIconScale = 1;
    Vector2 CollectableOverheadShift; // canvas units
    WeaponModificationType Modification = WeaponModificationType::None;
    WeaponModificationPower ModificationPower = WeaponModificationPower::Zero;
    std::vector<StatModification> StatModifications; // replace the base stats
};

// One gun in all its rarities.
struct WeaponConfig {
    std::string Id;
    Vantor::WeaponDropType WeaponDropType = Vantor::WeaponDropType::Pistol;
    PlayerAttackerStaticConfig AttackerConfig;
    std::vector<WeaponRarityVariation> RarityVariations;

    const WeaponRarityVariation* GetVariation(Rarity rarity) const {
        return FindBy(RarityVariations, rarity, &WeaponRarityVariation::Rarity);
    }

    bool HasRarity(Rarity rarity) const { return GetVariation(rarity) != nullptr; }

    // These throw KeyNotFound for a rarity that the weapon does not have.
    const WeaponRarityVariation& VariationOf(Rarity rarity) const;

    WeaponModificationType GetModification(Rarity rarity) const { return VariationOf(rarity).Modification; }

    // Not used in this city.
    WeaponModificationPower GetModificationPower(Rarity rarity) const { return VariationOf(rarity).ModificationPower; }

    const std::vector<StatModification>& GetStatModifications(Rarity rarity) const { return VariationOf(rarity).StatModifications; }
};

void Check(const WeaponConfig& config, Problems& problems);

} // namespace Vantor
