#include "devtools/diagnostics/KillSwitch.h"

#include "app/flow/GameplayServicesInitter.h"
#include "cameras/rig/CameraSceneSetup.h"
#include "core/utility/DeveloperSwitch.h"
#include "devtools/diagnostics/UIFpsCounter.h"
#include "devtools/menu/DebugMenuService.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/NavObstacle.h"
#include "platform/physics/Body.h"
#include "platform/physics/Collider.h"
#include "platform/physics/Joints.h"
#include "platform/scene/Scenes.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"

#include <typeinfo>

namespace Vantor {

// Removing one component may remove others, so they are held by Ref.
template <class T> static void RemoveAllBelow(Object& target, bool (*isSpared)(T&) = nullptr) {
    std::vector<Ref<T>> found;
    target.FindAllDown(found, Inactive::Skip);
    for (const Ref<T>& component : found)
        if (component && !(isSpared && isSpared(*component))) component->RemoveNow();
}

// Scripts are the game's own components. The platform's draw, lay out and animate.
static bool IsScript(const Component& component) { return !std::string_view(typeid(component).name()).contains("Platform"); }

// They are switched off rather than removed: the game's logic still runs, and would log an error for each missing one in every frame.
void KillSwitch::DisableRenderer(Object& target) {
    std::vector<Component*> components;
    target.FindAllDown(components, Inactive::Skip);
    for (Component* component : components)
        if (dynamic_cast<Renderer*>(component) || dynamic_cast<ParticleEffect*>(component)) component->SetEnabled(false);
}

void KillSwitch::DisableScripts(Object& target) {
    RemoveAllBelow<Component>(target, [](Component& component) { return !IsScript(component) || dynamic_cast<UIFpsCounter*>(&component); });
    RemoveAllBelow<NavAgent>(target);
    RemoveAllBelow<NavObstacle>(target);
    RemoveAllBelow<Joint>(target);
    RemoveAllBelow<Collider>(target);
    RemoveAllBelow<Body>(target);
}

void KillSwitch::Sweep(void (*strip)(Object&)) {
    std::vector<Ref<Object>> roots;
    for (const Scene& scene : Scenes::Open())
        for (Object* root : scene.Roots())
            if (root != &GetObject()) roots.emplace_back(root);
    for (const Ref<Object>& root : roots)
        if (root) strip(*root);
}

void KillSwitch::OnStarted() {
    if (!DeveloperSwitch::IsOn()) return;
    UIDebugGroup& row = Services::Get<DebugMenuService>().GetPageGroup(0).AddHorizontalGroup("", true);
    row.AddButtonWidget("NO VISUALS", [this] {
        Services::Get<CameraSceneSetup>().SetMainCameraEnabled(false);
        Sweep(DisableRenderer);
    });
    row.AddButtonWidget("NO LOGIC", [this] {
        if (auto& menu = Services::Get<DebugMenuService>(); menu.IsOpened()) menu.ToggleOpenMenu(); // nothing could close it afterwards
        // The level's services end first, while the components that they use still exist.
        std::vector<GameplayServicesInitter*> initters;
        Scenes::FindAll(initters, Inactive::Skip);
        for (GameplayServicesInitter* initter : initters) initter->RemoveNow();
        Sweep(DisableScripts);
    });
}

} // namespace Vantor
