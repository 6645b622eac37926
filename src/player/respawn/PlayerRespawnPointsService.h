#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "world/streaming/LevelPreprocessConfig.h"

#include <span>
#include <string>
#include <vector>

namespace Vantor {

// Chooses where the player appears: at the start, after a death, and when a quest moves the player. The quest line decides which points are
// available.
class PlayerRespawnPointsService final : public Owner, public IService, public IAwake {
public:
    void OnAwake() override;

    Pose GetRespawnPlacement() const; // at the start of a level: near the last saved position
    Pose GetRespawnPlacement(Vector3 currentPlayerPosition) const;
    Pose GetPointPlacementById(std::string_view configPointId) const;
    void SetAvailableSpawnPoints(std::span<const std::string> availableSpawnPointIds); // unknown ids are skipped
    void ForgetDungeon(); // call it once the player has spawned

private:
    using Point = LevelPreprocessConfig::PlayerRespawnPointSpecification;
    const Point& FindNearest(Vector3 position) const;
    const Point& DefaultPoint() const;

    Uses<LevelPreprocessConfig> _level;
    std::vector<const Point*> _points; // the available ones
};

} // namespace Vantor
