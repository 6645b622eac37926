#pragma once

#include <vector>

namespace Vantor {

// Turns respect into ranks, which count from 0.
struct RespectConfig {
    std::vector<int> AmountsPerRank; // what it takes to pass each rank

    int GetRank(int respect) const; // at the top: the number of amounts
    int GetRespect(int rank) const; // the total at which that rank is passed
    float GetNextRankPercentage(int respect) const; // 0 to 1; 1 at the top
};

} // namespace Vantor
