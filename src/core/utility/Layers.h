#pragma once

#include "platform/physics/Physics.h"

#include <array>
#include <concepts>
#include <cstdint>
#include <utility>

namespace Vantor {

enum class Layer : uint8_t {
    Default = 0,
    TransparentFX = 1,
    IgnoreRaycast = 2,
    Water = 4,
    UI = 5,
    Ground = 7,
    Walls = 8,
    Character = 9,
    CharacterBones = 10,
    Bushes = 11,
    Projectile = 12,
    OnlyWallsCollision = 13,
    Props = 14,
    Minimap = 15,
    Cars = 16,
    TagLayer = 17,
    Farmable = 18,
    Items = 19,
    Outlined = 20,
    MinimapEdge = 21,
    FarRendered = 22,
    Fences = 23
};

constexpr Platform::LayerMask MaskOf(std::same_as<Layer> auto... layers) {
    return (0u | ... | (1u << std::to_underlying(layers)));
} // MaskOf(Layer::Ground, Layer::Walls)

inline constexpr std::array<Platform::LayerMask, 32> LayersMeet = {0x000D4781, 0, 0x00010200, 0, 0, 0, 0, 0x000D4601, 0x000D6601,
    0x00854B85, 0x00044181, 0x00010200, 0, 0x00000100, 0x00054781, 0, 0x00854B85, 0, 0x000D4781, 0x00040181, 0, 0, 0, 0x00010200, 0, 0, 0,
    0, 0, 0, 0, 0};

constexpr bool LayersAgree() {
    for (int a = 0; a < 32; ++a)
        for (int b = 0; b < 32; ++b)
            if ((LayersMeet[a] >> b & 1) != (LayersMeet[b] >> a & 1)) return false;
    return true;
}

static_assert(LayersAgree());

} // namespace Vantor
