/*
 * Walks from a widget up to the root and gathers what its ancestors impose on it. Groups combine
 * into one opacity and two switches; each enabled mask adds clipping planes, one for each edge of
 * its outline in world space. Hides then tests a point against those planes.
 */
#include "platform/ui/Surroundings.h"

#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Platform {

// The outline of a mask, clockwise: four corners, or more for a rounded sprite.
static void AddOutline(const Mask& mask, std::vector<Vector3>& into) {
    constexpr int Steps = 5; // of a round corner
    const Object& object = mask.GetObject();
    // Only a stencil mask takes its round corners from its image; other kinds clip to the plain
    // rectangle.
    const auto* image = mask.Kind == ClipKind::Stencil ? object.Find<Image>() : nullptr;
    Rect place = Rectangle::Of(mask).Local();
    float radius = image && image->GetSprite() ? image->GetSprite()->Corner : 0;
    radius = std::min({radius, place.Size.x / 2, place.Size.y / 2});
    const Matrix4& matrix = object.LocalToWorld();
    for (int corner = 0; corner < 4; ++corner) { // lower left, upper left, upper right, lower right
        Vector2 side(corner < 2 ? -1.0f : 1.0f, corner == 1 || corner == 2 ? 1.0f : -1.0f);
        Vector2 center = place.Min + place.Size * 0.5f + side * (place.Size * 0.5f - Vector2(radius));
        for (int step = 0; step <= (radius > 0 ? Steps : 0); ++step) {
            // The lower left corner starts at 180 degrees, straight down, and ends at 270, to the
            // left. Each round corner adds six points, so a rounded mask yields 24 planes.
            float angle = (180 + 90 * float(corner) + 90 * float(step) / Steps) * ToRadians; // clockwise, from below
            Vector2 point = center + Vector2(std::sin(angle), std::cos(angle)) * radius;
            into.push_back(matrix.Point({point.x, point.y, 0}));
        }
    }
}

Surroundings::Surroundings(const Object& widget) {
    static std::vector<Side> sides;
    static std::vector<Vector3> outline;
    sides.clear();
    for (const Object* object = &widget; object; object = object->Parent()) {
        if (const auto* group = object->Find<AlphaGroup>(); group && group->IsEnabled()) {
            // Nested groups multiply: 0.5 within 0.5 leaves 0.25. A switch that is off in one
            // group stays off whatever the others say.
            Alpha *= group->Alpha();
            IsInteractable &= group->IsInteractable();
            BlocksPointer &= group->BlocksPointer();
        }
        const auto* mask = object == &widget ? nullptr : object->Find<Mask>();
        if (!mask || !mask->IsEnabled()) continue;
        outline.clear();
        AddOutline(*mask, outline);
        for (size_t i = 0; i < outline.size(); ++i) {
            // The normal points inward because the outline runs clockwise; the other direction
            // would hide the inside. Its length does not matter, as Hides looks only at the sign.
            // Two equal points in a row give a zero normal, which hides nothing.
            Vector3 from = outline[i], inward = Cross(outline[(i + 1) % outline.size()] - from, object->Forward());
            sides.push_back({inward, -Dot(inward, from)});
        }
    }
    Cuts = sides;
}

bool Surroundings::Hides(Vector3 point) const {
    // One plane is enough to hide a point, so only what lies within all the masks stays visible.
    return std::ranges::any_of(Cuts, [&](const Side& side) { return Dot(side.Normal, point) + side.Distance < 0; });
}

} // namespace Vantor::Platform
