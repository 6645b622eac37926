/*
 * Keeps the map's icon layers off the main camera and shows its picture through a full-screen
 * image.
 */
#include "world/rendering/CameraSceneSetup.h"

#include "core/utility/Layers.h"

namespace Vantor {

// The main camera must not draw the map's icons.
void CameraSceneSetup::OnPrepared() { _mainCamera->Layers &= ~MaskOf(Layer::Minimap, Layer::MinimapEdge); }

void CameraSceneSetup::SetMainCameraRenderTexture(std::shared_ptr<RenderImage> image) {
    _mainCameraRenderImage->SetImage(std::move(image));
    _mainCameraRenderImage->SetActive(true);
}

// The image is switched along with the camera, so it does not cover the screen while nothing
// renders into it.
void CameraSceneSetup::SetMainCameraEnabled(bool isEnabled) {
    _mainCamera->SetEnabled(isEnabled);
    _mainCameraRenderImage->SetEnabled(isEnabled);
}

} // namespace Vantor
