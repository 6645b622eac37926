#pragma once

#include <cstdint>
#include <string>

namespace Vantor::Platform {

// One program each: with one for all, every pixel would pay for everybody's branches.
enum class Look : uint8_t {
    Plain, // lit; colors by the mesh
    Patterned, // lit, with joints or stripes
    Wall, // houses with windows
    Paint, // cars whose pattern rolls
    Flat, // unlit
    Mark // outlines and silhouettes
};
inline constexpr int Looks = 6;

// The texts of all programs. Colors are squared on their way in and lit, the root is taken at the end.
struct ShaderText {
    std::string Vertex, Fragment;
};

ShaderText SolidShader(Look look);
ShaderText ShadowShader();
ShaderText ContactShader(); // the soft dark where things stand
ShaderText SkyShader();
ShaderText SheetShader(bool isInWorld); // pictures and letters: the UI; in the world sprites, texts, lines, trails

} // namespace Vantor::Platform
