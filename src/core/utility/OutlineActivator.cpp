/*
 * Keeps at most one outline material at the end of each renderer's list. Two flags record whether
 * the default is wanted and whether an override is showing, and every change removes the old
 * outline before adding the new one.
 */
#include "core/utility/OutlineActivator.h"

namespace Vantor {

void OutlineActivator::SetEnabledDefault(bool isEnabled) {
    // Repeating the same state must not append a second outline, since Remove takes off just one.
    if (isEnabled == _defaultEnabled) return;
    _defaultEnabled = isEnabled;
    if (_overrideEnabled) return; // DisableOverride applies the change
    if (isEnabled)
        Add(_defaultOutline);
    else
        Remove();
}

void OutlineActivator::EnableOverride(std::shared_ptr<Material> overrideOutline) {
    // While an override is showing, another is ignored and the first material stays.
    if (_overrideEnabled) return;
    if (_defaultEnabled) Remove();
    Add(overrideOutline);
    _overrideEnabled = true;
}

void OutlineActivator::DisableOverride() {
    if (!_overrideEnabled) return;
    _overrideEnabled = false;
    Remove();
    if (_defaultEnabled) Add(_defaultOutline);
}

void OutlineActivator::Add(const std::shared_ptr<Material>& outline) {
    for (const Ref<Renderer>& renderer : _renderers) {
        if (!renderer) continue;
        MaterialList materials = renderer->Materials();
        materials.push_back(outline);
        renderer->SetMaterials(materials);
    }
}

void OutlineActivator::Remove() {
    for (const Ref<Renderer>& renderer : _renderers) {
        if (!renderer || renderer->Materials().empty()) continue;
        MaterialList materials = renderer->Materials();
        // Takes the last material without checking which it is, so nothing else may append to
        // these renderers while an outline is on.
        materials.pop_back();
        renderer->SetMaterials(materials);
    }
}

} // namespace Vantor
