#pragma once

#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

using namespace Platform;

// Lets the events of a scene change the fog. Not used in this city.
class FogEnabler final : public Component {
public:
    void EnableFog();
    void DisableFog();
    void SetStartFog(float distance);
    void SetStartEnd(float distance);
    void ResetFogValues();
    void CanUpdateFog(bool canUpdate); // whether the time of day sets the fog's color

    static void Describe(Describer<FogEnabler>& type) {
        type.Fields<&FogEnabler::_startFogDistance, &FogEnabler::_endFogDistance>();
        type.Methods<&FogEnabler::EnableFog, &FogEnabler::DisableFog, &FogEnabler::SetStartFog, &FogEnabler::SetStartEnd,
            &FogEnabler::ResetFogValues, &FogEnabler::CanUpdateFog>();
    }

private:
    float _startFogDistance = 0, _endFogDistance = 0;
};

} // namespace Vantor
