#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

// A place where the player can respawn. It is known even while its part is inactive.
class PlayerRespawnPoint final : public Component {
public:
    LevelPreprocessConfig::PlayerRespawnPointSpecification CreateSpecification() const { return {_id, _isDefault, GetObject().GetPose()}; }

    static void Describe(Describer<PlayerRespawnPoint>& type) { type.Fields<&PlayerRespawnPoint::_id, &PlayerRespawnPoint::_isDefault>(); }

private:
    std::string _id; // may be empty
    bool _isDefault = false; // exactly one per level: where a new game begins
};

} // namespace Vantor
