/*
 * Swaps materials by looking each one up in a list of pairs. Lookups compare pointers, so a copy
 * of a listed material does not match it.
 */
#pragma once

#include "core/Core.h"
#include "platform/look/Material.h"
#include "platform/view/Renderers.h"

#include <memory>
#include <vector>

namespace Vantor {

// Materials that replace the in-world materials of a skin or weapon in a UI preview.
struct MaterialReplacementSetup {
    struct Entry {
        std::shared_ptr<Material> DefaultMaterial, ReplacementMaterial;
    };

    std::vector<Entry> Entries;

    // Null when the material is not listed, or when its entry has no replacement; in both cases
    // GetReplacementMaterialOrDefault keeps the material it was given.
    std::shared_ptr<Material> TryGetReplacementMaterial(const std::shared_ptr<Material>& defaultMaterial) const {
        const Entry* entry = FindBy(Entries, defaultMaterial, &Entry::DefaultMaterial);
        return entry ? entry->ReplacementMaterial : nullptr;
    }

    std::shared_ptr<Material> GetReplacementMaterialOrDefault(const std::shared_ptr<Material>& defaultMaterial) const {
        std::shared_ptr<Material> replacement = TryGetReplacementMaterial(defaultMaterial);
        return replacement ? replacement : defaultMaterial;
    }

    void ApplyBelow(const Object& top) const { // to every renderer at and below the object
        std::vector<Renderer*> renderers;
        top.FindAllDown(renderers, Inactive::Include);
        for (Renderer* renderer : renderers) {
            // The loop edits a copy of the list, so the comparison below can tell whether anything
            // was replaced and leave other renderers untouched.
            MaterialList materials = renderer->Materials();
            for (auto& material : materials) material = GetReplacementMaterialOrDefault(material);
            if (materials != renderer->Materials()) renderer->SetMaterials(materials);
        }
    }
};

} // namespace Vantor
