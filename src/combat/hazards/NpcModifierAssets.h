#pragma once

#include "core/Core.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"

#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

class CircleAreaView;

struct NpcModifierAssetsData {
    std::string Id, Title;
    std::shared_ptr<const Sprite> Icon;
};

// The titles, icons and effect templates of perks, puddles and special moves.
struct NpcModifierAssets {
    std::vector<NpcModifierAssetsData> IdBindings;
    const Object *FxCharacterBurning = nullptr, *FxCharacterToxic = nullptr, *FxCharacterVampire = nullptr, *FxCharacterStun = nullptr;
    const Object* FxArenaProjectile = nullptr;
    const ParticleEffect* FxArenaProjectileExplosion = nullptr;
    const ParticleEffect* FxAoeExplosion = nullptr; // modelled for a radius of 2 m
    // One metre across. Friend: laid by the player; Enemy: hurts the player.
    const Object *ToxicPuddleFriend = nullptr, *ToxicPuddleEnemy = nullptr, *LavaPuddleFriend = nullptr, *LavaPuddleEnemy = nullptr;
    const Object *LavaProjectile = nullptr, *VampirismProjectile = nullptr;
    const CircleAreaView* FireAreaView = nullptr;
    const Object *FireCharacterAura = nullptr, *ToxicCharacterAura = nullptr, *MultiShootCharacterAura = nullptr,
                 *LavaCharacterAura = nullptr, *BerserkCharacterAura = nullptr, *VampireCharacterAura = nullptr;

    NpcModifierAssetsData GetConfig(std::string_view id) const { // unknown: no title, no icon
        const NpcModifierAssetsData* binding = FindBy(IdBindings, id, &NpcModifierAssetsData::Id);
        return binding ? *binding : NpcModifierAssetsData();
    }
};

} // namespace Vantor
