#pragma once

#include "bandits/spawning/BanditDifficultyConfig.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "units/character/Character.h"

#include <vector>

namespace Vantor {

// Adapts bandits to the player's combat power, once the quest line has unlocked that. Their states read the multipliers when they spawn.
class BanditDifficultyService final : public Owner, public IService, public IStart, public IUpdate {
public:
    explicit BanditDifficultyService(const BanditDifficultyConfig& config = Content::Only<BanditDifficultyConfig>()) : _config(config) {}

    void OnStart() override;
    void OnUpdate() override;

    void UnlockService() { _isUnlocked = true; }

    void AddBandit(Character& bandit, int banditPower); // a second call does not change the power

    void RemoveBandit(const Character& bandit) { _banditsCombatPower.Remove(bandit); }

    // Not used in this city.
    void AddFakeDifficultyCharacter(Character& character) { _fakeDifficulty.emplace_back(character); } // takes a fifth of each hit

    void RemoveFakeDifficultyCharacter(Character& character); // not used in this city

    // 1 while locked, and for characters that are no bandits.
    float GetAttackSpeedMultiplier(const Character& bandit) { return MultiplierOf(bandit).AttackSpeedMultiplier; }

    float GetAttackRangeMultiplier(const Character& bandit) { return MultiplierOf(bandit).AttackRangeMultiplier; }

    float GetDamageMultiplier(const Character& bandit) { return MultiplierOf(bandit).DamageMultiplier; }

    float GetMoveSpeedMultiplier(const Character& bandit) { return MultiplierOf(bandit).MoveSpeedMultiplier; }

    float GetExplodeDamageMultiplier(const Character& bandit) { return MultiplierOf(bandit).ExplodeDamageMultiplier; }

    float GetTimeToExplodeMultiplier(const Character& bandit) { return MultiplierOf(bandit).TimeToExplodeMultiplier; }

    void RefreshDifficulty(int enemyPower);
    CombatPowerHardnessType GetHardnessRelativeToPower(int enemyPower) const; // None while the player's power is not known

private:
    BanditDifficultyMultiplier MultiplierOf(const Character& bandit);

    const BanditDifficultyConfig& _config;
    OrderedMap<Ref<Character>, int> _banditsCombatPower;
    std::vector<Ref<Character>> _fakeDifficulty;
    const BanditDifficultyMultiplier* _currentDifficulty = nullptr;
    bool _isUnlocked = false;
};

} // namespace Vantor
