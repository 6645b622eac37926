#include "world/streaming/WorldPreprocessConfig.h"

namespace Vantor {

const LevelPreprocessConfig& WorldPreprocessConfig::GetLevelPreprocessConfig(int levelIndex) const {
    for (const LevelPreprocessConfig* level : Content::All<LevelPreprocessConfig>())
        if (level->LevelIndex == levelIndex) return *level;
    throw OutOfRange("levelIndex: no level " + std::to_string(levelIndex));
}

std::optional<Rect> WorldPreprocessConfig::TryGetLevelPartXzRect(int levelIndex, int partIndex) const {
    const auto* part = FindBy(GetLevelPreprocessConfig(levelIndex).PartBindings, partIndex, &LevelPreprocessConfig::PartBinding::PartIndex);
    return part ? std::optional(part->XzRect) : std::nullopt;
}

void Check(const WorldPreprocessConfig& config, Problems& problems) {
    if (config.LevelsPacks.empty()) problems.Add("LevelsPacks", "is empty: no level could begin");
    for (const LevelsPack& pack : config.LevelsPacks) {
        if (!(pack.PositionMin.x < pack.PositionMax.x && pack.PositionMin.z < pack.PositionMax.z))
            problems.Add("LevelsPacks", "has a box without inside");
    }
}

} // namespace Vantor
