#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "world/streaming/LevelPreprocessConfig.h"

#include <span>
#include <string>
#include <vector>

namespace Vantor {

// Where the player appears when play begins, after a death, and when a quest sends him somewhere. The quest line says which places count.
class PlayerRespawnPointsService final : public Owner, public IService, public IAwake {
public:
    void OnAwake() override;

    Pose GetRespawnPlacement() const; // at the beginning: near where he last was
    Pose GetRespawnPlacement(Vector3 currentPlayerPosition) const;
    Pose GetPointPlacementById(std::string_view configPointId) const;
    void SetAvailableSpawnPoints(std::span<const std::string> availableSpawnPointIds); // unknown ones are passed over
    void ForgetDungeon(); // he has appeared: the next start is an ordinary one

private:
    using Point = LevelPreprocessConfig::PlayerRespawnPointSpecification;
    const Point& FindNearest(Vector3 position) const;
    const Point& DefaultPoint() const;

    Uses<LevelPreprocessConfig> _level;
    std::vector<const Point*> _points; // that count now
};

} // namespace Vantor
