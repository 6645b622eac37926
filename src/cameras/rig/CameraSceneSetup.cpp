#include "cameras/rig/CameraSceneSetup.h"

namespace Vantor {

void CameraSceneSetup::SetMainCameraRenderTexture(std::shared_ptr<RenderImage> image) {
    _mainCameraRenderImage->SetImage(std::move(image));
    _mainCameraRenderImage->SetActive(true);
}

void CameraSceneSetup::SetMainCameraEnabled(bool isEnabled) {
    _mainCamera->SetEnabled(isEnabled);
    _mainCameraRenderImage->SetEnabled(isEnabled);
}

void CameraSceneSetup::Describe(Describer<CameraSceneSetup>& type) {
    type.Fields<&CameraSceneSetup::_mainCamera, &CameraSceneSetup::_shakeRoot, &CameraSceneSetup::_minimapCamera,
        &CameraSceneSetup::_mapCamera, &CameraSceneSetup::_cameraFollowerTransform, &CameraSceneSetup::_cameraIntroMoveRoot,
        &CameraSceneSetup::_normalCameraBase, &CameraSceneSetup::_mainCameraRenderImage>();
}

} // namespace Vantor
