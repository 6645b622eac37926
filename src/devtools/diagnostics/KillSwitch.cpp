#include "devtools/diagnostics/KillSwitch.h"

#include "app/flow/GameplayServicesInitter.h"
#include "core/utility/DeveloperSwitch.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/NavObstacle.h"
#include "platform/physics/Body.h"
#include "platform/physics/Collider.h"
#include "platform/physics/Joints.h"
#include "platform/scene/Scenes.h"
#include "platform/time/TimeWork.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"
#include "ui/developer/DebugMenuService.h"
#include "ui/developer/UIFpsCounter.h"
#include "world/levels/CityLoadService.h"
#include "world/rendering/CameraSceneSetup.h"

#include <typeinfo>

namespace Vantor {

// Removing one component may remove others, so they are held by Ref.
template <class T> static void RemoveAllBelow(Object& target, bool (*isSpared)(T&) = nullptr) {
    std::vector<Ref<T>> found;
    target.FindAllDown(found, Inactive::Include);
    for (const Ref<T>& component : found)
        if (component && !(isSpared && isSpared(*component))) component->RemoveNow();
}

// Scripts are the game's own components. Those of the platform layer only draw, lay out and animate.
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

static void SweepScenes(const Object* except, void (*strip)(Object&)) {
    std::vector<Ref<Object>> roots;
    for (const Scene& scene : Scenes::Open())
        for (Object* root : scene.Roots())
            if (root != except) roots.emplace_back(root);
    for (const Ref<Object>& root : roots)
        if (root) strip(*root);
}

// At the end of the frame, so that no routine of the level runs between the end of its services and their being freed.
static Routine StripLogic(const Object* except) {
    co_await EndOfFrame();
    TimeWork::SetUnloading(true); // as when a level ends: the routines that stop do not restore anything
    std::vector<GameplayServicesInitter*> initters;
    Scenes::FindAll(initters, Inactive::Skip);
    for (GameplayServicesInitter* initter : initters) initter->RemoveNow(); // first, while the components that services use exist
    SweepScenes(except, KillSwitch::DisableScripts);
    co_await NextFrame();
    TimeWork::SetUnloading(false);
}

void KillSwitch::OnStarted() {
    if (!DeveloperSwitch::IsOn()) return;
    UIDebugGroup& row = Services::Get<DebugMenuService>().GetPageGroup(0).AddHorizontalGroup("", true);
    row.AddButtonWidget("NO VISUALS", [this] {
        Services::Get<CameraSceneSetup>().SetMainCameraEnabled(false);
        SweepScenes(&GetObject(), DisableRenderer);
    });
    row.AddButtonWidget("NO LOGIC", [this] {
        if (auto& menu = Services::Get<DebugMenuService>(); menu.IsOpened()) menu.ToggleOpenMenu(); // nothing could close it afterwards
        Services::Get<CityLoadService>().StartRoutine(StripLogic(&GetObject())); // on an app service, which outlives the sweep
    });
}

} // namespace Vantor
