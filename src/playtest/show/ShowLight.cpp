/*
 * Copies one named sky look into state that the whole scene shares: the sun, the fog, the sky
 * material and shader values. Enabling turns the bending on, and starting applies the described
 * look through the same method that the script's "light" command calls later. Disabling resets
 * only the bending keyword and the interior value.
 */
#include "playtest/show/ShowLight.h"

#include "platform/content/Content.h"
#include "platform/view/Environment.h"
#include "platform/view/Renderers.h"
#include "world/day_night/SkyCombination.h"
#include "world/rendering/ShaderProperties.h"

namespace Vantor {

void ShowLight::OnEnabled() {
    ShaderGlobals::SetKeyword(ShaderProperties::BendingFeature, true);
    ShaderGlobals::Values().Set(ShaderProperties::BendAmountId, 0.003f);
    ShaderGlobals::Values().Set(ShaderProperties::BendPowerId, 1.85f);
}

void ShowLight::OnStarted() { Change(_look); }

void ShowLight::OnDisabled() {
    ShaderGlobals::SetKeyword(ShaderProperties::BendingFeature, false);
    ShaderGlobals::Values().Set(ShaderProperties::InteriorId, 0.0f);
}

void ShowLight::Change(std::string name) {
    const auto& sky = Content::Get<SkyCombination>(name);
    _look = name;
    if (Light* sun = Light::Sun()) {
        sun->Tint = sky.Look.LightColor;
        sun->Intensity = sky.Look.LightIntensity;
        sun->GetObject().SetRotation(FromEuler(sky.Look.LightRotation));
    }
    Environment::FogColor = sky.Look.FogColor;
    Environment::FogStart = 38;
    Environment::FogEnd = 150;
    // A new material for each look, so nothing that the last look wrote to the sky stays behind.
    Environment::Sky = std::make_shared<Material>();
    sky.Look.WriteSky(*Environment::Sky);
    ShaderGlobals::Values().Set(ShaderProperties::InteriorId, sky.Lamps);
}

} // namespace Vantor
