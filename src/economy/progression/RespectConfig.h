#pragma once

#include <vector>

namespace Vantor {

// Turns respect into ranks, which count from 0.
struct RespectConfig {
    std::vector<int> AmountsPerRank; // the respect needed to pass each rank

    int GetRank(int respect) const; // at most the size of AmountsPerRank
    int GetRespect(int rank) const; // the total at which that rank is passed
    float GetNextRankPercentage(int respect) const; // 0 to 1; 1 at the top
};

} // namespace Vantor
