/*
 * Writes the global fog settings and can put both distances back to the stored ones.
 */
#include "core/utility/FogEnabler.h"

#include "core/services/ServiceMakers.h"
#include "platform/view/Environment.h"

namespace Vantor {

void FogEnabler::EnableFog() { Environment::FogOn = true; }

void FogEnabler::DisableFog() { Environment::FogOn = false; }

void FogEnabler::SetStartFog(float distance) { Environment::FogStart = distance; }

// Sets the distance where the fog ends; the start stays as it is.
void FogEnabler::SetStartEnd(float distance) { Environment::FogEnd = distance; }

void FogEnabler::ResetFogValues() {
    SetStartFog(_startFogDistance);
    SetStartEnd(_endFogDistance);
}

void FogEnabler::CanUpdateFog(bool) { NotYet("DayNightCycle"); }

} // namespace Vantor
