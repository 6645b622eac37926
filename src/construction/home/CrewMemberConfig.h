#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"

#include <string>
#include <vector>

namespace Vantor {

enum class CrewMemberType { Default, ResourceGenerator, AddonCrafter };

struct MemberData {
    std::string Id, Name, Description;
    bool IsUnlockedByDefault = false;
    CrewMemberType Type = CrewMemberType::Default;
};

// The characters who join the player's homes as the respect rank rises. Nothing in play reads it.
struct CrewMemberConfig {
    struct MemberUnlockData {
        std::string HomeId, Id;
        int RespectLevelToUnlock = 0; // counted from 1
    };

    std::vector<MemberData> MemberConfigs;
    std::vector<MemberUnlockData> UnlockMembersData;

    std::vector<std::string> GetUnlockedMembersIds(std::string_view homeId, int currentRespectLevel) const; // counted from 0
    MemberData GetMemberData(std::string_view memberId) const; // an empty record for an unknown id
    OrderedMap<std::string, int> GetAllUnlockData() const; // by rising rank; throws if a member is listed twice
};

} // namespace Vantor
