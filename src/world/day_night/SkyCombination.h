#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <string>

namespace Vantor::Platform {
class Material;
}

namespace Vantor {

// How the world looks at one time of the day: the sun, the light that comes from everywhere, the air and the sky.
struct SkyLook {
    Color LightColor{1, 1, 1, 1};
    float LightIntensity = 1, ShadowStrength = 1;
    Vector3 LightRotation; // degrees
    Color SkyColor, EquatorColor, GroundColor; // ambient light from above, the side, below
    Color FogColor; // the horizon, too
    Color SkyboxCubemapTintColor, SkyboxSunColor{1, 1, 1, 1};
    float SkyboxCubemapTransition = 0; // to the stars
    float SkyboxSunSize = 2, SkyboxSunBrightness = 1;
    float SunLensFlareIntensity = 0, SunLensFlareScale = 1;

    static SkyLook Mix(const SkyLook& from, const SkyLook& to, float t);
    void WriteSky(Material& skybox) const; // and the ambient light
};

// A look, and the hours in which it holds. The blend into it begins at LerpStartTime.
struct SkyCombination {
    std::string Id;
    float LerpStartTime = 0, LerpEndTime = 0, FullEndTime = 0; // an end before its start lies beyond midnight
    Curve LerpCurve{{{0, 0, 1, 1}, {1, 1, 1, 1}}}; // shapes the blend out of it
    SkyLook Look;
    float Lamps = 0; // how many are on where no clock runs, 0 to 1

    bool IsCurrent(float hour) const { return LerpStartTime <= hour && hour < FullEndTime; }

    float EvaluateLerpT(float hour, const SkyCombination& previous) const;
};

} // namespace Vantor
