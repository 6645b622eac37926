/*
 * Turns the bandit kills of each frame into drops in the world. OnStart registers a buffer with
 * the bandits' service, and OnUpdate flushes it into _kills and passes them to RewardKills. There
 * the requested weapons are settled first, then each kill rolls its gang's table, and last the
 * bandit's own table. Requests are kept in the saved state, which OnStart fetches, so it has to
 * run before requests or kills are handled.
 */
#include "economy/rewards/BanditKillRewardService.h"

#include "bandits/spawning/BanditRewardConfig.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "core/persistence/StateServices.h"
#include "economy/rewards/RewardApplyService.h"
#include "economy/rewards/RewardGeneratorService.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"

#include <ranges>

namespace Vantor {

const RewardGeneratorConfig* BanditKillRewardsConfig::GetRewardGeneratorConfig(GangType gangType) const {
    const GangBinding* binding = FindBy(GangBindings, gangType, &GangBinding::GangType);
    return binding ? &binding->RewardGeneratorConfig : nullptr;
}

void Check(const BanditKillRewardsConfig& config, Problems& problems) {
    // Only these two gangs must have a table. Kills of another gang without one just log an error
    // and drop nothing from it.
    for (GangType gang : {GangType::Razors, GangType::Moretti})
        if (!config.GetRewardGeneratorConfig(gang)) problems.Add("GangBindings", Format("{0} has no table", gang));
}

// The gang's drops of one frame all start where its last bandit fell.
static const BanditKillContext* LatestKillOf(std::span<const BanditKillContext> kills, GangType gang) {
    // Searched from the back, the first match is the gang's latest kill. The result is null if the
    // gang lost nobody.
    auto latestFirst = kills | std::views::reverse;
    return FindBy(latestFirst, gang, &BanditKillContext::GangType);
}

static void DropKillReward(Reward reward, Vector3 point) {
    auto& applier = Services::Get<RewardApplyService>();
    // The routine runs on the applier and is not awaited, so several drops of a frame can be under
    // way together.
    applier.StartRoutine(applier.ApplyCollectableRewardRoutine({std::move(reward), point}));
}

void BanditKillRewardService::OnStart() {
    _rewardState = &SavedGame().BanditKillRewardState;
    Services::Get<BanditsNpcService>().AddKillEventBuffer(_killEventBuffer);
}

void BanditKillRewardService::OnUpdate() {
    _killEventBuffer.Flush(_kills);
    RewardKills(_kills);
}

void BanditKillRewardService::RequestReward(GangType gangType, const WeaponSpecification& weaponSpecification, int killCount) {
    _rewardState->RequestStates[gangType] = {weaponSpecification, killCount};
}

void BanditKillRewardService::RewardKills(std::span<const BanditKillContext> kills) {
    CompleteRequests(kills);
    for (const BanditKillContext& kill : kills) {
        auto entries = GetProbableGenerationConfigEntries(kill.GangType);
        // The lookup cannot come back null here, since the kill itself is in the list. If two
        // bandits of a gang fall at A and then at B, the gang's drops for both start at B.
        for (Reward& reward : Services::Get<RewardGeneratorService>().Generate(entries, kill.BanditLevel))
            DropKillReward(std::move(reward), LatestKillOf(kills, kill.GangType)->WorldPoint);
    }
    // Drops from a bandit's own table start where that bandit fell, not at the gang's latest kill.
    for (const BanditKillContext& kill : kills)
        for (Reward& reward : GetExtraRewards(kill)) DropKillReward(std::move(reward), kill.WorldPoint);
}

void BanditKillRewardService::CompleteRequests(std::span<const BanditKillContext> kills) {
    auto& requests = _rewardState->RequestStates;
    // Each kill counts by itself: a request with 3 left stands at 1 after two kills in a frame.
    // The floor of 0 absorbs surplus kills.
    for (const BanditKillContext& kill : kills)
        if (auto* request = requests.Find(kill.GangType)) request->KillsRemaining = std::max(0, request->KillsRemaining - 1);

    for (auto& entry : requests) {
        if (entry.Value.KillsRemaining > 0) continue;
        GangType gang = entry.Key;
        WeaponSpecification weapon = requests.Take(gang).WeaponSpecification;
        for (EventBuffer<GangType>* buffer : _requestCompletedEventBuffers) buffer->Add(gang);
        if (const auto* kill = LatestKillOf(kills, gang)) DropKillReward(Reward::CreateWithWeaponSpecification(weapon), kill->WorldPoint);
    }
}

std::vector<RewardGeneratorConfigEntry> BanditKillRewardService::GetProbableGenerationConfigEntries(GangType gangType) const {
    const RewardGeneratorConfig* table = Content::Only<BanditKillRewardsConfig>().GetRewardGeneratorConfig(gangType);
    // An empty list lets the frame's other kills still get their drops.
    if (!table) {
        LogError(Format("The gang {0} has no reward table", gangType));
        return {};
    }
    // A copy, because the filter below must not change the shared config.
    std::vector<RewardGeneratorConfigEntry> entries = table->Entries;
    if (!_areGeneratedWeaponProbableRewardsEnabled)
        std::erase_if(entries, [](const auto& entry) { return entry.EntryType == RewardGeneratorEntryType::GeneratedWeapon; });
    return entries;
}

std::vector<Reward> BanditKillRewardService::GetExtraRewards(const BanditKillContext& ctx) {
    // The bandit's level selects the table. A bandit without a reward config, or with no table for
    // that level, gives nothing extra.
    const RewardGeneratorConfig* table = ctx.RewardConfig ? ctx.RewardConfig->GetKillRewardsConfig(ctx.BanditLevel) : nullptr;
    if (!table) return {};
    return Services::Get<RewardGeneratorService>().Generate(*table, ctx.BanditLevel);
}

} // namespace Vantor
