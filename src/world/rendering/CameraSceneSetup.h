#pragma once

#include "core/services/Services.h"
#include "core/utility/GameplayCameraWrapper.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

// The objects of the camera rig. The main camera is nested in the follower, intro and shake roots, so each of them moves it.
class CameraSceneSetup final : public Component, public IService {
public:
    Object& CameraFollowerTransform() const { return *_cameraFollowerTransform; } // follows the player

    Object& CameraIntroMoveRoot() const { return *_cameraIntroMoveRoot; } // scripted flights

    Object& ShakeRoot() const { return *_shakeRoot; }

    Object& NormalCameraBase() const { return *_normalCameraBase; } // followed by the minimap camera

    Camera& MinimapCamera() const { return *_minimapCamera; }

    Camera& MapCamera() const { return *_mapCamera; }

    float RotationAngle() const { return ToEuler(_cameraFollowerTransform->Rotation()).y; } // "forward" for the player's stick

    void PreviewMainCameraAnchor(const Object& anchor) { PreviewMainCameraAnchor(anchor.GetPose()); }

    void PreviewMainCameraAnchor(const Pose& pose) { _cameraFollowerTransform->SetPose(pose); }

    void SetMainCameraRenderTexture(std::shared_ptr<RenderImage> image);

    void ClearMainCameraRenderTexture() { _mainCameraRenderImage->SetImage(nullptr); }

    void SetMainCameraEnabled(bool isEnabled);

    GameplayCameraWrapper CreateGameplayCameraWrapper() const { return GameplayCameraWrapper(*_mainCamera); }

    void OnPrepared() override;

    static void Describe(Describer<CameraSceneSetup>& type) {
        type.Fields<&CameraSceneSetup::_mainCamera, &CameraSceneSetup::_shakeRoot, &CameraSceneSetup::_minimapCamera,
            &CameraSceneSetup::_mapCamera, &CameraSceneSetup::_cameraFollowerTransform, &CameraSceneSetup::_cameraIntroMoveRoot,
            &CameraSceneSetup::_normalCameraBase, &CameraSceneSetup::_mainCameraRenderImage>();
    }

private:
    Ref<Camera> _mainCamera, _minimapCamera, _mapCamera;
    Ref<Object> _shakeRoot, _cameraFollowerTransform, _cameraIntroMoveRoot, _normalCameraBase;
    Ref<CameraImage> _mainCameraRenderImage; // covers the screen, below the UI
};

} // namespace Vantor
