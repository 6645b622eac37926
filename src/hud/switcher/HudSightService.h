#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"

namespace Vantor {

// Makes the HUD's elements see-through where they cover what the player must see: in a fight the feet and chest of everybody in it and the
// ground that will be hit, in peace the goal.
class HudSightService final : public Owner, public IService, public IUpdate {
public:
    void OnUpdate() override;
};

} // namespace Vantor
