/*
 * Picks a node's balance set by the index in the remote configuration, and reports content that
 * the farming code could not work with, such as an empty reward list, whose first entry
 * MainResource reads.
 */
#include "construction/farming/FarmItemConfig.h"

#include "online/analytics/RemoteConfig.h"

namespace Vantor {

const FarmItemConfig::HealthAndDropConfig& FarmItemConfig::Balance() const {
    int index = Services::Get<IRemoteConfigService>().GetRemoteConfig().FarmHealthDropIndex;
    // An index outside the list takes the nearest end: with three sets, 7 gives the last and -1
    // the first. The list must not be empty.
    return HealthAndDropConfigs[std::clamp<int>(index, 0, std::ssize(HealthAndDropConfigs) - 1)];
}

void Check(const FarmItemConfig& config, Problems& problems) {
    if (config.Rewards.empty()) problems.Add("Rewards", "a node needs a reward");
    if (config.HealthAndDropConfigs.empty()) problems.Add("HealthAndDropConfigs", "a node needs one at least");
    for (const auto& balance : config.HealthAndDropConfigs)
        if (balance.MaxHealth <= 0) problems.Add("HealthAndDropConfigs", "MaxHealth must be above 0");
}

void Check(const FarmSpawnPoint& point, Problems& problems) {
    if (point.Id().empty()) problems.Add("id", "saved games and quests know a node by its id");
}

} // namespace Vantor
