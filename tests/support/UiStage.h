#pragma once

#include "cameras/rig/CameraSceneSetup.h"
#include "core/services/CoroutineHost.h"
#include "core/utility/Layers.h"
#include "platform/data/Content.h"
#include "platform/device/Window.h"
#include "platform/scene/Frame.h"
#include "platform/time/Clock.h"
#include "playtest/Kinds.h"
#include "ui/root/UISystem.h"
#include "world/rendering/MainCameraService.h"

#include <gmock/gmock.h>

namespace Vantor {

// The game's own UI over an empty street, without the rest of the level.
class UiStage : public testing::Test {
protected:
    void SetUp() override {
        static const bool isSetUp = (AddAllKinds(), true);
        (void)isSetUp;
        SetUpLayers();
        Window::Use(NoWindow(1920, 1080));
        ExpectNone(Content::Load("content"));
        LogWritten().Subscribe(_listener, [this](const LogLine& line) {
            if (line.Kind == LogKind::Error) Errors.push_back(line.Text);
        });
    }

    void TearDown() override { Services::Clear(); }

    static void ExpectNone(const Problems& problems) {
        for (const std::string& text : problems.Texts()) ADD_FAILURE() << text;
    }

    // Ten metres above the ground, looking down at (0, 0, 0). The world is flat.
    void WakeUi(std::string_view root = "ui_system") {
        ExpectNone(Content::Read("templates/rig.txt", R"({name: test_rig, CameraSceneSetup: {}, children: [
            {name: cameraFollowerTransform, children: [
                {name: cameraIntroMoveRoot, children: [{name: shakeRoot, children: [{name: mainCamera, Camera: {}}]}]}]},
            {name: normalCameraBase}, {name: minimapCamera, Camera: {}}, {name: mapCamera, Camera: {}},
            {name: screen, Canvas: {Order: -1}, children: [{name: mainCameraRenderImage, CameraImage: {}}]}]})"));
        Object& rig = Clone(Content::Get<Object>("test_rig"));
        Services::Register<CameraSceneSetup>(rig.Get<CameraSceneSetup>(), ServiceLifetime::Gameplay);
        Services::Register<MainCameraService>(Make<MainCameraService>(), ServiceLifetime::Gameplay);
        Object::Create("host").Add<CoroutineHost>().Register(ServiceLifetime::Gameplay);
        Clone(Content::Get<Object>(root)).Get<UISystem>().Register(ServiceLifetime::Gameplay);
        Services::Awake(ServiceLifetime::Gameplay);
        rig.Get<CameraSceneSetup>().PreviewMainCameraAnchor({{0, 10, -10}, FromEuler({45, 0, 0})});
    }

    // A template, on a canvas that covers the screen.
    static Object& Show(std::string_view text, std::string_view name) {
        ExpectNone(Content::Read("templates/shown.txt", text));
        Object& canvas = Object::Create("canvas");
        canvas.Add<Canvas>();
        canvas.Add<PointerRaycaster>();
        return Clone(Content::Get<Object>(name), &canvas);
    }

    static void Run(float seconds) {
        for (double end = Clock::RealTime() + seconds - 1e-4; Clock::RealTime() < end;) App::RunFrame();
    }

    std::vector<std::string> Errors; // that were logged

private:
    Owner _listener;
};

} // namespace Vantor
