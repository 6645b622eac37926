#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/time/Clock.h"
#include "world/rendering/ShaderProperties.h"

namespace Vantor {

// Passes the unscaled time to shaders, so that UI effects keep moving while the game is paused.
class UnscaledTimeShaderPropertyUpdater final : public Owner, public IService, public IUpdate {
public:
    void OnUpdate() override { ShaderGlobals::Values().Set(ShaderProperties::UnscaledTimeId, static_cast<float>(Clock::UnscaledTime())); }
};

} // namespace Vantor
