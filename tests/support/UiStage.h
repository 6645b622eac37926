/*
 * Runs the UI with real content but no game boot, on a window that is not shown. SetUp prepares
 * layers, window and content before it begins to collect logged errors. A test then calls WakeUi,
 * or WakeRoot if it needs no camera, puts widgets on screen with Show and lets time pass with Run.
 * Errors is only filled here; a test that cares has to check it.
 */
#pragma once

#include "core/Kinds.h"
#include "core/services/CoroutineHost.h"
#include "core/utility/Layers.h"
#include "platform/content/Content.h"
#include "platform/device/Window.h"
#include "platform/frame/Frame.h"
#include "platform/physics/Kinds.h"
#include "platform/scene/Kinds.h"
#include "platform/time/Clock.h"
#include "platform/ui/Kinds.h"
#include "platform/view/Kinds.h"
#include "ui/Kinds.h"
#include "ui/root/UISystem.h"

#include <gmock/gmock.h>

namespace Vantor {

// The UI's root and its common widgets over an empty street, without the game.
class UiStage : public testing::Test {
protected:
    void SetUp() override {
        SetUpLayers();
        Window::Use(NoWindow(1920, 1080));
        AddKindsAndContent();
        LogWritten().Subscribe(_listener, [this](const LogLine& line) {
            if (line.Kind == LogKind::Error) Errors.push_back(line.Text);
        });
    }

    void TearDown() override { Services::Clear(); }

    virtual void AddKindsAndContent() {
        // A function-local static is initialised once per process, so the kinds are registered for
        // the first test and not again for later ones, while the content below is read for each
        // test.
        static const bool areAdded =
            (AddSceneKinds(), AddViewKinds(), AddWidgetKinds(), AddPhysicsKinds(), AddCoreKinds(), AddUiKinds(), true);
        (void)areAdded;
        Content::Load("content"); // what it says about the game's other folders is unknown here
        ExpectNone(Content::Read("ui/alone.txt", R"(
            UIElementsPack {Id: ui_alone, CanvasPrefab: canvas, ElementPacks: [[], [overhead_system], [], [], [], [], [], [], []]}
            {name: ui_system_alone, from: ui_system, UISystem: {pack: ui_alone}})"));
    }

    static void ExpectNone(const Problems& problems) {
        for (const std::string& text : problems.Texts()) ADD_FAILURE() << text;
    }

    // The camera stands ten metres above the ground, looking down at (0, 0, 0).
    void WakeUi(std::string_view root = "ui_system_alone", float bendPower = 1, float bendAmount = 0) {
        // The camera comes first because SetWorldView needs it, and the root must be awake before
        // Instance is used.
        _camera.emplace(Object::Create("camera", View).Add<Camera>());
        WakeRoot(root);
        UISystem::Instance().SetWorldView(*_camera, bendPower, bendAmount);
    }

    static void WakeRoot(std::string_view root) {
        // Both services are registered before Awake, which wakes the whole lifetime in one go.
        Object::Create("host").Add<CoroutineHost>().Register(ServiceLifetime::Gameplay);
        Clone(Content::Get<Object>(root)).Get<UISystem>().Register(ServiceLifetime::Gameplay);
        Services::Awake(ServiceLifetime::Gameplay);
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
        // The small margin absorbs rounding: without it, a sum of frame times just short of the
        // end would cost one frame more.
        for (double end = Clock::RealTime() + seconds - 1e-4; Clock::RealTime() < end;) App::RunFrame();
    }

    std::vector<std::string> Errors; // that were logged

    // Ten metres up and ten back, so a pitch of 45 degrees meets the ground exactly at the origin.
    static inline const Pose View{{0, 10, -10}, FromEuler({45, 0, 0})};

private:
    Owner _listener;
    std::optional<GameplayCameraWrapper> _camera;
};

} // namespace Vantor
