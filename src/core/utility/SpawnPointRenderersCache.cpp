/*
 * Finds what a prefab draws and remembers it per prefab. Get copies a remembered list into the
 * caller's buffer while each renderer in it is still alive; otherwise it searches the prefab
 * again.
 */
#include "core/utility/SpawnPointRenderersCache.h"

namespace Vantor {

static std::vector<SpawnPointRendererContext> BuildRendererContexts(const Object& prefab) {
    std::vector<MeshRenderer*> renderers;
    prefab.FindAllDown(renderers, Inactive::Skip);
    std::vector<SpawnPointRendererContext> contexts;
    for (MeshRenderer* renderer : renderers)
        if (renderer->IsEnabled() && renderer->GetMesh()) contexts.push_back({renderer, renderer->GetMesh(), renderer->Materials()});
    return contexts;
}

void SpawnPointRenderersCache::Get(const Object& prefab, std::vector<SpawnPointRendererContext>& buffer) {
    const auto* known = _rendererContexts.Find(prefab);
    if (known && std::ranges::all_of(*known, [](const auto& context) { return bool(context.Renderer); })) {
        buffer = *known;
        return;
    }
    buffer = BuildRendererContexts(prefab);
    // An empty result is not stored, so a prefab without usable renderers is searched on each
    // call.
    if (!buffer.empty()) _rendererContexts[Ref(const_cast<Object&>(prefab))] = buffer;
}

} // namespace Vantor
