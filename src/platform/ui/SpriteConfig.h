#pragma once

#include "platform/math/Math.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

struct Sprite;

// One stroke of a drawn sprite. Lengths in canvas units, from the sprite's middle.
struct SpriteShape {
    Vector2 At, Size{64};
    float Corner = 0; // radius; half its height makes a disc or a pill of it
    std::vector<Vector2> Points; // a silhouette in place of the box, around `At`; `Corner` then makes it rounder and larger
    float Turn = 0; // degrees, clockwise
    float Line = 0; // draws its edge alone, that wide: a ring
    Color Fill{1, 1, 1, 1};
    std::optional<Color> Low; // a gradient: `Fill` at its top runs to this
    float EdgeWidth = 0; // a line along the inside of its edge
    Color Edge{1, 1, 1, 1};
};

// A sprite that is drawn from shapes when the game starts, so nobody has to paint it.
struct SpriteConfig {
    std::string Id;
    Vector2 Size{64};
    float Border = 0; // from each side: what keeps its size while the rest is stretched; 0: all grows alike
    float PixelsPerUnit = 100; // in the world
    float Shadow = 0; // how far a soft shadow reaches
    Vector2 ShadowOffset{0, -3};
    Color ShadowColor{0, 0, 0, 0.35f};
    std::vector<SpriteShape> Shapes; // the first one lies lowest
};

std::shared_ptr<const Sprite> DrawSprite(const SpriteConfig& config);
std::shared_ptr<const Sprite> FindSprite(std::string_view name); // of that record, drawn once; none: there is none

void PaintSprites(); // those that wait, into Pictures(): without a screen none is ever painted

} // namespace Vantor::Platform
