/*
 * Finds the look of a guidance type by searching the asset's list, and throws when the type is
 * missing; Check reports each such gap as a problem instead.
 */
#include "navigation/guidance/NavigationAssets.h"

#include "platform/base/Text.h"
#include "platform/content/Content.h"

namespace Vantor {

const NavigationVisualData& NavigationAssets::GetVisualData(NavigationType type) const {
    const auto* found = FindBy(VisualData, type, &NavigationVisualData::Type);
    if (!found) throw InvalidOperation(Format("No look for guidance of the type {0}", type));
    return *found;
}

void Check(const NavigationAssets& assets, Problems& problems) {
    for (auto [type, name] : MembersOf<NavigationType>())
        if (!Contains(assets.VisualData, type, &NavigationVisualData::Type)) problems.Add("VisualData", Format("has no {0}", name));
}

} // namespace Vantor
