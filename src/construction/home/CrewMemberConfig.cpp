/*
 * Answers lookups over two configured lists, the members and the ranks that unlock them. The
 * methods keep no state and return copies, so callers can't alter the config through a result.
 */
#include "construction/home/CrewMemberConfig.h"

#include <algorithm>

namespace Vantor {

std::vector<std::string> CrewMemberConfig::GetUnlockedMembersIds(std::string_view homeId, int currentRespectLevel) const {
    std::vector<std::string> ids;
    // Current respect counts from 0 and the unlock rank from 1, so a current level of 2 opens rank
    // 3.
    for (const MemberUnlockData& unlock : UnlockMembersData)
        if (unlock.HomeId == homeId && currentRespectLevel + 1 >= unlock.RespectLevelToUnlock) ids.push_back(unlock.Id);
    return ids;
}

MemberData CrewMemberConfig::GetMemberData(std::string_view memberId) const {
    auto member = std::ranges::find(MemberConfigs, memberId, &MemberData::Id);
    return member == MemberConfigs.end() ? MemberData() : *member;
}

OrderedMap<std::string, int> CrewMemberConfig::GetAllUnlockData() const {
    std::vector<MemberUnlockData> unlocks = UnlockMembersData;
    // Sorts a copy, and stably, so members of equal rank stay in their configured order.
    std::ranges::stable_sort(unlocks, {}, &MemberUnlockData::RespectLevelToUnlock);
    OrderedMap<std::string, int> ranks;
    for (const MemberUnlockData& unlock : unlocks) ranks.Add(unlock.Id, unlock.RespectLevelToUnlock);
    return ranks;
}

} // namespace Vantor
