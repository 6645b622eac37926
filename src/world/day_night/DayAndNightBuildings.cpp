#include "world/day_night/DayAndNightBuildings.h"

#include "platform/time/Tween.h"
#include "world/day_night/DayNightCycleProvider.h"
#include "world/rendering/ShaderProperties.h"

namespace Vantor {

static float ReadInterior() { return ShaderGlobals::Values().Float(ShaderProperties::InteriorId); }

static void WriteInterior(float value) { ShaderGlobals::Values().Set(ShaderProperties::InteriorId, value); }

void DayAndNightBuildings::OnStarted() {
    auto& provider = Services::Get<IDayNightCycleProvider>();
    WriteInterior(provider.IsDaytimeNow() ? _dayValue : _nightValue);
    provider.DayStarted.Subscribe(*this, [this] { AnimateBuildingMaterial(); });
    provider.NightStarted.Subscribe(*this, [this] { AnimateBuildingMaterial(); });
}

void DayAndNightBuildings::AnimateBuildingMaterial() {
    KillTweens(*this);
    To<float>(
        *this, ReadInterior, WriteInterior, Services::Get<IDayNightCycleProvider>().IsDaytimeNow() ? _dayValue : _nightValue, _changeTime);
}

void DayAndNightBuildings::OnDestroyed() { WriteInterior(0); }

} // namespace Vantor
