#pragma once

#include "core/services/Hooks.h"
#include "core/services/ServicesInitter.h"
#include "platform/navigation/Baking.h"

namespace Vantor {

// Builds the level's navigation mesh at the start, from the colliders of all parts, whether they are active or not.
class LevelNavMeshSurface final : public SceneServiceOf<LevelNavMeshSurface>, public IAwake {
public:
    static std::shared_ptr<const BakedMesh> Bake(std::vector<Collider*> colliders, std::span<NavArea* const> areas);

    void OnAwake() override;

    static void Describe(Describer<LevelNavMeshSurface>&) {}
};

} // namespace Vantor
