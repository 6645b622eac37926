#pragma once

#include "platform/math/Math.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Vantor::Platform {

class Material;
class Problems;

// The shaders know both by their numbers (view/drawing/SurfaceShaders.cpp).
enum class StoneBond : uint8_t { Slabs, Courses, Herringbone, Setts, Planks, Tiles };
enum class SoilKind : uint8_t { Earth, Grass, Sand, Asphalt };

// How content files write a material. In quotes: what the game changes while it runs, in a material or in a renderer's Overrides.
//   Plain   people, cars, props. Tint "_Color", Skin "_SkinColor", Hair "_HairColor"; and "_AddColor", "_BlinkAmount", "_Lights"
//   Ground  street, pavement, grass: the same without dark feet
//   Wall    on a box: a house with windows, plinth and parapet (above 3 m of height). Second: the band for the shop's sign; Column: metres
//           from window to window (homes 2.7, offices 1.9, lofts 3.6); Shop: 1 has shop windows on the ground floor. Interior "_Interior":
//           0 to 1, how far its lights are on
//   Water   Tint where it is deep, Second and foam near the shore. That is the edge of two boxes: one of the size Land around the world's
//           origin, and one of the size Beach around BeachAt
//   Paint   cars whose pattern rolls: "_AddAngle", "_RotationAxis"
//   Flat    unlit and see-through: areas, bars. "_Progress" shows that share along u
//   Mark    as a further material: an outline, Width metres wide. Push: how far it is moved away from the eye, 0.25 m unless said; below 0
//           it is the silhouette of what stands behind a wall
//   Text    labels: an outline in Second, Width wide, and behind it a shadow or glow, moved by Offset: shares of the font's size, 0.1 at
//   most
// "_Appear" fades all of them: 0 is not seen at all.
// Skin and Hair: of a person whose clothes are Tint.
// Plain and Ground take one of three patterns:
//   Joint   stones so many metres wide, laid in a Bond, with joints in Second; upright faces are laid in courses, also those of a Wall.
//           Variety, 0 to 1: how much the stones differ. Border: metres of darker stones along the edge. Wear, 0 to 1: stains and cracks
//   Patch   patches of Second, about so many metres large, and the blades, pebbles or ripples of a Soil. Verge: the color of what grows
//           over its edge. Wear, 0 to 1: repairs and cracks in asphalt
//   Stripe  repeats Second every so many metres along x, over the Share of them that is given, or half
struct MaterialConfig {
    std::string Id, Family = "Plain";
    Color Tint{1, 1, 1, 1};
    std::optional<Color> Second, Skin, Hair;
    std::optional<float> Joint, Patch, Stripe, Interior, Width, Transparency;
    float Share = 0.5f, Column = 2.7f, Shop = 0, Push = 0.25f;
    std::optional<Color> Shadow;
    Vector2 Offset;
    float Softness = 0;
    StoneBond Bond = StoneBond::Slabs;
    SoilKind Soil = SoilKind::Earth;
    float Variety = 0, Border = 0, Wear = 0;
    std::optional<Color> Verge;
    Vector3 Land, Beach, BeachAt;
};

void Check(const MaterialConfig& config, Problems& problems);

std::shared_ptr<Material> MakeMaterial(const MaterialConfig& config);
std::shared_ptr<Material> MaterialNamed(std::string_view id); // the shared instance; null if there is no such record

} // namespace Vantor::Platform
