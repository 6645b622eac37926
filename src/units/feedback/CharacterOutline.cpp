/*
 * Shows outlines and silhouettes by adding an extra material to the renderers of the character's
 * skin. Both classes work through ChangeMaterials, and each remembers what it added so that it can
 * remove it later.
 */
#include "units/feedback/CharacterOutline.h"

#include "platform/content/Content.h"
#include "units/skin/CharacterSkin.h"

namespace Vantor {

// Removes the materials in `without`, then appends `with`; a null `with` means only removing.
// Renderers in `ignored` are left as they are.
static void ChangeMaterials(const Character& character, std::span<const std::shared_ptr<Material>> without,
    const std::shared_ptr<Material>& with, std::span<const Ref<MeshRenderer>> ignored = {}) {
    for (const Ref<MeshRenderer>& renderer : character.Skin().Renderers()) {
        if (Contains(ignored, renderer)) continue;
        MaterialList materials = renderer->Materials();
        std::erase_if(materials, [&](const std::shared_ptr<Material>& material) { return Contains(without, material); });
        if (with) materials.push_back(with);
        renderer->SetMaterials(materials);
    }
}

void CharacterOutline::AddOutline(NavigationType navigationType) {
    AddOutline(Content::Only<OutlinesPack>().Characters.Get(navigationType));
}

void CharacterOutline::AddOutline(const std::shared_ptr<Material>& outline) {
    if (Contains(_outlines, outline)) return;
    // Must run before the new outline joins the list: the list names the older outlines to take
    // off, and the new one goes on in their place.
    ChangeMaterials(Host(), _outlines, outline, Host().Skin().OutlineIgnoreRenderers());
    _outlines.push_back(outline);
}

void CharacterOutline::RemoveOutline(const std::shared_ptr<Material>& outline) { ChangeMaterials(Host(), {&outline, 1}, nullptr); }

void CharacterOutline::RemoveAllOutlines() {
    ChangeMaterials(Host(), _outlines, nullptr);
    _outlines.clear();
}

void CharacterSilhouette::EnableSilhouette(const std::shared_ptr<Material>& silhouetteMaterial) {
    // While a silhouette is on, a further call changes nothing, even with another material.
    if (_added) return;
    _added = silhouetteMaterial;
    ChangeMaterials(Host(), {}, _added);
}

void CharacterSilhouette::DisableSilhouette() {
    if (_added) ChangeMaterials(Host(), {&_added, 1}, nullptr);
    _added = nullptr;
}

} // namespace Vantor
