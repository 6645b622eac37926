#include "world/streaming/LevelNavMeshSurface.h"

#include "cameras/buildings/DoorEntrance.h"
#include "core/utility/LayerMasks.h"
#include "platform/data/Files.h"
#include "platform/navigation/Baking.h"
#include "platform/navigation/NavSurface.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Scenes.h"
#include "world/streaming/SceneRootsProvider.h"

namespace Vantor {

// Most of the parts' objects sleep when the level begins. What its author has switched off is not there at all.
template <class T> static std::vector<T*> FindAllThere() {
    std::vector<SceneRootsProvider*> providers;
    Scenes::FindAll(providers, Inactive::Include);
    OrderedSet<const Object*> asleep;
    for (const SceneRootsProvider* provider : providers) provider->AddRoots(asleep);
    std::vector<T*> found;
    Scenes::FindAll(found, Inactive::Include);
    std::erase_if(found, [&](const T* part) {
        for (const Object* object = &part->GetObject(); object; object = object->Parent())
            if (!object->IsActiveSelf() && !asleep.Contains(object)) return true;
        return false;
    });
    return found;
}

void LevelNavMeshSurface::OnAwake() {
    constexpr LayerMask inTheWay = LayerMasks::Walls | LayerMasks::Props | MaskOf(Layer::Default); // trees and benches, too
    std::vector<Collider*> colliders = FindAllThere<Collider>();
    std::erase_if(colliders, [](const Collider* collider) { return collider->Find<DoorEntrance>(); }); // doors open by themselves
    NavSource source = GatherGround(colliders, FindAllThere<NavArea>(), LayerMasks::Ground, inTheWay);
    auto mesh = std::make_shared<BakedMesh>(LoadOrBake(Files::Baked() / (GetObject().GetScene().Name() + ".nav"), source));
    GetObject().Add<NavSurface>().SetMesh(std::move(mesh));
}

} // namespace Vantor
