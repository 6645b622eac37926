#pragma once

#include "platform/math/Math.h"
#include "platform/view/Mesh.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class Problems;

// Which color a piece of a mesh shows.
enum class Tinted : uint8_t {
    Material, // its own color times the material's "_Color"
    Never, // its own color
    Skin, // "_SkinColor"
    Hair, // "_HairColor"
    Lamp // its own color; glows with "_Lights", or at night if that is not set
};

// Meshes by formula. Each is one metre in size around the origin and made once, so everything of one shape is drawn in one go.
//   Box, BevelledBox   edges of 4 cm that catch the light
//   TaperedBox         80 % as wide on top: cabins of cars; Trunk: wider on top
//   Wedge              its top falls from the back (+z) to the front; Roof: a ridge along x
//   Cylinder, Pipe     twelve and six sides, upright; Cone
//   Ball, Rock         faceted, 80 and 20 faces
//   Quad, Disc         flat on the ground; Panel: upright, its front towards -z
//   Awning             falls towards -z, with a short hem
std::shared_ptr<Mesh> ShapeNamed(std::string_view name); // null if there is no such shape
std::shared_ptr<Mesh> CutBox(int x, int z, bool isHouse); // a box subdivided for the world bend; a house has a parapet

// One shape of a mesh that a content file puts together.
struct MeshPiece {
    std::string Shape = "Box";
    Vector3 Size{1}, At, Turn; // metres; its center; degrees
    Color Tint{1, 1, 1, 1};
    Tinted By = Tinted::Never;
    int Times = 1; // repeats the piece: each copy is moved by Step, and swung round the mesh's upright axis by Spin degrees
    Vector3 Step;
    float Spin = 0;
};

void Check(const MeshPiece& piece, Problems& problems);

std::shared_ptr<Mesh> JoinPieces(std::string_view name, const std::vector<MeshPiece>& pieces);

inline constexpr Color StandIn{1, 0, 0.8f, 1}; // broken meshes and materials are drawn in this color, and logged

} // namespace Vantor::Platform
