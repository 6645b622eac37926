#pragma once

#include "bandits/behaviour/MovementConfigs.h"
#include "bandits/behaviour/PointsWalkConfig.h"
#include "bandits/spawning/BanditRewardConfig.h"
#include "core/persistence/Rarity.h"
#include "platform/data/Type.h"

#include <optional>
#include <string>
#include <vector>

namespace Vantor {

struct NpcAttackStateConfig;

// The gun that the player is expected to carry at a bandit level. A bandit's health and combat power follow it.
struct LevelWeaponReference {
    Rarity WeaponRarity = Rarity::Common;
    int AdditionalLevels = 0;
    float HealthAtLevel = 0; // not used
};

// A kind of bandit.
struct BanditConfig {
    std::string Id;
    std::optional<const BanditRewardConfig*> RewardConfig; // none: nothing
    bool IsRandomMoves = false; // draws its moves from the shared pool instead of using AttackStates
    int CountRandomMoves = 0;
    std::vector<OneOf<NpcAttackStateConfig>> AttackStates;
    float PointerYOffset = 0; // metres from the feet to a pointer
    bool CanHaveModifiers = false;
    Vantor::PointsWalkConfig PointsWalkConfig;
    Vantor::ReturnToPositionConfig ReturnToPositionConfig;
    MeleeFollowConfig FollowConfig;
    bool HasKnockbackState = false;
    float HealthReference = 0; // against a common pistol of level 0
    std::vector<LevelWeaponReference> LevelReferenceValues; // by level; the last one holds for all higher levels

    const LevelWeaponReference* GetWeaponReference(int level) const { // null: there are none
        if (LevelReferenceValues.empty()) return nullptr;
        return &LevelReferenceValues[size_t(std::clamp(level, 0, int(LevelReferenceValues.size()) - 1))];
    }
};

// Plain numbers by bandit level. Not used in this city.
struct BanditLevels {
    struct BanditLevelData {
        float Health = 0, RunSpeed = 0, AttackSpeed = 0, MaxFlowDistance = 0, AgroRange = 0, Damage = 0, BulletSpeed = 0;
    };

    struct BanditDataByLevel {
        int BanditLevel = 0;
        BanditLevels::BanditLevelData BanditLevelData;
    };

    std::vector<BanditDataByLevel> EnemyLevelData;

    BanditLevelData GetEnemyData(int enemyLevel) const; // of the highest level that is not above it; zeros without one
};

void Check(const BanditConfig& config, Problems& problems);

} // namespace Vantor
