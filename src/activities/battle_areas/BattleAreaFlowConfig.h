#pragma once

#include "core/Core.h"
#include "core/utility/Reward.h"
#include "platform/content/Content.h"

#include <string>
#include <vector>

namespace Vantor {

struct IOneTimeSegmentConfig; // the base name of the one-time segments' configs in content

// A battle area that is cleared once.
struct OneTimeBattleAreaConfig {
    std::string Id; // of the activity
    int LayoutIndex = 0;
    int BanditLevel = 0;
    bool ShouldShowTutorial = false;
    bool AreBanditsPointed = false;
    bool IsNavigationEnabled = false;
    std::string ChestId; // empty: no chest
};

// Walls that are sprayed once.
struct OneTimeSprayGraffitiConfig {
    std::vector<std::string> TargetIds; // all must be sprayed
};

// A reward that is picked up once.
struct OneTimeLootCollectableConfig {
    Vector3 SpawnPosition;
    Vantor::Reward Reward;
    float SuckDistance = 0; // metres
    bool OnlyCollectWithNavigation = false; // not before a quest leads the player to it
    bool IsRealLoot = false; // else the item flies in and grants nothing
};

struct OneTimeSegment {
    std::string Id; // saved when it is completed
    OneOf<IOneTimeSegmentConfig> SegmentConfig;
};

// A battle area that its gang takes again and again.
struct RepeatedBattleAreaConfig {
    std::string Id; // of the activity, and of its saved timers
    std::string AfterCompletedId; // the one-time segment that unlocks it
    std::vector<int> LayoutIndex; // one is drawn for each fight
    int BanditLevel = 0;
    double FirstCooldownInSeconds = 0; // from the unlocking to the first fight
    double NextCooldownInSeconds = 0; // after each fight
    std::string ChestId; // empty: no chest
};

struct FlowToCityIndex {
    int CityIndex = 0;
    std::vector<OneTimeSegment> OneTimeSegments;
    std::vector<RepeatedBattleAreaConfig> RepeatedBattleAreas;
};

// The one-time segments and repeated fights of each city, which run beside the quest line.
struct BattleAreaFlowConfig {
    std::vector<FlowToCityIndex> FlowToCityIndices;
};

} // namespace Vantor
