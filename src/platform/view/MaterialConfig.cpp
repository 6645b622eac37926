/*
 * Builds materials and meshes from their records. MaterialNamed and MeshNamed are the ways in by
 * name, and both leave the sharing of results to SharedResource. A material becomes a list of
 * shader properties, while a mesh is joined from its own pieces and those of the records it builds
 * on.
 */
#include "platform/view/MaterialConfig.h"

#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/content/SharedResource.h"
#include "platform/data/Likely.h"
#include "platform/view/SimpleShapes.h"

#include <algorithm>
#include <map>

namespace Vantor::Platform {

// Only reports an unknown family, with a suggestion; MakeMaterial takes the family as written.
void Check(const MaterialConfig& config, Problems& problems) {
    static const std::vector<std::string_view> families = {
        "Plain", "Ground", "Wall", "Water", "Paint", "Flat", "Mark", "Text", "Interface", "Map"};
    if (std::ranges::find(families, config.Family) == families.end())
        problems.Add("Family", Format("there is no family {0}{1}", config.Family, DidYouMean(config.Family, families)));
}

std::shared_ptr<Material> MakeMaterial(const MaterialConfig& config) {
    auto material = std::make_shared<Material>();
    material->Name = config.Id;
    material->Family = config.Family;
    material->Set(PropertyOf("_Color"), config.Tint);
    // An optional color that is not given leaves its property unset instead of writing a default.
    if (config.Second) material->Set(PropertyOf("_SecondColor"), *config.Second);
    if (config.Skin) material->Set(PropertyOf("_SkinColor"), *config.Skin);
    if (config.Hair) material->Set(PropertyOf("_HairColor"), *config.Hair);
    // Does the same for numbers: an empty value is skipped.
    auto set = [&](const char* name, std::optional<float> value) {
        if (value) material->Set(PropertyOf(name), *value);
    };
    set("_Joint", config.Joint);
    set("_Stripe", config.Stripe);
    set("_Share", config.Share);
    set("_Patch", config.Patch);
    set("_Border", config.Border);
    set("_Variety", config.Variety);
    set("_Wear", config.Wear);
    // Bond and Soil are written only along with the value they accompany, and as float because
    // properties have no integer type.
    if (config.Joint) set("_Bond", float(config.Bond));
    if (config.Patch) set("_Soil", float(config.Soil));
    if (config.Verge) material->Set(PropertyOf("_VergeColor"), *config.Verge);
    // Other families do not get these three, whatever the record says.
    if (config.Family == "Water") {
        material->Set(PropertyOf("_Land"), config.Land);
        material->Set(PropertyOf("_Beach"), config.Beach);
        material->Set(PropertyOf("_BeachAt"), config.BeachAt);
    }
    set("_Column", config.Column);
    set("_Shop", config.Shop);
    set("_Interior", config.Interior);
    set("_Width", config.Width);
    set("_Push", config.Push);
    set("_Transparency", config.Transparency);
    // Without a shadow color the offset and softness are ignored. The offset gets a zero as its
    // third part because there is no setter for two numbers.
    if (config.Shadow) {
        material->Set(PropertyOf("_ShadowColor"), *config.Shadow);
        material->Set(PropertyOf("_Offset"), Vector3(config.Offset.x, config.Offset.y, 0));
        material->Set(PropertyOf("_Softness"), config.Softness);
    }
    return material;
}

std::shared_ptr<Material> MaterialNamed(std::string_view id) { return SharedResource(id, MakeMaterial); }

// Puts the inherited pieces first: a base with a and b and a record with c give a, b, c. The chain
// of From has to end, or the recursion would not.
std::vector<MeshPiece> AllPiecesOf(const MeshConfig& config) {
    std::vector<MeshPiece> pieces = config.From ? AllPiecesOf(*config.From) : std::vector<MeshPiece>();
    pieces.insert(pieces.end(), config.Pieces.begin(), config.Pieces.end());
    return pieces;
}

std::shared_ptr<Mesh> MeshNamed(std::string_view id) {
    // Simple shapes go first, so a mesh record with the name of one is not reached.
    if (std::shared_ptr<Mesh> shape = ShapeNamed(id)) return shape;
    // The plus turns the lambda into a plain function pointer, the form in which MakeMaterial is
    // passed above.
    return SharedResource(id, +[](const MeshConfig& config) { return JoinPieces(config.Id, AllPiecesOf(config)); });
}

} // namespace Vantor::Platform
