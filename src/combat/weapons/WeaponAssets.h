/*
 * Translates a weapon's rarity into the colors and materials of the interface. The colors are
 * static and come from the shared shades in `RarityColors`, so they need no instance, while
 * materials and tier icons are looked up in tables that the content fills. Backgrounds use the
 * Normal shade, strokes and glows the Light one, and the headers of the info screen sit one shade
 * lower.
 */
#pragma once

#include "core/Core.h"
#include "core/persistence/InventoryState.h"
#include "platform/base/Tables.h"
#include "platform/content/Content.h"
#include "ui/widgets/RarityColors.h"
#include "world/rendering/MaterialReplacementSetup.h"

#include <memory>

namespace Vantor {

// The colors and materials by which cards, buttons and loot show a weapon's rarity.
struct WeaponAssets {
    MaterialReplacementSetup UIMaterialReplacementSetup;
    // A rarity may be absent here; `GetUnderlayMaterial` then returns an empty pointer.
    OrderedMap<Rarity, std::shared_ptr<Material>> RarityMaterial;

    // The loot and inventory backgrounds read the same shade on their own, so a change here does
    // not reach them.
    static Color GetBackgroundColor(Rarity rarity) { return RarityColors::Get(rarity).Normal; }

    static Color GetInventoryStrokeColor(Rarity rarity) { return RarityColors::Get(rarity).Light; }

    static Color GetLootBackgroundColor(Rarity rarity) { return RarityColors::Get(rarity).Normal; }

    static Color GetButtonGlowColor(Rarity rarity) { return RarityColors::Get(rarity).Light; }

    static Color GetInventoryBackgroundColor(Rarity rarity) { return RarityColors::Get(rarity).Normal; }

    static Color GetInventoryBackgroundGlowColor(Rarity rarity) { return RarityColors::Get(rarity).Light; }

    std::shared_ptr<Material> GetUnderlayMaterial(Rarity rarity) const { return RarityMaterial.ValueOr(rarity); }

    // Not used in this city.
    std::shared_ptr<Material> GetUIReplacementMaterialOrDefault(const std::shared_ptr<Material>& defaultMaterial) const {
        return UIMaterialReplacementSetup.GetReplacementMaterialOrDefault(defaultMaterial);
    }
};

// The colors and tier icons of the weapon info screen.
struct WeaponStatsVisualConfig {
    // Keyed by tier number, not by position.
    OrderedMap<int, std::shared_ptr<const Sprite>> TierIcons;

    static Color GetRarityColor(Rarity rarity, bool isGlow) {
        RarityColors::Shades shades = RarityColors::Get(rarity);
        return isGlow ? shades.Light : shades.Normal;
    }

    // One step darker than `GetRarityColor` for the same flag, so a glowing header has the color
    // of other parts without glow.
    static Color GetRarityHeaderColor(Rarity rarity, bool isGlow) {
        RarityColors::Shades shades = RarityColors::Get(rarity);
        return isGlow ? shades.Normal : shades.Dark;
    }

    std::shared_ptr<const Sprite> GetTierIcon(int tierNumber) const { return TierIcons.ValueOr(tierNumber); } // not used in this city
};

} // namespace Vantor
