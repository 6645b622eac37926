/*
 * Finds the choices for a gender and checks that the content offers enough of them for the
 * fallbacks to work.
 */
#include "units/skin/CharacterSkinAssets.h"

namespace Vantor {

auto CharacterSkinAssets::ChoicesOf(CharacterGender gender) -> const GenderBinding& {
    const auto& bindings = Content::Only<CharacterSkinAssets>().GenderBindings;
    const GenderBinding* found = bindings.Find(gender);
    // Needs at least one entry in the table.
    return found ? *found : bindings.begin()->Value;
}

void Check(const CharacterSkinAssets& assets, Problems& problems) {
    for (CharacterGender gender : {CharacterGender::Male, CharacterGender::Female}) {
        const auto* binding = assets.GenderBindings.Find(gender);
        // Colors fall back to index 0 for an unknown id, so an empty list would leave nothing to
        // pick.
        if (!binding || binding->Hairs.empty() || binding->SkinColors.empty() || binding->HairColors.empty())
            problems.Add("GenderBindings", "needs a hair and colors for women and men");
        else if (gender == CharacterGender::Male && binding->Beards.empty())
            problems.Add("GenderBindings", "needs a beard for men: one without a mesh will do");
    }
}

} // namespace Vantor
