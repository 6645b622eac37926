/*
 * Switches on the shaders' world bending and writes its amount and power each frame, the first
 * time already at the start.
 */
#include "cameras/rig/WorldBendController.h"

#include "platform/view/Material.h"

namespace Vantor {

void WorldBendController::OnStarted() {
    ShaderGlobals::SetKeyword("_WORLDBEND", true);
    OnFrame();
}

void WorldBendController::OnFrame() {
    static const PropertyId Amount = PropertyOf("_BendAmount"), Power = PropertyOf("_BendPower");
    ShaderGlobals::Values().Set(Amount, _bendAmount);
    ShaderGlobals::Values().Set(Power, _bendPower);
}

} // namespace Vantor
