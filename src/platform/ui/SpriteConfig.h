#pragma once

#include "platform/math/Math.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

struct Sprite;

// One shape of a generated sprite. Lengths are in canvas units, from the sprite's middle.
struct SpriteShape {
    Vector2 At, Size{64};
    float Corner = 0; // radius; half the height makes a disc or a pill
    std::vector<Vector2> Points; // a polygon around `At` instead of the box; `Corner` then rounds and enlarges it
    float Turn = 0; // degrees, clockwise
    float Line = 0; // if set, only the outline is drawn, this wide
    Color Fill{1, 1, 1, 1};
    std::optional<Color> Low; // the bottom color of a gradient from `Fill` at the top
    float EdgeWidth = 0; // a line along the inside of its edge
    Color Edge{1, 1, 1, 1};
};

// A sprite that is generated from shapes when the game starts.
struct SpriteConfig {
    std::string Id;
    Vector2 Size{64};
    float Border = 0; // the width on each side that is not stretched; 0 stretches all of it
    float PixelsPerUnit = 100; // in the world
    float Shadow = 0; // how far a soft shadow reaches
    Vector2 ShadowOffset{0, -3};
    Color ShadowColor{0, 0, 0, 0.35f};
    std::vector<SpriteShape> Shapes; // drawn in order, the first at the back
};

std::shared_ptr<const Sprite> DrawSprite(const SpriteConfig& config);
std::shared_ptr<const Sprite> FindSprite(std::string_view name); // cached; null if there is no such record

void PaintSprites(); // paints the waiting sprites into Pictures(); never called in a headless run

} // namespace Vantor::Platform
