#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"

#include <set>

namespace Vantor {

class Character;

// The pending changes to a mesh that combines the renderers of several characters. Not used in this city.
struct CombinedMeshChangeStorage {
    std::set<const Object*> AddRendererGos, RemoveRendererGos; // objects whose renderers join or leave the mesh
    std::set<const Character*> Characters;
    Ref<MeshRenderer> Renderer; // draws the combined mesh
    bool RendererSet = false;
};

} // namespace Vantor
