/*
 * Writes two lock colors into the global shader values, where one value serves every shader that
 * reads it. The stored colors are applied on awake, and a later call replaces the global value
 * without changing the stored field.
 */
#pragma once

#include "core/services/Hooks.h"
#include "core/services/ServicesInitter.h"
#include "world/rendering/ShaderProperties.h"

namespace Vantor {

// Sets the colors in which shaders draw locked districts and battle areas.
class LockRenderingService final : public SceneServiceOf<LockRenderingService>, public IAwake {
public:
    void ApplyDistrictLockedColor(Color color) { ShaderGlobals::Values().Set(ShaderProperties::LockedColorDistrictId, color); }

    void ApplyBattleAreaLockedColor(Color color) { ShaderGlobals::Values().Set(ShaderProperties::LockedColorBattleAreaId, color); }

    void OnAwake() override {
        ApplyDistrictLockedColor(_districtLockedColor);
        ApplyBattleAreaLockedColor(_battleAreaLockedColor);
    }

    static void Describe(Describer<LockRenderingService>& type) {
        type.Fields<&LockRenderingService::_districtLockedColor, &LockRenderingService::_battleAreaLockedColor>();
    }

private:
    // Channels run from 0 to 1, so values out of 255 are divided: 75 becomes about 0.29.
    Color _districtLockedColor{75 / 255.0f, 59 / 255.0f, 132 / 255.0f, 1};
    Color _battleAreaLockedColor{1, 46 / 255.0f, 0, 1};
};

} // namespace Vantor
