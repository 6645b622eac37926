#pragma once

#include <cstdint>
#include <string>

namespace Vantor::Platform {

// One program each: with one for all, every pixel would pay for everybody's branches.
enum class Look : uint8_t {
    Plain, // lit; colors by the mesh
    Striped, // cloth, sheet metal, crossings
    Laid, // slabs, bricks, planks, tiles
    Soil, // grass, earth, sand, asphalt
    Water,
    Wall, // houses with windows
    Paint, // cars whose pattern rolls
    Flat, // unlit
    Mark // outlines and silhouettes
};
inline constexpr Look SharingLooks[] = {Look::Plain, Look::Striped, Look::Laid, Look::Soil}; // different shapes can share a call
inline constexpr int Looks = 9;

// The texts of all programs. Colors are squared on their way in and lit, the root is taken at the end.
struct ShaderText {
    std::string Vertex, Fragment;
};

ShaderText SolidShader(Look look, bool isTogether = false); // together: several shapes in one call
ShaderText ShadowShader(bool isTogether);
ShaderText ContactShader(); // the soft dark where things stand
ShaderText SkyShader();

// Pictures and letters.
enum class SheetLook : uint8_t {
    Plain, // the UI
    World, // sprites, texts, lines, trails
    Highlight, // images over which a shine runs, by their second coordinates
    Blur, // shows what lies below it, out of focus
    Map // the map of the city: its picture holds numbers of districts and kinds
};
inline constexpr int SheetLooks = 5;
ShaderText SheetShader(SheetLook look);

} // namespace Vantor::Platform
