#pragma once

#include "core/Core.h"
#include "core/persistence/InventoryState.h"
#include "platform/base/Tables.h"
#include "platform/data/Content.h"
#include "platform/data/Enums.h"
#include "world/rendering/MaterialReplacementSetup.h"

#include <memory>

namespace Vantor {

inline constexpr Color ZeroColor{0, 0, 0, 0}; // returned for a rarity without an entry

struct RarityColorWithGlow {
    Color BackgroundColor = ZeroColor, GlowColor = ZeroColor;
};

// The colors and materials by which cards, buttons and loot show a weapon's rarity: `Content::Only<WeaponAssets>()`.
struct WeaponAssets {
    MaterialReplacementSetup UIMaterialReplacementSetup;
    OrderedMap<Rarity, Color> WeaponBackgrounds, WeaponFronts, WeaponLootBackgrounds, WeaponGlowBackgrounds;
    OrderedMap<Rarity, RarityColorWithGlow> WeaponInventoryBackgrounds;
    OrderedMap<Rarity, std::shared_ptr<Material>> RarityMaterial;

    Color GetBackgroundColor(Rarity rarity) const { return WeaponBackgrounds.ValueOr(rarity, ZeroColor); }

    Color GetInventoryStrokeColor(Rarity rarity) const { return WeaponFronts.ValueOr(rarity, ZeroColor); }

    Color GetLootBackgroundColor(Rarity rarity) const { return WeaponLootBackgrounds.ValueOr(rarity, ZeroColor); }

    Color GetButtonGlowColor(Rarity rarity) const { return WeaponGlowBackgrounds.ValueOr(rarity, ZeroColor); }

    Color GetInventoryBackgroundColor(Rarity rarity) const { return WeaponInventoryBackgrounds.ValueOr(rarity).BackgroundColor; }

    Color GetInventoryBackgroundGlowColor(Rarity rarity) const { return WeaponInventoryBackgrounds.ValueOr(rarity).GlowColor; }

    std::shared_ptr<Material> GetUnderlayMaterial(Rarity rarity) const { return RarityMaterial.ValueOr(rarity); }

    std::shared_ptr<Material> GetUIReplacementMaterialOrDefault(const std::shared_ptr<Material>& defaultMaterial) const {
        return UIMaterialReplacementSetup.GetReplacementMaterialOrDefault(defaultMaterial);
    }
};

// The colors and tier icons of the weapon info screen.
struct WeaponStatsVisualConfig {
    OrderedMap<Rarity, RarityColorWithGlow> RarityColors, RarityHeaderColors;
    OrderedMap<int, std::shared_ptr<const Sprite>> TierIcons;

    Color GetRarityColor(Rarity rarity, bool isGlow) const { return Pick(RarityColors.ValueOr(rarity), isGlow); }

    Color GetRarityHeaderColor(Rarity rarity, bool isGlow) const { return Pick(RarityHeaderColors.ValueOr(rarity), isGlow); }

    std::shared_ptr<const Sprite> GetTierIcon(int tierNumber) const { return TierIcons.ValueOr(tierNumber); }

private:
    static Color Pick(const RarityColorWithGlow& colors, bool isGlow) { return isGlow ? colors.GlowColor : colors.BackgroundColor; }
};

inline void Check(const WeaponAssets& assets, Problems& problems) {
    for (auto [rarity, name] : MembersOf<Rarity>())
        if (!assets.WeaponBackgrounds.Contains(rarity) || !assets.WeaponFronts.Contains(rarity) ||
            !assets.WeaponInventoryBackgrounds.Contains(rarity))
            problems.Add("WeaponBackgrounds", std::string(name) + " needs a background, a front and a background in the bag");
}

} // namespace Vantor
