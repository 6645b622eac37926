#pragma once

#include "combat/hazards/HazardConfigs.h"
#include "core/Core.h"
#include "platform/content/Content.h"

#include <string>
#include <vector>

namespace Vantor {

// The base name of all perk configs in content. The AssetId of each selects its title and icon in NpcModifierAssets.
struct NpcModifierConfig;
using NpcModifierConfigList = std::vector<const OneOf<NpcModifierConfig>*>;

struct FireAuraNpcModifierConfig {
    std::string AssetId;
    float Range = 0; // m
    float Damage = 0;
    float Delay = 0; // s between two burns
};

struct VampirismNpcModifierConfig {
    std::string AssetId;
    bool IsPercentRegeneration = false; // heals a share of the maximum health instead of a share of the hit
    float DamageMultiplyer = 0, VampirismHealthPercent = 0;
    float ChanceToHealth = 0; // 0 to 1
};

struct ToxicNpcModifierConfig {
    std::string AssetId;
    float TrackSpawnDistance = 0; // m between two puddles
    ToxicPuddleHazardConfig ToxicPuddle;
};

struct LavaNpcModifierConfig {
    std::string AssetId;
    float SpawnDelay = 0; // s
    Vector2 Range; // m: the shortest and the longest throw
    LavaPuddleHazardConfig LavaPuddleConfig;
};

struct MultiShootModifierConfig {
    std::string AssetId;
    int ShotDirectionsAmount = 1;
    float ShootAngle = 0; // degrees, of the whole fan
};

struct BerserkNpcModifierConfig {
    std::string AssetId;
    float AttackSpeedMultiplier = 1, WalkSpeedMultiplier = 1;
};

// The perks that a battle-area layout may draw, by bandit level.
struct NpcModifierConfigPool {
    struct LevelBinding {
        std::vector<OneOf<NpcModifierConfig>> Configs;
    };

    std::string Id;
    std::vector<LevelBinding> LevelBindings; // the last one also serves all higher levels

    NpcModifierConfigList GetConfigs(int level) const {
        if (level < 0 || LevelBindings.empty()) throw OutOfRange("The pool " + Id + " has no perks for level " + std::to_string(level));
        NpcModifierConfigList configs;
        for (const auto& config : LevelBindings[std::min<size_t>(level, LevelBindings.size() - 1)].Configs) configs.push_back(&config);
        return configs;
    }
};

inline void Check(const NpcModifierConfigPool& pool, Problems& problems) {
    if (pool.LevelBindings.empty()) problems.Add("LevelBindings", "a pool needs the perks of at least one level");
}

} // namespace Vantor
