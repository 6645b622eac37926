/*
 * Turns sprite records into pictures in two stages. FindSprite and DrawSprite reserve a place in
 * the Pictures sheet and queue the work, so a sprite's size and texture coordinates are known at
 * once. PaintSprites later computes each queued texel from signed distances to the shapes and
 * empties the queue. The cache, the queue and the sheet refer to the same places, so a reset
 * clears all three together.
 */
#include "platform/ui/SpriteConfig.h"

#include "platform/base/Log.h"
#include "platform/base/Reset.h"
#include "platform/content/Content.h"
#include "platform/look/Material.h"
#include "platform/ui/Sheet.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <map>

namespace Vantor::Platform {

namespace {

constexpr float SoftEdge = 1; // units of margin for the anti-aliased edge

// Holds its own copy of the record, so painting does not depend on the caller's config still being
// there.
struct Unpainted {
    SpriteConfig Config;
    Sheet::Place Place;
    int Width, Height;
    float Margin;
};

std::vector<Unpainted> unpainted;

// Small sprites get 1.5 texels a unit, to stay sharp on large screens. Large ones would fill the sheet at that rate.
float TexelsPerUnit(const SpriteConfig& config) { return std::clamp(144 / std::max(config.Size.x, config.Size.y), 1.0f, 1.5f); }

// The signed distance from a rounded box; negative inside.
float BoxDistance(Vector2 point, Vector2 size, float corner) {
    // A radius beyond half the shorter side would turn the box inside out, so it is cut to that.
    corner = std::min({corner, size.x / 2, size.y / 2});
    Vector2 out(std::abs(point.x) - size.x / 2 + corner, std::abs(point.y) - size.y / 2 + corner);
    // The first part counts outside the box, the second inside. With a size of 64 and no corner,
    // the point (40, 0) gives 8 and the middle gives -32.
    return Vector2(std::max(out.x, 0.0f), std::max(out.y, 0.0f)).Length() + std::min(std::max(out.x, out.y), 0.0f) - corner;
}

// Takes the distance to the nearest edge and gets the sign by counting the edges that a ray to the
// right crosses: an odd count means inside.
float SilhouetteDistance(Vector2 point, const std::vector<Vector2>& points) {
    float nearest = std::numeric_limits<float>::max();
    bool isInside = false;
    for (size_t i = 0, before = points.size() - 1; i < points.size(); before = i++) {
        Vector2 from = points[before], edge = points[i] - from, way = point - from;
        // The lower bound avoids a division by zero when two neighbouring points are equal.
        float along = Clamp01(Dot(way, edge) / std::max(Dot(edge, edge), 1e-6f));
        nearest = std::min(nearest, (way - edge * along).Length());
        bool crosses = (from.y > point.y) != (points[i].y > point.y);
        // An edge that crosses has ends at different heights, so edge.y is not zero here.
        if (crosses && point.x < from.x + edge.x * (point.y - from.y) / edge.y) isInside = !isInside;
    }
    return isInside ? -nearest : nearest;
}

// Turns the point counterclockwise, which has the same effect as turning the shape clockwise: at
// 90 degrees (1, 0) becomes (0, 1).
Vector2 InShape(Vector2 point, const SpriteShape& shape) {
    Vector2 p = point - shape.At;
    if (shape.Turn == 0) return p;
    float sine = std::sin(shape.Turn * ToRadians), cosine = std::cos(shape.Turn * ToRadians);
    return {p.x * cosine - p.y * sine, p.x * sine + p.y * cosine};
}

float DistanceTo(Vector2 inShape, const SpriteShape& shape) {
    float distance =
        shape.Points.empty() ? BoxDistance(inShape, shape.Size, shape.Corner) : SilhouetteDistance(inShape, shape.Points) - shape.Corner;
    // The outline lies within the shape, from its edge inwards. With a line of 4, distances of 0
    // and -4 both become 0, and -2 in the middle of the line stays -2.
    return shape.Line > 0 ? std::abs(distance + shape.Line / 2) - shape.Line / 2 : distance;
}

// A ramp one texel wide: 1 from half a texel inside the edge, 0 from half a texel outside, 0.5 on
// it.
float Coverage(float distance, float texelsPerUnit) { return Clamp01(0.5f - distance * texelsPerUnit); }

// Blends colors whose alpha is not multiplied in. Half transparent over half transparent gives an
// alpha of 0.75, with two thirds of the color from the top.
Color Over(Color top, Color below) {
    float alpha = top.a + below.a * (1 - top.a);
    if (alpha <= 0) return top; // keeps the color, which filtering blends into its neighbours
    return Lerp(below, top, top.a / alpha).WithAlpha(alpha);
}

// Treats all shapes as one silhouette, so overlapping shapes do not darken the shadow twice. Needs
// a Shadow above 0, as it divides by it.
Color ShadowAt(Vector2 point, const SpriteConfig& config) {
    float distance = std::numeric_limits<float>::max();
    for (const SpriteShape& shape : config.Shapes)
        distance = std::min(distance, DistanceTo(InShape(point - config.ShadowOffset, shape), shape));
    // Runs from 1 at Shadow units inside the silhouette through 0.5 on its edge to 0 at Shadow
    // units outside; the next line smooths both ends.
    float fade = Clamp01(0.5f - distance / config.Shadow / 2);
    return config.ShadowColor.WithAlpha(config.ShadowColor.a * fade * fade * (3 - 2 * fade));
}

Color ColorAt(Vector2 point, const SpriteConfig& config, float texelsPerUnit) {
    // Starts transparent but in the first shape's color, so that filtering at the rim does not mix
    // in a foreign one.
    Color color = config.Shapes.empty() ? Color{1, 1, 1, 0} : config.Shapes.front().Fill.WithAlpha(0);
    if (config.Shadow > 0) color = Over(ShadowAt(point, config), color);
    for (const SpriteShape& shape : config.Shapes) {
        Vector2 place = InShape(point, shape);
        float distance = DistanceTo(place, shape), coverage = Coverage(distance, texelsPerUnit);
        if (coverage <= 0) continue;
        // Size.y spans the gradient for polygons too, even though their outline comes from Points.
        Color fill = shape.Low ? Lerp(*shape.Low, shape.Fill, Clamp01(place.y / shape.Size.y + 0.5f)) : shape.Fill;
        if (shape.EdgeWidth > 0) {
            // Whatever the shape no longer covers once it is shrunk by EdgeWidth belongs to the
            // edge line.
            float edge = 1 - Coverage(distance + shape.EdgeWidth, texelsPerUnit);
            fill = Over(shape.Edge.WithAlpha(shape.Edge.a * edge), fill);
        }
        color = Over(fill.WithAlpha(fill.a * coverage), color);
    }
    return color;
}

void Paint(const Unpainted& sprite) {
    float texelsPerUnit = TexelsPerUnit(sprite.Config);
    Vector2 corner = -sprite.Config.Size / 2 - Vector2(sprite.Margin);
    for (int y = 0; y < sprite.Height; ++y) {
        uint8_t* texel = Pictures().At(sprite.Place.X, sprite.Place.Y + y);
        for (int x = 0; x < sprite.Width; ++x) {
            // Samples the middle of each texel, hence the 0.5.
            Color color = ColorAt(corner + Vector2(float(x) + 0.5f, float(y) + 0.5f) / texelsPerUnit, sprite.Config, texelsPerUnit);
            for (float part : {color.r, color.g, color.b, color.a}) *texel++ = uint8_t(Clamp01(part) * 255 + 0.5f);
        }
    }
}

} // namespace

std::shared_ptr<const Sprite> DrawSprite(const SpriteConfig& config) {
    auto sprite = std::make_shared<Sprite>();
    sprite->Name = config.Id;
    sprite->PixelSize = config.Size;
    sprite->PixelsPerUnit = config.PixelsPerUnit;
    sprite->Border.fill(config.Border);
    sprite->Margin = SoftEdge;
    // The margin is the same on all sides, so it takes the larger part of the offset. A shadow of
    // 6 with an offset of (0, -3) gives 1 + 6 + 3 = 10.
    if (config.Shadow > 0) sprite->Margin += config.Shadow + std::max(std::abs(config.ShadowOffset.x), std::abs(config.ShadowOffset.y));
    if (!config.Shapes.empty()) sprite->Corner = config.Shapes.front().Corner;

    Vector2 texels = (config.Size + Vector2(2 * sprite->Margin)) * TexelsPerUnit(config);
    // Rounded up so that no part is cut off. A sprite of 64 units without a shadow takes (64 + 2)
    // * 1.5 = 99 texels.
    int width = int(std::ceil(texels.x)), height = int(std::ceil(texels.y));
    if (auto place = Pictures().Take(width, height)) {
        sprite->InSheet = Sheet::Share(*place, width, height);
        unpainted.push_back({config, *place, width, height, sprite->Margin});
    } else {
        // The sprite is still returned, without a place and without being queued. FindSprite
        // caches it like the others, so it does not try again before a reset.
        LogError("The sheet of pictures is full: " + config.Id);
    }
    return sprite;
}

std::shared_ptr<const Sprite> FindSprite(std::string_view name) {
    static std::map<std::string, std::shared_ptr<const Sprite>, std::less<>> drawn;
    // A static initializer, so the reset handler is registered just once, on the first call.
    [[maybe_unused]] static bool isCleared = (OnReset([] {
        drawn.clear();
        unpainted.clear();
        Pictures().Clear();
    }),
        true);
    if (auto found = drawn.find(name); found != drawn.end()) return found->second;
    const auto* config = Content::Find<SpriteConfig>(name);
    // A missing record is not cached, so the next call looks for it again.
    return config ? drawn.emplace(name, DrawSprite(*config)).first->second : nullptr;
}

void PaintSprites() {
    for (const Unpainted& sprite : unpainted) Paint(sprite);
    unpainted.clear();
}

} // namespace Vantor::Platform
