/*
 * Holds the settings of quest steps about bandit groups and battle areas, as plain records without
 * logic that refer to groups, areas and chests by string ids.
 */
#pragma once

#include "core/Core.h"
#include "core/persistence/GangType.h"
#include "core/persistence/InventoryState.h"
#include "platform/math/Math.h"

#include <string>
#include <vector>

namespace Vantor {

struct KillBanditGroupConfig {
    std::vector<std::string> GroupIds; // all of one activity
    std::string Title;
    std::string CameraAnchorId; // empty: the camera stays with the player
    // These flags start off, so a record names only the help it wants.
    bool ShouldShowTutorial = false;
    bool AreBanditsPointed = false;
    bool IsNavigationEnabled = false;
};

struct KillBanditGroupWithWeaponDropConfig {
    std::string GroupId;
};

struct AppearBanditGroupConfig {
    std::string GroupId;
    Vector3 HidingPosition; // the bandits spawn here and walk to their points
    bool Instant = false; // the quest goes on while they arrive
};

struct RequestBanditKillWeaponRewardConfig {
    // The member shares its type's name, so the type is qualified; a bare GangType would change
    // its meaning inside the struct.
    Vantor::GangType GangType = Vantor::GangType::None;
    int BanditKillCount = 0;
    Vantor::WeaponSpecification WeaponSpecification;
};

struct CompleteBattleAreaActivityConfig {
    std::string Id, Title;
    int LayoutIndex = 0;
    int BanditLevel = 0;
};

struct CompleteBattleAreaActivityLocalQuestConfig {
    std::string Id;
    int LayoutIndex = 0;
    int BanditLevel = 0;
    std::string ChestId; // empty: no chest
};

// Unlike CompleteBattleAreaActivityConfig, this has no bandit level but can point out the bandits
// and guide the player.
struct KillBattleAreaActivityBanditsConfig {
    std::string Id, Title;
    int LayoutIndex = 0;
    bool ShouldShowTutorial = false;
    bool AreBanditsPointed = false;
    bool IsNavigationEnabled = false;
};

struct StartBattleAreaActivityConfig {
    std::string Id;
    int LayoutIndex = 0;
    bool HasQuestLineLoopBasedBanditLevel = false;
    int BanditLevel = 0;
};

struct StopBattleAreaActivityConfig {
    std::string Id;
};

struct BattleAreaActivityBlockerConfig {
    std::string Id;
    // A record that gives only the Id means false.
    bool Enable = false;
};

struct WaitForBattleAreaCompletionConfig {
    std::string Id, Title;
};

struct WaitHealthForBattleAreaCompletionConfig {
    std::string Id, TargetGroupId;
    // Half health is 0.5, not 50.
    float MinHealthPercent = 0; // 0 to 1
    std::string Title;
    bool NeedShowBlackScreenInEnd = false;
};

struct RobberyMissionBattleAreaCompleteConfig {
    // Spelled with a capital D, so a case-sensitive search for BattleAreaId misses it.
    std::string BattleAreaID, Title;
};

} // namespace Vantor
