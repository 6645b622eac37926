/*
 * Puts the main camera's picture into the image that shows it, and switches camera and image on or
 * off together.
 */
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

} // namespace Vantor
