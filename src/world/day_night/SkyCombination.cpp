/*
 * Computes the lighting between two looks and writes its sky part to the ambient light and the
 * skybox material. EvaluateLerpT turns the hour into a share, which the caller passes to Mix.
 * Sunlight and fog are mixed here but left to the caller to apply.
 */
#include "world/day_night/SkyCombination.h"

#include "core/geometry/ColorExtensions.h"
#include "platform/view/Environment.h"
#include "world/rendering/ShaderProperties.h"

namespace Vantor {

SkyLook SkyLook::Mix(const SkyLook& from, const SkyLook& to, float t) {
    SkyLook mixed;
    // A field missing from these lists keeps its default value in the mixed look, so a new one has
    // to be added here.
    for (auto color : {&SkyLook::LightColor, &SkyLook::SkyColor, &SkyLook::EquatorColor, &SkyLook::GroundColor, &SkyLook::FogColor,
             &SkyLook::SkyboxCubemapTintColor, &SkyLook::SkyboxSunColor})
        mixed.*color = HueLerp(from.*color, to.*color, t);
    for (auto number : {&SkyLook::LightIntensity, &SkyLook::ShadowStrength, &SkyLook::SkyboxCubemapTransition, &SkyLook::SkyboxSunSize,
             &SkyLook::SkyboxSunBrightness, &SkyLook::SunLensFlareIntensity, &SkyLook::SunLensFlareScale})
        mixed.*number = Lerp(from.*number, to.*number, Clamp01(t));
    // Blended as rotations, since mixing the angles one by one would take 350 to 10 degrees the
    // long way round.
    mixed.LightRotation = ToEuler(Blend(FromEuler(from.LightRotation), FromEuler(to.LightRotation), Clamp01(t)));
    return mixed;
}

void SkyLook::WriteSky(Material& skybox) const {
    Environment::AmbientSky = SkyColor;
    Environment::AmbientEquator = EquatorColor;
    Environment::AmbientGround = GroundColor;
    skybox.Set(ShaderProperties::CubemapTransitionId, SkyboxCubemapTransition);
    skybox.Set(ShaderProperties::TintColorId, SkyboxCubemapTintColor);
    skybox.Set(ShaderProperties::SunSizeId, SkyboxSunSize);
    skybox.Set(ShaderProperties::SunBrightnessId, SkyboxSunBrightness);
    skybox.Set(ShaderProperties::SunColorId, SkyboxSunColor);
}

float SkyCombination::EvaluateLerpT(float hour, const SkyCombination& previous) const {
    if (LerpStartTime == LerpEndTime) return previous.LerpCurve.At(0);
    // A blend from 22 to 2 ends at 26; hour 1 then counts as 25 and gives (25 - 22) / 4 = 0.75
    // before the curve.
    float end = LerpEndTime < LerpStartTime ? LerpEndTime + 24 : LerpEndTime;
    if (hour < LerpStartTime) hour += 24; // the blend began before midnight
    return previous.LerpCurve.At(Clamp01((hour - LerpStartTime) / (end - LerpStartTime)));
}

} // namespace Vantor
