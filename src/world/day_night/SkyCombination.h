#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <string>

namespace Vantor::Platform {
class Material;
}

namespace Vantor {

// The lighting at one time of day: sun, ambient light, fog and sky.
struct SkyLook {
    Color LightColor{1, 1, 1, 1};
    float LightIntensity = 1, ShadowStrength = 1;
    Vector3 LightRotation; // degrees
    Color SkyColor, EquatorColor, GroundColor; // ambient light from above, the side, below
    Color FogColor; // also the color of the horizon
    Color SkyboxCubemapTintColor, SkyboxSunColor{1, 1, 1, 1};
    float SkyboxCubemapTransition = 0; // 0: day sky, 1: stars
    float SkyboxSunSize = 2, SkyboxSunBrightness = 1;
    float SunLensFlareIntensity = 0, SunLensFlareScale = 1;

    static SkyLook Mix(const SkyLook& from, const SkyLook& to, float t);
    void WriteSky(Material& skybox) const; // also sets the ambient light
};

// A look and the hours in which it applies. The blend into it begins at LerpStartTime.
struct SkyCombination {
    std::string Id;
    float LerpStartTime = 0, LerpEndTime = 0, FullEndTime = 0; // hours; an end before the start means the next day
    Curve LerpCurve{{{0, 0, 1, 1}, {1, 1, 1, 1}}}; // shapes the blend from this look to the next
    SkyLook Look;
    float Lamps = 0; // share of lamps lit in scenes without a clock, 0 to 1

    bool IsCurrent(float hour) const { return LerpStartTime <= hour && hour < FullEndTime; }

    float EvaluateLerpT(float hour, const SkyCombination& previous) const;
};

} // namespace Vantor
