#include "devtools/show/ShowLight.h"

#include "platform/data/Content.h"
#include "platform/view/Environment.h"
#include "platform/view/Renderers.h"

namespace Vantor {

static const PropertyId Interior = PropertyOf("_Interior");

void ShowLight::OnEnabled() {
    ShaderGlobals::SetKeyword("_WORLDBEND", true);
    ShaderGlobals::Values().Set(PropertyOf("_BendAmount"), 0.003f);
    ShaderGlobals::Values().Set(PropertyOf("_BendPower"), 1.85f);
}

void ShowLight::OnStarted() { Change(_look); }

void ShowLight::OnDisabled() {
    ShaderGlobals::SetKeyword("_WORLDBEND", false);
    ShaderGlobals::Values().Set(Interior, 0.0f);
}

void ShowLight::Change(std::string name) {
    const auto& look = Content::Get<LightLook>(name);
    _look = name;
    if (Light* sun = Light::Sun()) {
        sun->Tint = look.Sun;
        sun->Intensity = look.Intensity;
        sun->GetObject().SetRotation(FromEuler(look.Turn));
    }

    Environment::AmbientSky = look.Sky;
    Environment::AmbientEquator = look.Equator;
    Environment::AmbientGround = look.Ground;
    Environment::FogColor = look.Horizon;
    Environment::FogStart = 38;
    Environment::FogEnd = 150;
    Environment::Sky = std::make_shared<Material>();
    Environment::Sky->Set(PropertyOf("_TintColor"), look.Top);
    Environment::Sky->Set(PropertyOf("_SunColor"), look.Sun);
    Environment::Sky->Set(PropertyOf("_SunSize"), 2.0f);
    Environment::Sky->Set(PropertyOf("_SunBrightness"), 1.0f);
    Environment::Sky->Set(PropertyOf("_CubemapTransition"), look.HasStars ? 1.0f : 0.0f);
    ShaderGlobals::Values().Set(Interior, look.Lamps);
}

} // namespace Vantor
