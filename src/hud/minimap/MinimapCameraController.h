#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"
#include "platform/view/Camera.h"

namespace Vantor {

struct MinimapCameraConfig;

// Looks down on the streets around the player, the way the gameplay camera looks. It draws for the minimap alone, and only while that is
// seen.
class MinimapCameraController final : public Owner {
public:
    MinimapCameraController(const MinimapCameraConfig& config, Camera& camera, Object& normalCameraBase);

    void Update(); // follows the player
    void RefreshActive();

    void SetActive(bool isActive) { _isActive = isActive; }

    Vector2 FromPositionToViewPort(Vector3 position) const;

private:
    const MinimapCameraConfig& _config;
    Ref<Camera> _camera;
    Ref<Object> _normalCameraBase;
    bool _isActive = true;
};

} // namespace Vantor
