#pragma once

#include "world/rendering/CameraSceneSetup.h"

#include <memory>

namespace Vantor {

// Converts world points to map points: those of the map camera's viewport. That camera only computes; it never draws.
class MapCameraController {
public:
    // A square target keeps the viewport square on every screen, so that headings are not distorted.
    MapCameraController() { _cameraSceneSetup->MapCamera().SetTarget(std::make_shared<RenderImage>(1, 1)); }

    Vector2 WorldToViewportPoint(Vector3 worldPoint) const {
        Vector3 point = _cameraSceneSetup->MapCamera().WorldToViewport(worldPoint);
        return {point.x, point.y};
    }

private:
    Uses<CameraSceneSetup> _cameraSceneSetup;
};

} // namespace Vantor
