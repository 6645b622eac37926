#pragma once

#include "platform/physics/Physics.h"

#include <array>
#include <concepts>
#include <cstdint>
#include <utility>

namespace Vantor {

// The layers of objects. Stored masks use the numbers, so they must not change. Layers that MakeLayersMeet leaves out collide with nothing,
// and serve only queries and cameras.
enum class Layer : uint8_t {
    Default = 0, // solid things without a layer of their own
    TransparentFX = 1,
    IgnoreRaycast = 2, // triggers that no query may find: the bat, hit triggers
    Water = 4,
    UI = 5,
    Ground = 7, // streets and terrain; nothing overhead, because points are also projected onto it from below
    Walls = 8, // houses, walls, what can be climbed
    Character = 9, // the capsules of living people; also zones that stop cars but not bullets
    CharacterBones = 10, // ragdolls, which must not lift cars or block people
    Bushes = 11,
    Projectile = 12, // bullets and grenades, which hit by casts
    OnlyWallsCollision = 13,
    Props = 14, // street furniture and its pieces
    Minimap = 15,
    Cars = 16, // with all their parts, torn-off ones too
    TagLayer = 17, // marks what a surface is made of
    Farmable = 18, // what can be harvested, heavy items
    Items = 19, // rewards, dropped guns, carried goods: they pass through each other, people and cars
    Outlined = 20,
    MinimapEdge = 21,
    FarRendered = 22,
    Fences = 23, // district walls and race borders: unlike walls, traffic ignores them
};

constexpr Platform::LayerMask MaskOf(std::same_as<Layer> auto... layers) { // MaskOf(Layer::Ground, Layer::Walls)
    return (0u | ... | (1u << std::to_underlying(layers)));
}

constexpr std::array<Platform::LayerMask, 32> MakeLayersMeet() {
    using enum Layer;
    std::array<Platform::LayerMask, 32> meets{};
    auto meet = [&](Layer layer, std::same_as<Layer> auto... others) {
        meets[std::to_underlying(layer)] |= MaskOf(others...);
        ((meets[std::to_underlying(others)] |= MaskOf(layer)), ...);
    };
    meet(Default, Default, Ground, Walls, Character, CharacterBones, Props, Cars, Farmable, Items);
    meet(Ground, Character, CharacterBones, Props, Cars, Farmable, Items);
    meet(Walls, Character, CharacterBones, OnlyWallsCollision, Props, Cars, Farmable, Items);
    meet(Character, Character, IgnoreRaycast, Bushes, Props, Cars, Farmable, Fences);
    meet(CharacterBones, Props, Farmable);
    meet(Props, Props, Cars, Farmable);
    meet(Cars, Cars, IgnoreRaycast, Bushes, Farmable, Fences);
    meet(Farmable, Farmable, Items);
    return meets;
}

inline constexpr std::array<Platform::LayerMask, 32> LayersMeet = MakeLayersMeet();

void SetUpLayers(); // registers the names for content files, and gives the collision table to the physics

} // namespace Vantor
