/*
 * Creates the image that the gameplay camera draws into and hands the same image to the camera
 * rig, which shows it on the screen. Awake has to run first, because the camera wrapper is empty
 * until then.
 */
#include "world/rendering/MainCameraService.h"

#include "platform/device/Window.h"
#include "platform/scene/Scenes.h"
#include "ui/root/UISystem.h"
#include "world/rendering/CameraSceneSetup.h"
#include "world/rendering/WorldBendController.h"

#include <cmath>

namespace Vantor {

void MainCameraService::OnAwake() {
    _gameplayCameraWrapper = _cameraSceneSetup->CreateGameplayCameraWrapper();
    SetRenderScale(1);
    // Applying the unchanged scale again is enough, since the size is worked out from the window's
    // current pixels.
    Window::Resized.Subscribe(*this, [this] { SetRenderScale(GetRenderScale()); });

    std::vector<WorldBendController*> benders;
    Scenes::FindAll(benders, Inactive::Skip);
    const WorldBendController* bend = benders.empty() ? nullptr : benders.front();
    // Without a bender the UI gets amount 0, which means no bend.
    UISystem::Instance().SetWorldView(*_gameplayCameraWrapper, bend ? bend->BendPower() : 1, bend ? bend->BendAmount() : 0);
}

void MainCameraService::SetRenderScale(float scale) {
    Vector2 size = CalculateRenderTextureSize(scale);
    // An equal size keeps the current image and saves an allocation.
    if (_renderTexture && size == Vector2(float(_renderTexture->Width()), float(_renderTexture->Height()))) return;
    _renderTexture = std::make_shared<RenderImage>(int(size.x), int(size.y));
    _cameraSceneSetup->SetMainCameraRenderTexture(_renderTexture);
    _gameplayCameraWrapper->RenderScale = scale;
    _gameplayCameraWrapper->SetTargetTexture(_renderTexture);
}

Vector2 MainCameraService::CalculateRenderTextureSize(float scale) {
    Vector2 screen = Window::Current().PixelSize();
    // At scale 0.75 a 1920 by 1080 screen gives 1440 by 810.
    return {std::trunc(screen.x * scale), std::trunc(screen.y * scale)};
}

void MainCameraService::Destroy() {
    _cameraSceneSetup->ClearMainCameraRenderTexture();
    _gameplayCameraWrapper->ClearTargetTexture();
    _renderTexture = nullptr;
}

} // namespace Vantor
