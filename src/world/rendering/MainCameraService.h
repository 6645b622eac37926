#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "core/utility/GameplayCameraWrapper.h"
#include "world/streaming/CameraFrustumQueries.h"

namespace Vantor {

class CameraSceneSetup;

// Gives everybody the gameplay camera, and decides how large the image is that it draws into.
class MainCameraService final : public Owner, public IService, public IAwake, public IDestroy {
public:
    GameplayCameraWrapper& GameplayCamera() { return *_gameplayCameraWrapper; }

    Object& CameraTransform() const { return _gameplayCameraWrapper->CameraTransform(); }

    float GetRenderScale() const { return _gameplayCameraWrapper->RenderScale; }

    void SetRenderScale(float scale); // image to screen

    CameraFrustumQueries FrustumQueries() const { return CameraFrustumQueries(CameraTransform().Get<Camera>()); }

    static Vector2 CalculateRenderTextureSize(float scale); // whole pixels

    void OnAwake() override;
    void Destroy() override;

private:
    Uses<CameraSceneSetup> _cameraSceneSetup;
    std::optional<GameplayCameraWrapper> _gameplayCameraWrapper;
    std::shared_ptr<RenderImage> _renderTexture;
};

} // namespace Vantor
