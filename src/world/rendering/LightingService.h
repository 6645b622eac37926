#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/view/Renderers.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

// Marks an object with a lens flare. LightingService keeps it in the sun's direction as seen from the camera.
class SunLensFlareMarker final : public Component {
public:
    static void Describe(Describer<SunLensFlareMarker>&) {}
};

// Controls the level's main light, which is the sun or the moon.
class LightingService final : public Owner, public IService, public IAwake, public ILateUpdate {
public:
    using ComesAfter = ServiceList<MainCameraService>; // OnAwake places the sun's flare before its camera

    void OnAwake() override;
    void OnLateUpdate() override;

    void SetLightColor(Color color) { _defaultLight->Tint = color; }

    void SetLightShadowStrength(float strength) { _defaultLight->ShadowStrength = strength; }

    void SetLightIntensity(float intensity) { _defaultLight->Intensity = intensity; }

    void SetLightRotation(Quaternion rotation) { _defaultLight->GetObject().SetRotation(rotation); }

    void SetSunLensFlare(float intensity, float scale);

    static Vector3 CalculateSunDirection(Vector3 lightForward); // the light's direction, clamped so that it never points downward

private:
    Ref<Light> _defaultLight;
    std::vector<Ref<SunLensFlareMarker>> _flareMarkers;
    Uses<MainCameraService> _mainCameraService;
};

} // namespace Vantor
