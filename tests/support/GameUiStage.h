/*
 * Wakes the game's UI with a small camera rig in place of a level. `WakeUi` reads and clones the
 * rig, then registers its two camera services, both before the root wakes, so that the UI finds
 * them from its first moment. The camera is aimed last.
 */
#pragma once

#include "playtest/Kinds.h"
#include "support/UiStage.h"
#include "world/rendering/CameraSceneSetup.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

// The whole game's UI over an empty street, without the rest of the level.
class GameUiStage : public UiStage {
protected:
    void AddKindsAndContent() override {
        AddAllKinds();
        ExpectNone(Content::Load("content"));
    }

    void WakeUi(std::string_view root = "ui_system") {
        ExpectNone(Content::Read("templates/rig.txt", R"({name: test_rig, CameraSceneSetup: {}, children: [
            {name: cameraFollowerTransform, children: [
                {name: cameraIntroMoveRoot, children: [{name: shakeRoot, children: [{name: mainCamera, Camera: {}}]}]}]},
            {name: normalCameraBase}, {name: minimapCamera, Camera: {}}, {name: mapCamera, Camera: {}},
            {name: screen, Canvas: {Order: -1}, children: [{name: mainCameraRenderImage, CameraImage: {}}]}]})"));
        Object& rig = Clone(Content::Get<Object>("test_rig"));
        // The service is the rig's own component, so the rig must outlive its use.
        // `ServiceLifetime::Gameplay` is also what `Stage::Boot` looks for.
        Services::Register<CameraSceneSetup>(rig.Get<CameraSceneSetup>(), ServiceLifetime::Gameplay);
        Services::Register<MainCameraService>(Make<MainCameraService>(), ServiceLifetime::Gameplay);
        WakeRoot(root);
        rig.Get<CameraSceneSetup>().PreviewMainCameraAnchor(View);
    }
};

} // namespace Vantor
