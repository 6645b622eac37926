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

// Caches the meshes and materials of templates, for tools that preview a spawn point. Not used in this city.
class SpawnPointRenderersCache {
public:
    void Get(const Object& prefab, std::vector<SpawnPointRendererContext>& buffer); // clears the buffer first

    void Invalidate(const Object& prefab) { _rendererContexts.Remove(prefab); }

private:
    OrderedMap<Ref<Object>, std::vector<SpawnPointRendererContext>> _rendererContexts;
};

} // namespace Vantor
