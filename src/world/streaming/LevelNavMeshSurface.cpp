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

std::shared_ptr<const BakedMesh> LevelNavMeshSurface::Bake(
    const std::string& name, std::vector<Collider*> colliders, std::span<NavArea* const> areas) {
    constexpr LayerMask inTheWay = LayerMasks::Walls | LayerMasks::Props | MaskOf(Layer::Default); // trees and benches, too
    std::erase_if(colliders, [](const Collider* collider) { return collider->Find<DoorEntrance>(); }); // doors open by themselves
    NavSource source = GatherGround(colliders, areas, LayerMasks::Ground, inTheWay);
    return std::make_shared<BakedMesh>(LoadOrBake(Files::Baked() / (name + ".nav"), source));
}

void LevelNavMeshSurface::OnAwake() {
    GetObject().Add<NavSurface>().SetMesh(Bake(GetObject().GetScene().Name(), FindAllPlaced<Collider>(), FindAllPlaced<NavArea>()));
}

} // namespace Vantor
