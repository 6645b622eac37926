/*
 * Gives each query a constant bit mask, one bit per layer number, built by MaskOf at compile time.
 * A combined mask is the bitwise or of its parts, so one query can accept several layers.
 */
#pragma once

#include "core/utility/Layers.h"
#include "platform/scene/Object.h"

namespace Vantor {

// The layer masks that gameplay queries use.
struct LayerMasks {
    // Obstacles joins bits 7, 8 and 18: 128 + 256 + 262144 = 262528.
    static constexpr LayerMask Water = MaskOf(Layer::Water), Ground = MaskOf(Layer::Ground), Walls = MaskOf(Layer::Walls),
                               Characters = MaskOf(Layer::Character), Bushes = MaskOf(Layer::Bushes), Props = MaskOf(Layer::Props),
                               Minimap = MaskOf(Layer::Minimap), Cars = MaskOf(Layer::Cars), TagLayer = MaskOf(Layer::TagLayer),
                               Farmable = MaskOf(Layer::Farmable), MinimapEdge = MaskOf(Layer::MinimapEdge),
                               Obstacles = Ground | Walls | Farmable;

    static void SetLayerRecursive(Object& object, Layer layer) { object.SetLayer(std::to_underlying(layer), true); }
};

} // namespace Vantor
