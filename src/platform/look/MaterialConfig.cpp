/*
 * Turns a material as content writes it into a Material with shader properties. Check reports an
 * unknown family, while MakeMaterial builds without checking.
 */
#include "platform/look/MaterialConfig.h"

#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/content/SharedResource.h"
#include "platform/data/Likely.h"
#include "platform/look/Material.h"

#include <algorithm>
#include <vector>

namespace Vantor::Platform {

void Check(const MaterialConfig& config, Problems& problems) {
    static const std::vector<std::string_view> families = {
        "Plain", "Ground", "Wall", "Water", "Paint", "Flat", "Mark", "Text", "Interface", "Map"};
    // The match is exact, so "wall" in lower case is reported too.
    if (std::ranges::find(families, config.Family) == families.end())
        problems.Add("Family", Format("there is no family {0}{1}", config.Family, DidYouMean(config.Family, families)));
}

std::shared_ptr<Material> MakeMaterial(const MaterialConfig& config) {
    auto material = std::make_shared<Material>();
    material->Name = config.Id;
    material->Family = config.Family;
    // Keeps the whole record, since fields such as Second or Joint get no property here.
    material->Written = config;
    material->Set(PropertyOf("_Color"), config.Tint);
    // Optional values are set only when written, so Has tells an absent one from a written 0.
    if (config.Skin) material->Set(PropertyOf("_SkinColor"), *config.Skin);
    if (config.Hair) material->Set(PropertyOf("_HairColor"), *config.Hair);
    if (config.Interior) material->Set(PropertyOf("_Interior"), *config.Interior);
    if (config.Transparency) material->Set(PropertyOf("_Transparency"), *config.Transparency);
    return material;
}

// Use Copy before changing values for a single user, as holders share this instance.
std::shared_ptr<Material> MaterialNamed(std::string_view id) { return SharedResource(id, MakeMaterial); }

} // namespace Vantor::Platform
