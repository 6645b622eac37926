#include "platform/view/Kinds.h"

#include "platform/data/Content.h"
#include "platform/data/Describe.h"
#include "platform/data/ObjectKeys.h"
#include "platform/device/Window.h"
#include "platform/scene/Frame.h"
#include "platform/time/TimeWork.h"
#include "platform/view/Camera.h"
#include "platform/view/MaterialConfig.h"
#include "platform/view/Pace.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"
#include "platform/view/Shapes.h"
#include "platform/view/drawing/Screen.h"

#include <chrono>
#include <thread>

namespace Vantor::Platform {

// The look of a `box` key: its size, and optionally a material.
struct BoxLook {
    Vector3 Size{1};
    std::shared_ptr<Platform::Material> Material;
};

static void ReadBox(Object& object, const Node& value, Reading& reading) {
    BoxLook look;
    Described<BoxLook>().Read(&look, value, reading);
    auto& renderer = object.Get<MeshRenderer>();
    renderer.SetMesh(ShapeNamed("Box"));
    renderer.SetSize(look.Size);
    renderer.SetCenter({0, look.Size.y / 2, 0});
    if (look.Material) renderer.SetMaterials({look.Material});
}

static void DrawShown() {
    if (!Window::Current().IsShown()) return;
    static Pace pace;
    DrawScreen();
    ShowScreen();
    int frameRate = App::TargetFrameRate + 1; // a little more, so that a screen of the wanted rate sets the pace by itself
    std::this_thread::sleep_until(pace.Next(std::chrono::steady_clock::now(), frameRate));
}

// Reads the window's events, and pauses the game while the window is minimized. When the game is told of the pause, it may ask for a few
// more frames.
static void ReadWindow() {
    static bool isPaused = false;
    Window& window = Window::Current();
    window.ReadEvents();
    if (App::RunInBackground || (!window.IsPutAway() && !isPaused)) return;
    if (!std::exchange(isPaused, true)) App::Pause(true);
    if (App::RunInBackground) return;
    while (window.IsPutAway() && !window.WantsToClose()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        window.ReadEvents();
    }
    TimeWork::MoveWallClocks(); // the game may ask how long it was away
    isPaused = false;
    App::Pause(false);
}

void AddViewKinds() {
    AddKinds<Component, Camera, MeshRenderer, SpriteRenderer, WorldText, LineRenderer, TrailRenderer, Light, LensFlare, GroundShade,
        GroundLight, ParticleEffect>();
    AddKinds<Content, MaterialConfig, MeshConfig>();
    AddResource(TypeOf<Material>(), [](std::string_view name) -> std::shared_ptr<void> { return MaterialNamed(name); });
    AddResource(TypeOf<Mesh>(), [](std::string_view name) -> std::shared_ptr<void> { return MeshNamed(name); });
    AddObjectKey({"box", {&TypeOf<MeshRenderer>()}, ReadBox});
    AddFrameWork(FramePlace::Input, ReadWindow);
    AddFrameWork(FramePlace::Drawing, DrawShown);
}

} // namespace Vantor::Platform
