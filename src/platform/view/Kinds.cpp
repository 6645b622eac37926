#include "platform/view/Kinds.h"

#include "platform/data/Content.h"
#include "platform/data/Describe.h"
#include "platform/data/ObjectKeys.h"
#include "platform/device/Window.h"
#include "platform/scene/Frame.h"
#include "platform/view/Camera.h"
#include "platform/view/MaterialConfig.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"
#include "platform/view/Shapes.h"
#include "platform/view/drawing/Screen.h"

namespace Vantor::Platform {

// A solid box that stands on the object's origin: its size, or with a material.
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
    DrawScreen();
    Window::Current().Present();
}

void AddViewKinds() {
    AddKinds<Component, Camera, MeshRenderer, SpriteRenderer, WorldText, LineRenderer, TrailRenderer, Light, LensFlare, GroundShade,
        ParticleEffect>();
    AddKinds<Content, MaterialConfig, MeshConfig>();
    AddResource(TypeOf<Material>(), [](std::string_view name) -> std::shared_ptr<void> { return MaterialNamed(name); });
    AddResource(TypeOf<Mesh>(), [](std::string_view name) -> std::shared_ptr<void> { return MeshNamed(name); });
    AddObjectKey({"box", {&TypeOf<MeshRenderer>()}, ReadBox});
    AddFrameWork(FramePlace::Input, [] { Window::Current().ReadEvents(); });
    AddFrameWork(FramePlace::Drawing, DrawShown);
}

} // namespace Vantor::Platform
