#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "core/utility/GameplayCameraWrapper.h"
#include "world/streaming/CameraFrustumQueries.h"

namespace Vantor {

class CameraSceneSetup;

// Provides the gameplay camera, and sets the size of the image that it renders into.
class MainCameraService final : public Owner, public IService, public IAwake, public IDestroy {
public:
    GameplayCameraWrapper& GameplayCamera() { return *_gameplayCameraWrapper; }

    Object& CameraTransform() const { return _gameplayCameraWrapper->CameraTransform(); }

    float GetRenderScale() const { return _gameplayCameraWrapper->RenderScale; }

    void SetRenderScale(float scale); // image size divided by screen size

    CameraFrustumQueries FrustumQueries() const { return CameraFrustumQueries(CameraTransform().Get<Camera>()); } // not used in this city

    static Vector2 CalculateRenderTextureSize(float scale); // whole pixels

    void OnAwake() override;
    void Destroy() override;

private:
    Uses<CameraSceneSetup> _cameraSceneSetup;
    std::optional<GameplayCameraWrapper> _gameplayCameraWrapper;
    std::shared_ptr<RenderImage> _renderTexture;
};

} // namespace Vantor
