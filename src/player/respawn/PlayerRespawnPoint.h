#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

// A place where the player may stand up. The game knows all of them, also those in parts that sleep.
class PlayerRespawnPoint final : public Component {
public:
    LevelPreprocessConfig::PlayerRespawnPointSpecification CreateSpecification() const { return {_id, _isDefault, GetObject().GetPose()}; }

    static void Describe(Describer<PlayerRespawnPoint>& type) { type.Fields<&PlayerRespawnPoint::_id, &PlayerRespawnPoint::_isDefault>(); }

private:
    std::string _id; // may be empty
    bool _isDefault = false; // one a level: where a new game begins
};

} // namespace Vantor
