/*
 * Makes the view's types known to the content system: components, content records, materials and
 * meshes by name, and the box key. AddViewKinds does the registering, and ReadBox then runs for an
 * object that uses the key.
 */
#include "platform/view/Kinds.h"

#include "platform/content/Content.h"
#include "platform/content/ObjectKeys.h"
#include "platform/data/Describe.h"
#include "platform/look/Camera.h"
#include "platform/look/MaterialConfig.h"
#include "platform/view/MeshConfig.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"
#include "platform/view/Shapes.h"

namespace Vantor::Platform {

// The look of a `box` key: its size, and optionally a material.
struct BoxLook {
    Vector3 Size{1};
    // Empty means that the key names no material, and the renderer's materials are then left
    // alone. The type is qualified because the member has the same name.
    std::optional<std::shared_ptr<Platform::Material>> Material;
};

static void ReadBox(Object& object, const Node& value, Reading& reading) {
    BoxLook look;
    Described<BoxLook>().Read(&look, value, reading);
    auto& renderer = object.Get<MeshRenderer>();
    renderer.SetMesh(ShapeNamed("Box"));
    renderer.SetSize(look.Size);
    // Raises the box by half its height so that it stands on the object's origin: a height of 3
    // spans 0 to 3.
    renderer.SetCenter({0, look.Size.y / 2, 0});
    if (look.Material) renderer.SetMaterials({*look.Material});
}

void AddViewKinds() {
    AddKinds<Component, Camera, MeshRenderer, SpriteRenderer, WorldText, LineRenderer, TrailRenderer, Light, LensFlare, GroundShade,
        GroundLight, ParticleEffect>();
    AddKinds<Content, MaterialConfig, MeshConfig>();
    // The pointer loses its type here, so the registered type has to match what the function
    // returns.
    AddResource(TypeOf<Material>(), [](std::string_view name) -> std::shared_ptr<void> { return MaterialNamed(name); });
    AddResource(TypeOf<Mesh>(), [](std::string_view name) -> std::shared_ptr<void> { return MeshNamed(name); });
    AddObjectKey({"box", {&TypeOf<MeshRenderer>()}, ReadBox});
}

} // namespace Vantor::Platform
