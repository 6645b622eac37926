/*
 * Bakes a navigation mesh from colliders and navigation areas and gives it to a surface on the
 * service's own object. Bake is static and works only on its arguments, so it can be used without
 * the service.
 */
#include "world/streaming/LevelNavMeshSurface.h"

#include "core/utility/LayerMasks.h"
#include "platform/navigation/Baking.h"
#include "platform/navigation/NavSurface.h"
#include "platform/physics/Collider.h"
#include "world/buildings/DoorEntrance.h"
#include "world/streaming/SceneRootsProvider.h"

namespace Vantor {

std::shared_ptr<const BakedMesh> LevelNavMeshSurface::Bake(std::vector<Collider*> colliders, std::span<NavArea* const> areas) {
    constexpr LayerMask inTheWay = LayerMasks::Walls | LayerMasks::Props | MaskOf(Layer::Default); // trees and benches, too
    // The list was passed by value, so the caller's own copy keeps its doors.
    std::erase_if(colliders, [](const Collider* collider) { return collider->Find<DoorEntrance>(); }); // doors open by themselves
    return std::make_shared<BakedMesh>(BakeMesh(GatherGround(colliders, areas, LayerMasks::Ground, inTheWay)));
}

void LevelNavMeshSurface::OnAwake() { GetObject().Add<NavSurface>().SetMesh(Bake(FindAllPlaced<Collider>(), FindAllPlaced<NavArea>())); }

} // namespace Vantor
