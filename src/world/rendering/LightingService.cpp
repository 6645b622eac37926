/*
 * Finds the level's main light once, then derives two things from its rotation on every late
 * update: the sun direction that shaders read, and the place of the lens flares. A change of the
 * light's rotation therefore reaches both at the next late update.
 */
#include "world/rendering/LightingService.h"

#include "platform/scene/Scenes.h"
#include "world/rendering/ShaderProperties.h"

#include <algorithm>

namespace Vantor {

void LightingService::OnAwake() {
    _defaultLight = Light::Sun();
    if (!_defaultLight) throw InvalidOperation("The level has no Light on the layer Default");
    // The list is filled only here, so a marker that is inactive now is neither moved nor changed
    // later.
    Scenes::FindAll(_flareMarkers, Inactive::Skip);
    OnLateUpdate();
}

void LightingService::OnLateUpdate() {
    Vector3 forward = _defaultLight->GetObject().Forward();
    ShaderGlobals::Values().Set(ShaderProperties::SunDirection, CalculateSunDirection(forward));
    // Going back against the light's forward leads towards the sun; the far plane's distance keeps
    // the flare as far out as the camera draws.
    Vector3 place = _mainCameraService->CameraTransform().Position() - forward * _mainCameraService->GameplayCamera().FarClipPlane();
    for (const Ref<SunLensFlareMarker>& marker : _flareMarkers) marker->GetObject().SetPosition(place);
}

void LightingService::SetSunLensFlare(float intensity, float scale) {
    for (const Ref<SunLensFlareMarker>& marker : _flareMarkers) {
        auto* flare = marker->GetObject().Find<LensFlare>();
        if (!flare) continue;
        flare->Intensity = intensity;
        flare->Scale = scale;
    }
}

Vector3 LightingService::CalculateSunDirection(Vector3 lightForward) {
    Vector3 down = -WorldUp, axis = Cross(down, lightForward);
    // The angle is measured from straight down: a light 40 degrees from it is turned out to 90,
    // which is level, while one at 120 stays as it is.
    return axis == Vector3() ? down : AngleAxis(std::clamp(Angle(lightForward, down), 90.0f, 180.0f), axis) * down;
}

} // namespace Vantor
