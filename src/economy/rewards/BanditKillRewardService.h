#pragma once

#include "bandits/spawning/BanditKillContext.h"
#include "core/Core.h"
#include "core/persistence/GangType.h"
#include "core/services/EventBuffer.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "core/utility/Reward.h"
#include "economy/rewards/RewardGeneratorConfig.h"

#include <span>
#include <vector>

namespace Vantor {

struct BanditKillRewardState;

// The drop table of each gang.
struct BanditKillRewardsConfig {
    struct GangBinding {
        Vantor::GangType GangType = Vantor::GangType::None;
        Vantor::RewardGeneratorConfig RewardGeneratorConfig;
    };

    std::vector<GangBinding> GangBindings;

    const Vantor::RewardGeneratorConfig* GetRewardGeneratorConfig(GangType gangType) const; // null: the gang has no table
};

void Check(const BanditKillRewardsConfig& config, Problems& problems);

// Turns bandit kills into drops: the gang's table, the bandit's own table, and weapons that quests have requested.
class BanditKillRewardService final : public Owner, public IService, public IStart, public IUpdate {
public:
    // The weapon drops after that many kills of the gang. The request is saved, and replaces an earlier one for the same gang.
    void RequestReward(GangType gangType, const WeaponSpecification& weaponSpecification, int killCount);

    // The buffer receives the gang of each completed request. Remove it before it is destroyed. Not used in this city.
    void AddRequestCompletedEventBuffer(EventBuffer<GangType>& buffer) { _requestCompletedEventBuffers.push_back(&buffer); }

    // Not used in this city.
    void RemoveRequestCompletedEventBuffer(EventBuffer<GangType>& buffer) { std::erase(_requestCompletedEventBuffers, &buffer); }

    // Not used in this city.
    void SetGeneratedWeaponProbableRewardsEnabled(bool areEnabled) { _areGeneratedWeaponProbableRewardsEnabled = areEnabled; }

    std::vector<RewardGeneratorConfigEntry> GetProbableGenerationConfigEntries(GangType gangType) const;
    static std::vector<Reward> GetExtraRewards(const BanditKillContext& ctx);
    void RewardKills(std::span<const BanditKillContext> kills); // the kills of one frame

    void OnStart() override;
    void OnUpdate() override;

private:
    void CompleteRequests(std::span<const BanditKillContext> kills);

    std::vector<EventBuffer<GangType>*> _requestCompletedEventBuffers;
    EventBuffer<BanditKillContext> _killEventBuffer;
    std::vector<BanditKillContext> _kills;
    BanditKillRewardState* _rewardState = nullptr;
    bool _areGeneratedWeaponProbableRewardsEnabled = true;
};

} // namespace Vantor
