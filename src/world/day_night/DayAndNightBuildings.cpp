/*
 * Drives one global shader value toward its day or night setting whenever the clock announces a
 * change, after setting it without a fade at the start.
 */
#include "world/day_night/DayAndNightBuildings.h"

#include "platform/tweens/Tween.h"
#include "world/day_night/DayNightCycle.h"
#include "world/rendering/ShaderProperties.h"

namespace Vantor {

static float ReadInterior() { return ShaderGlobals::Values().Float(ShaderProperties::InteriorId); }

static void WriteInterior(float value) { ShaderGlobals::Values().Set(ShaderProperties::InteriorId, value); }

void DayAndNightBuildings::Init(DayNightCycle& cycle) {
    WriteInterior(cycle.IsDaytimeNow() ? _dayValue : _nightValue);
    for (auto* change : {&cycle.DayStarted, &cycle.NightStarted}) {
        change->Subscribe(*this, [this, &cycle] {
            // A fade still running would keep writing the same global value, so it ends first; the
            // new one starts from wherever that left off.
            KillTweens(*this);
            To<float>(*this, ReadInterior, WriteInterior, cycle.IsDaytimeNow() ? _dayValue : _nightValue, _changeTime);
        });
    }
}

void DayAndNightBuildings::OnDestroyed() { WriteInterior(0); }

} // namespace Vantor
