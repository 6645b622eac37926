#pragma once

#include "platform/ui/Canvas.h"
#include "ui/root/UIElement.h"

#include <string>
#include <vector>

namespace Vantor {

// The views of a level. Each pack gets a canvas of its own, above that of the pack before.
struct UIElementsPack {
    struct Pack {
        std::vector<const UIElement*> Elements; // in the order in which they are made and drawn
    };

    std::string Id;
    const Canvas* CanvasPrefab = nullptr;
    std::vector<Pack> ElementPacks;
    int HudCanvasIndex = 0; // the pack that holds the stick and the rest of the HUD
};

} // namespace Vantor
