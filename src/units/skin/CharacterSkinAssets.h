/*
 * Holds the skins, hair, beards and colors on offer for each gender, as content that is looked up
 * by id. ChoicesOf selects the gender's lists, and IndexOf turns a stored id into a position in
 * one of them.
 */
#pragma once

#include "core/Core.h"
#include "core/persistence/CharacterGender.h"
#include "platform/base/Tables.h"
#include "platform/content/Content.h"
#include "platform/math/Math.h"
#include "units/skin/MeshPlacement.h"
#include "world/rendering/MaterialReplacementSetup.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Vantor::Platform {
class Mesh;
}

namespace Vantor {

// The choices of character creation. Saved games store their ids.
struct CharacterSkinAssets {
    struct MeshChoice {
        std::string Id;
        // Empty for a choice that shows nothing, such as a bald head.
        std::optional<std::shared_ptr<Mesh>> Mesh;
        MeshPlacement Placement;
    };

    struct ColorChoice {
        std::string Id;
        Color Color;
    };

    struct GenderBinding {
        // Cloned for each new skin; its object has to carry a CharacterSkin.
        const Object* SkinPrefab = nullptr;
        std::vector<MeshChoice> Hairs, Beards;
        std::vector<ColorChoice> SkinColors, HairColors;
    };

    // The order matters, as the first entry serves for a gender that is not found.
    OrderedMap<CharacterGender, GenderBinding> GenderBindings;
    MaterialReplacementSetup UIMaterialReplacementSetup;

    std::shared_ptr<Material> GetUIReplacementMaterialOrDefault(const std::shared_ptr<Material>& defaultMaterial) const {
        return UIMaterialReplacementSetup.GetReplacementMaterialOrDefault(defaultMaterial);
    }

    static const GenderBinding& ChoicesOf(CharacterGender gender); // an invalid saved value gives the first gender

    // An unknown id gives the first choice.
    template <class Choice> static size_t IndexOf(const std::vector<Choice>& choices, std::string_view id) {
        // An id at the third place gives 2. An empty list also gives 0, so check its size before
        // using the result as an index.
        auto found = std::ranges::find(choices, id, &Choice::Id);
        return found == choices.end() ? 0 : size_t(found - choices.begin());
    }
};

void Check(const CharacterSkinAssets& assets, Problems& problems);

} // namespace Vantor
