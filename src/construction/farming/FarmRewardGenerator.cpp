/*
 * Turns a broken node into rewards that fly from its place, and into a mark in the saved game. The
 * drop list is built first, then the talent bonus may raise its amounts, and only then are the
 * rewards thrown. A manual node leaves no mark, so it can be spawned again.
 */
#include "construction/farming/FarmRewardGenerator.h"

#include "core/persistence/StateServices.h"
#include "core/utility/ArrayExtensions.h"
#include "core/utility/StringConstants.h"
#include "economy/collectables/CollectablesService.h"
#include "economy/talents/TalentBonusRewardService.h"
#include "platform/base/Text.h"
#include "units/character/Player.h"
#include "units/feedback/SimpleCharacterFlyingText.h"

namespace Vantor {

void FarmRewardGenerator::OnDeath(const FarmSpawnPoint& point, Vector3 position) {
    auto& bonus = Services::Get<TalentBonusRewardService>();
    std::vector<Reward> rewards = GetFullRewards(point.Config());
    if (ApplyBonusRewards(point.Config(), rewards, bonus))
        SimpleCharacterFlyingText(FlyingType::Bonus)
            .ShowText(Services::Get<Player>(), Format(StringConstants::BonusHitFormat, bonus.GetBonusRewardCoefficient()));
    for (const Reward& reward : rewards) Services::Get<CollectablesService>().CreateFarmFlightReward(position, reward, 0);
    if (!point.ManualSpawn()) SavedGame().CollectablesState.AddFarmAsCollected(point.Id());
}

std::vector<Reward> FarmRewardGenerator::GetFullRewards(const FarmItemConfig& config) {
    std::vector<Reward> choices = config.Rewards, rewards;
    // The modulo below would otherwise divide by zero.
    if (choices.empty()) return rewards;
    if (config.PickRandom) Shuffle(choices);
    // With DropAmount 3 and rewards A and B, a fixed node gives six entries, A B A B A B. A random
    // one gives three in shuffled order, such as B A B, so a reward comes again only after the
    // other had its turn.
    int count = config.Balance().DropAmount * (config.PickRandom ? 1 : std::ssize(choices));
    for (int i = 0; i < count; ++i) rewards.push_back(choices[i % choices.size()]);
    return rewards;
}

bool FarmRewardGenerator::ApplyBonusRewards(const FarmItemConfig& config, std::vector<Reward>& rewards, TalentBonusRewardService& bonus) {
    // A node with random drops leaves before the counter rises, so it does not count towards the
    // bonus.
    if (config.PickRandom || rewards.empty()) return false;
    bonus.IncreaseBonusRewardCounter();
    if (!bonus.IsBonusRewardCounterSuccessful()) return false;
    // The coefficient applies to each entry of the main resource: at 2, three drops of 5 become
    // three of 10.
    for (Reward& reward : rewards)
        if (reward.RewardType == RewardType::Resource && reward.ResourceType == config.MainResource())
            reward.Amount *= bonus.GetBonusRewardCoefficient();
    return true;
}

} // namespace Vantor
