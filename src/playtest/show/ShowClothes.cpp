/*
 * Recolors a body once, at start: each renderer found below the object, inactive ones included, is
 * matched by the name of its first material and may get one of two described materials.
 */
#include "playtest/show/ShowClothes.h"

#include "platform/view/Renderers.h"

namespace Vantor {

void ShowClothes::OnStarted() {
    std::vector<MeshRenderer*> renderers;
    GetObject().FindAllDown(renderers, Inactive::Include);
    for (MeshRenderer* renderer : renderers) {
        const MaterialList& worn = renderer->Materials();
        if (worn.empty() || !worn[0]) continue;
        if (worn[0]->Name == "human_top")
            renderer->SetMaterials({_top});
        else if (worn[0]->Name == "human_legs")
            renderer->SetMaterials({_legs});
    }
}

} // namespace Vantor
