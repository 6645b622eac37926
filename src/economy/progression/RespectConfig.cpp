/*
 * Converts between a respect total and a rank by adding up the amounts of the ranks.
 */
#include "economy/progression/RespectConfig.h"

#include <algorithm>
#include <numeric>

namespace Vantor {

int RespectConfig::GetRespect(int rank) const {
    int ranks = static_cast<int>(AmountsPerRank.size());
    // With amounts 10, 20 and 30, rank 1 gives 30, rank -1 gives 0, and a rank past the end gives
    // 60.
    return std::accumulate(AmountsPerRank.begin(), AmountsPerRank.begin() + (std::clamp(rank, -1, ranks - 1) + 1), 0);
}

int RespectConfig::GetRank(int respect) const {
    int rank = 0;
    while (rank < std::ssize(AmountsPerRank) && respect >= GetRespect(rank)) ++rank;
    return rank;
}

float RespectConfig::GetNextRankPercentage(int respect) const {
    int rank = GetRank(respect), from = GetRespect(rank - 1), to = GetRespect(rank);
    // At the top both totals are equal, which would divide by zero. With the amounts 10 and 20, a
    // respect of 20 lies halfway between 10 and 30 and gives 0.5.
    return to == from ? 1 : static_cast<float>(respect - from) / static_cast<float>(to - from);
}

} // namespace Vantor
