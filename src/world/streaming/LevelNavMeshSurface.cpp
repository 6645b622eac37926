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

void LevelNavMeshSurface::OnAwake() {
    constexpr LayerMask inTheWay = LayerMasks::Walls | LayerMasks::Props | MaskOf(Layer::Default); // trees and benches, too
    std::vector<Collider*> colliders = FindAllPlaced<Collider>();
    std::erase_if(colliders, [](const Collider* collider) { return collider->Find<DoorEntrance>(); }); // doors open by themselves
    NavSource source = GatherGround(colliders, FindAllPlaced<NavArea>(), LayerMasks::Ground, inTheWay);
    auto mesh = std::make_shared<BakedMesh>(LoadOrBake(Files::Baked() / (GetObject().GetScene().Name() + ".nav"), source));
    GetObject().Add<NavSurface>().SetMesh(std::move(mesh));
}

} // namespace Vantor
