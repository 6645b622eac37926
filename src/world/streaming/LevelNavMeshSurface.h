#pragma once

#include "core/services/Hooks.h"
#include "core/services/ServicesInitter.h"

namespace Vantor {

// The ground that people walk on in this level, from its first moment and everywhere, whatever parts are on: made of what the parts' scenes
// hold.
class LevelNavMeshSurface final : public SceneServiceOf<LevelNavMeshSurface>, public IAwake {
public:
    void OnAwake() override;

    static void Describe(Describer<LevelNavMeshSurface>&) {}
};

} // namespace Vantor
