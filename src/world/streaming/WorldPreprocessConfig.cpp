/*
 * Reports a world layout without packs, and packs whose box could contain no place on the ground
 * plane.
 */
#include "world/streaming/WorldPreprocessConfig.h"

namespace Vantor {

void Check(const WorldPreprocessConfig& config, Problems& problems) {
    if (config.LevelsPacks.empty()) problems.Add("LevelsPacks", "is empty: no level could begin");
    for (const LevelsPack& pack : config.LevelsPacks) {
        // Negated so that NaN fails too; height is not compared.
        if (!(pack.PositionMin.x < pack.PositionMax.x && pack.PositionMin.z < pack.PositionMax.z))
            problems.Add("LevelsPacks", "has a box without inside");
    }
}

} // namespace Vantor
