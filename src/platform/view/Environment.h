#pragma once

#include "platform/view/Material.h"

#include <filesystem>
#include <memory>
#include <optional>

namespace Vantor::Platform {

struct Bloom {
    bool Active = false;
    float Threshold = 1, Intensity = 0.3f, Scatter = 0.7f;
};

struct Environment {
    static inline bool FogOn = true;
    static inline Color FogColor;
    static inline float FogStart = 40, FogEnd = 150;
    static inline Color AmbientSky, AmbientEquator, AmbientGround;
    static inline std::shared_ptr<Material> Sky;
    static inline std::optional<Bloom> Glow = Bloom{};
    static inline int Quality = 2;
};

struct Drawing {
    static void SaveScreenshot(const std::filesystem::path& file);
}; // the finished frame, UI included, as PNG

} // namespace Vantor::Platform
