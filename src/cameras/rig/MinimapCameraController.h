#pragma once

#include "core/Core.h"
#include "platform/look/Camera.h"
#include "platform/scene/Object.h"

namespace Vantor {

struct MinimapCameraConfig;

// Keeps the minimap's camera above the player, turned like the gameplay camera. The camera is on only while the minimap is visible.
class MinimapCameraController final : public Owner {
public:
    MinimapCameraController(const MinimapCameraConfig& config, Camera& camera, Object& normalCameraBase);

    void Update(); // follows the player
    void RefreshActive();

    void SetActive(bool isActive) { _isActive = isActive; }

    Vector2 FromPositionToViewPort(Vector3 position) const; // not used in this city

private:
    const MinimapCameraConfig& _config;
    Ref<Camera> _camera;
    Ref<Object> _normalCameraBase;
    bool _isActive = true;
};

} // namespace Vantor
