/*
 * Assembles a bandit from a pooled character, its perks, behaviour, health bar and unit, and takes
 * it apart again. Instantiate returns a context that owns the behaviour and the hit rewards, and
 * the same context must later go to Destroy. Death lies in between: it ends perks and behaviour,
 * but the character stays out of the pool until Destroy. Health and combat power both derive from
 * the reference gun of the level.
 */
#include "bandits/spawning/BanditFactory.h"

#include "bandits/behaviour/StandardBanditBehaviour.h"
#include "bandits/behaviour/moves/NpcAttackStateFactory.h"
#include "bandits/behaviour/perks/NpcModifiersService.h"
#include "bandits/spawning/BanditConfig.h"
#include "bandits/spawning/BanditDifficultyService.h"
#include "bandits/spawning/CharacterPool.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/persistence/CharacterGender.h"
#include "economy/rewards/HealthChangeRewardGiver.h"
#include "units/character/Humanoids.h"
#include "units/feedback/CharacterOutline.h"
#include "units/model/CharacterUnitService.h"

namespace Vantor {

static void OnBanditDied(IBanditNpcBehaviour& behaviour, const DeathContext& death) {
    Character& character = behaviour.Character();
    auto& perks = Services::Get<NpcModifiersService>();
    perks.RemoveIcons(character);
    perks.DestroyFromCharacter(character);
    // The behaviour is halted before it is told of the death, and its perks are already gone by
    // then.
    behaviour.Stop();
    behaviour.OnDeath(death);
    character.Get<CharacterOutline>()->RemoveAllOutlines();
}

// The order matters: the behaviour's states read the combat power and the perks in their Init.
BanditNpcContext BanditFactory::Instantiate(const Character& prefab, const BanditConfig& config, const Pose& pose, int level,
    bool hasHitRewards, bool isBoss, const NpcModifierConfigList& modifierConfigs) {
    // Tested before anything is taken from the pool, so a wrong prefab leaves nothing to undo. The
    // static_cast below relies on it.
    if (!dynamic_cast<const Bandit*>(&prefab)) throw InvalidOperation(prefab.GetObject().Name() + " is no Bandit");
    auto& bandit = static_cast<Bandit&>(Services::Get<CharacterPool>().Pop(prefab, pose.Position, pose.Rotation));
    auto& perks = Services::Get<NpcModifiersService>();
    Services::Get<BanditDifficultyService>().AddBandit(bandit, GetBanditCombatPower(config, level));
    // Throws if a reused character still has perks, which is why Destroy clears them before the
    // push.
    perks.AddToCharacter(bandit, modifierConfigs);

    BanditNpcContext context{{bandit, CreateBanditBehaviour(bandit, config)}};
    context.Level = level;
    IBanditNpcBehaviour& behaviour = *context.Behaviour;
    behaviour.Init();

    // The icons need a bar to sit on, so the bar is created first, as the argument.
    perks.AddModifierIcons(bandit, CreateHealthBar(bandit, level, CreateFeatureFlags(config, isBoss)));
    // The unit comes last, so that health events reach a behaviour that has been through Init. The
    // callback holds references to locals and may therefore run only during this call.
    Services::Get<CharacterUnitService>().CreateNpcCharacterUnit(
        bandit, UnitRole::Enemy, GetBanditHealth(config, level), [&](CharacterUnit& unit) {
            unit.HealthChanged.Subscribe(behaviour, &IBanditNpcBehaviour::OnHealthChanged);
            unit.Died.Subscribe(behaviour, OnBanditDied);
            // Leaves out just the rewards; the behaviour is subscribed by now.
            if (!hasHitRewards || !config.RewardConfig) return;
            auto giver = Make<CharacterHealthRewardGiver>((*config.RewardConfig)->GetHitRewards(level), bandit.GetObject());
            unit.HealthChanged.Subscribe(*giver, &CharacterHealthRewardGiver::OnHealthChanged);
            // Moving the pointer does not move the giver, so the subscription above stays valid
            // while the context keeps it alive.
            context.HitRewardGiver = std::move(giver);
        });
    return context;
}

void BanditFactory::Destroy(BanditNpcContext& context) {
    Character& character = *context.Character;
    auto& perks = Services::Get<NpcModifiersService>();
    Services::Get<BanditDifficultyService>().RemoveBandit(character);
    // For a bandit that died, OnBanditDied has made these two perk calls already. They are
    // repeated for one that is removed alive.
    perks.DestroyFromCharacter(character);
    perks.RemoveIcons(character);
    Services::Get<HealthBarService>().Destroy(character);
    context.Behaviour->Destroy();
    // Comes last: from here on the pool may hand the character to another bandit, so nothing of
    // this one may still be attached.
    Services::Get<CharacterPool>().Push(character);
}

Own<IBanditNpcBehaviour> BanditFactory::CreateBanditBehaviour(Character& character, const BanditConfig& config) {
    NpcAttackStateFactory moves(Content::Only<NpcAttackStatesCollection>());
    return Make<StandardBanditBehaviour>(character, config.PointsWalkConfig, config.ReturnToPositionConfig, config.FollowConfig,
        config.HasKnockbackState, moves.CreateAttackStates(character, CharacterGender::Male, config));
}

// Levels are shown from 1. The lowest goes without a label, unless the bar hides by itself.
HealthBarView& BanditFactory::CreateHealthBar(Bandit& bandit, int level, BanditFeatureFlags featureFlags) {
    // Level 4 shows 5. Level 0 shows nothing, or 1 on a bar that hides by itself.
    std::optional<int> label = level > 0 || bandit.HealthAutoHiding() ? std::optional(level + 1) : std::nullopt;
    return Services::Get<HealthBarService>().CreateBandit(bandit, 1, featureFlags, label, bandit.HealthAutoHiding());
}

BanditFeatureFlags BanditFactory::CreateFeatureFlags(const BanditConfig& config, bool isBoss) {
    // Boss takes precedence, so a boss that can have modifiers is not marked as elite.
    return isBoss ? BanditFeatureFlags::Boss : config.CanHaveModifiers ? BanditFeatureFlags::Elite : BanditFeatureFlags::None;
}

// The combat power of a player who carries four of the reference gun.
int BanditFactory::GetBanditCombatPower(const BanditConfig& config, int level) {
    // Beyond the end of the list the last reference holds, but the level itself goes on counting.
    // With three entries, level 7 takes the third, and with AdditionalLevels of 2 the gun is rated
    // at level 9.
    const LevelWeaponReference* reference = config.GetWeaponReference(level);
    if (!reference) return 0;
    int power = WeaponStatsCalculator::GetStandardCombatPower(reference->WeaponRarity, level + reference->AdditionalLevels);
    return WeaponStatsCalculator::GetTotalCombatPower(std::array{power, power, power, power});
}

float BanditFactory::GetBanditHealth(const BanditConfig& config, int level) {
    const LevelWeaponReference* reference = config.GetWeaponReference(level);
    // Without a reference gun the health is the same at every level.
    if (!reference) return config.HealthReference;
    auto& calculator = Services::Get<WeaponStatsCalculator>();
    return calculator.CalculateEnemyHealth(config.HealthReference, level, reference->AdditionalLevels, reference->WeaponRarity);
}

} // namespace Vantor
