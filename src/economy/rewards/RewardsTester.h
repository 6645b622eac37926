#pragma once

#include "core/services/Services.h"
#include "core/utility/Reward.h"
#include "economy/rewards/RewardGeneratorConfig.h"

#include <functional>
#include <span>

namespace Vantor {

// Repeats the rolls of a chest and logs the chances that come out. It changes nothing but the state of the random source, and the reward
// generator calls it only with the developer switch. Each operation also returns its report.
class RewardsTester final : public Owner, public IService {
public:
    using Slots = std::span<const WeightedRarity>;

    std::string TestRollIndex(Slots slots, const std::function<int(Slots)>& rollIndexFunc) const;
    std::string TestRollPossibleRewards(Slots slots, const std::function<Reward(Rarity, std::span<const Reward>)>& generate) const;
    std::string NotifyAboutDrop(int tries, std::span<const Reward> rewards) const;
};

} // namespace Vantor
