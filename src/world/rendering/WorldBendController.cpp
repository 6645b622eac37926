/*
 * Switches on the shaders' bending keyword and passes them the amount and power once, when the
 * component starts.
 */
#include "world/rendering/WorldBendController.h"

#include "world/rendering/ShaderProperties.h"

namespace Vantor {

void WorldBendController::OnStarted() {
    ShaderGlobals::SetKeyword(ShaderProperties::BendingFeature, true);
    ShaderGlobals::Values().Set(ShaderProperties::BendAmountId, _bendAmount);
    ShaderGlobals::Values().Set(ShaderProperties::BendPowerId, _bendPower);
}

} // namespace Vantor
