/*
 * Writes fog settings straight into the global Environment, so they hold for the whole view until
 * something else sets them.
 */
#include "world/day_night/FogEnabler.h"

#include "platform/view/Environment.h"
#include "world/day_night/DayNightCycle.h"

namespace Vantor {

void FogEnabler::EnableFog() { Environment::FogOn = true; }

void FogEnabler::DisableFog() { Environment::FogOn = false; }

void FogEnabler::SetStartFog(float distance) { Environment::FogStart = distance; }

void FogEnabler::SetStartEnd(float distance) { Environment::FogEnd = distance; }

// Restores the two distances only; the fog's color and whether it is on stay unchanged.
void FogEnabler::ResetFogValues() {
    SetStartFog(_startFogDistance);
    SetStartEnd(_endFogDistance);
}

void FogEnabler::CanUpdateFog(bool canUpdate) { Services::Get<DayNightCycle>().CanFogUpdate = canUpdate; }

} // namespace Vantor
