#pragma once

#include "core/services/Hooks.h"
#include "core/services/ServicesInitter.h"

namespace Vantor {

// Builds the level's navigation mesh at the start, from the colliders of all parts, whether they are active or not.
class LevelNavMeshSurface final : public SceneServiceOf<LevelNavMeshSurface>, public IAwake {
public:
    void OnAwake() override;

    static void Describe(Describer<LevelNavMeshSurface>&) {}
};

} // namespace Vantor
