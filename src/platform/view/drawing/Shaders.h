#pragma once

#include <cstdint>
#include <string>

namespace Vantor::Platform {

// Each look has its own program: in a shared one, every pixel would pay for all the branches.
enum class Look : uint8_t {
    Plain, // lit; colors by the mesh
    Striped, // cloth, sheet metal, crossings
    Laid, // slabs, bricks, planks, tiles
    Soil, // grass, earth, sand, asphalt
    Wall, // houses with windows
    Foot, // of something see-through: its lowest part stays solid
    Water,
    Paint, // cars whose pattern rolls
    Flat, // unlit
    Mark // outlines and silhouettes
};
inline constexpr Look SharingLooks[] = {
    Look::Plain, Look::Striped, Look::Laid, Look::Soil, Look::Wall, Look::Foot}; // different shapes can share a call
inline constexpr int Looks = 10;

// The source of a program. Colors are squared before lighting and the root is taken at the end, as a cheap gamma correction.
struct ShaderText {
    std::string Vertex, Fragment;
};

ShaderText SolidShader(Look look, bool isTogether = false); // together: several shapes in one call
ShaderText ShadowShader(bool isTogether);
ShaderText ContactShader(); // contact shadows
ShaderText SkyShader();

// Pictures and letters.
enum class SheetLook : uint8_t {
    Plain, // the UI
    World, // sprites, texts, lines, trails
    Highlight, // images with a moving shine, placed by their second texture coordinates
    Blur, // shows what lies below it, out of focus
    Map // the map of the city: its picture holds numbers of districts and kinds
};
inline constexpr int SheetLooks = 5;
ShaderText SheetShader(SheetLook look);

} // namespace Vantor::Platform
