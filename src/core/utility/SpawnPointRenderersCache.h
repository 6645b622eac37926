#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/view/Renderers.h"

#include <memory>
#include <vector>

namespace Vantor {

struct SpawnPointRendererContext {
    Ref<MeshRenderer> Renderer;
    std::shared_ptr<Platform::Mesh> Mesh;
    MaterialList SubMeshMaterials;
};

// What templates look like, for tools that show at a spawn point who will stand there. The game itself has no use for it.
class SpawnPointRenderersCache {
public:
    void Get(const Object& prefab, std::vector<SpawnPointRendererContext>& buffer); // cleared first

    void Invalidate(const Object& prefab) { _rendererContexts.Remove(prefab); }

private:
    OrderedMap<Ref<Object>, std::vector<SpawnPointRendererContext>> _rendererContexts;
};

} // namespace Vantor
