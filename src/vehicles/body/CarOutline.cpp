/*
 * Shows or hides a car's outline from two flags, a default and an override. The override also
 * chooses the material. The default flag is still recorded while the override is on, so ending the
 * override returns to the latest default state.
 */
#include "vehicles/body/CarOutline.h"

#include "platform/content/Content.h"
#include "units/feedback/OutlinesPack.h"

namespace Vantor {

void CarOutline::SetEnabledDefault(bool isEnabled) {
    _isDefaultEnabled = isEnabled;
    SetRenderersActive(isEnabled || _isOverrideEnabled);
}

void CarOutline::EnableOverride(NavigationType type) {
    _isOverrideEnabled = true;
    SetRenderersActive(true);
    SetOutlineMaterial(Content::Only<OutlinesPack>().Cars.Get(type));
}

void CarOutline::DisableOverride() {
    SetOutlineMaterial(Content::Only<OutlinesPack>().Cars.Default);
    _isOverrideEnabled = false;
    SetRenderersActive(_isDefaultEnabled);
}

void CarOutline::SetOutlineMaterial(const std::shared_ptr<Material>& material) {
    // Fills each of the renderer's slots with the same material: a renderer with three slots gets
    // a list of three.
    for (const Ref<Renderer>& renderer : _renderers) renderer->SetMaterials(MaterialList(renderer->Materials().size(), material));
}

void CarOutline::SetRenderersActive(bool isActive) {
    for (const Ref<Renderer>& renderer : _renderers) renderer->SetActive(isActive);
}

} // namespace Vantor
