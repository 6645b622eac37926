#pragma once

#include "platform/look/Material.h"

#include <filesystem>
#include <memory>
#include <optional>

namespace Vantor::Platform {

struct Bloom {
    bool Active = false;
    float Threshold = 1, Intensity = 0.3f, Scatter = 0.7f;
};

// The lighting, fog and sky of the current level. The day-night cycle writes them.
struct Environment {
    static inline bool FogOn = true;
    static inline Color FogColor{0.812f, 0.89f, 0.918f, 1};
    static inline float FogStart = 40, FogEnd = 150; // metres from the camera
    static inline Color AmbientSky{0.592f, 0.686f, 0.847f, 1}, AmbientEquator{0.69f, 0.616f, 0.651f, 1},
        AmbientGround{0.435f, 0.369f, 0.325f, 1};
    static inline std::shared_ptr<Material> Sky;
    static inline std::optional<Bloom> Glow = Bloom{};
    static inline int Quality = 2; // 0: simple meshes, and no shadows but those right below things; 1: shadows; 2: also anti-aliasing
};

struct Drawing {
    static void SaveScreenshot(const std::filesystem::path& file); // the finished frame, UI included, as PNG; also without a window
    static int Calls(); // the draw calls of the last picture; the budget on phones is 150
    static int Triangles(); // those of the last picture, including its shadows
};

} // namespace Vantor::Platform
