/*
 * Turns interface components into coloured triangles and tells their canvas when to draw them
 * again. A setter compares, stores and calls MarkChanged, which marks the triangles stale and
 * queues the graphic through MarkMoved; MarkBelow uses MarkMoved alone, which keeps the triangles.
 * The Build overrides append vertices, six to a quad, in the frame of the graphic's own rectangle.
 * Changes that can alter the draw steps, such as enabling a graphic or giving it a material, go to
 * Canvas::MarkTree.
 */
#include "platform/ui/Graphic.h"

#include "platform/ui/Cut.h"
#include "platform/ui/DrawList.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Sheet.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Platform {

void Graphic::SetColor(Color color) {
    if (color == _color) return;
    _color = color;
    MarkChanged();
}

// The copy keeps later edits away from other graphics that share the material. SetMaterial clears
// the flag, so the next call after it copies again.
Material& Graphic::OwnMaterial() {
    if (!_ownsMaterial) {
        _material = _material ? _material->Copy() : std::make_shared<Material>();
        if (_material->Family.empty()) _material->Family = "Interface";
        _ownsMaterial = true;
        MarkChanged();
    }
    return *_material;
}

void Graphic::SetMaterial(std::shared_ptr<Material> material) {
    // Handing back the present material, even the graphic's own copy, changes nothing and keeps
    // its ownership.
    if (material == _material) return;
    _material = std::move(material);
    _ownsMaterial = false;
    MarkChanged();
    if (Canvas* canvas = _canvas.Get()) canvas->MarkTree(); // a material needs its own draw step
}

void Graphic::MarkChanged() {
    _isStale = true;
    MarkMoved();
}

void Graphic::MarkMoved() {
    if (_isWaiting || !_canvas) return; // a graphic that was never drawn is built when its canvas is assembled
    _isWaiting = true;
    DrawAgain(*this);
}

// Starts with the object's own graphic and goes through the whole subtree, inactive children
// included.
void Graphic::MarkBelow(const Object& object) {
    if (auto* graphic = object.Find<Graphic>()) graphic->MarkMoved();
    for (const Object* child : object.Children()) MarkBelow(*child);
}

static void MarkTree(const Object& object) {
    if (Canvas* canvas = Canvas::Of(object)) canvas->MarkTree();
}

void Graphic::OnEnabled() { MarkTree(GetObject()); }

void Graphic::OnDisabled() { MarkTree(GetObject()); }

Rect Graphic::Place() const {
    const auto* place = GetObject().Find<Rectangle>();
    return place ? place->Local() : Rect();
}

// Two triangles, from the lower left to the upper right.
static void AddQuad(std::vector<UiVertex>& into, Vector2 from, Vector2 to, Vector2 uvFrom, Vector2 uvTo, Color tint) {
    // From a, the lower left, the corners run b upper left, c upper right, d lower right; both
    // triangles share the diagonal from a to c.
    UiVertex a{from, tint, {uvFrom}}, b{{from.x, to.y}, tint, {Vector2(uvFrom.x, uvTo.y)}}, c{to, tint, {uvTo}},
        d{{to.x, from.y}, tint, {Vector2(uvTo.x, uvFrom.y)}};
    into.insert(into.end(), {a, b, c, a, c, d});
}

void Image::SetSprite(std::shared_ptr<const Sprite> sprite) {
    if (sprite == _sprite) return;
    _sprite = std::move(sprite);
    MarkChanged();
    // WantedWidth and WantedHeight depend on the sprite, so the layouts around the image must be
    // measured again.
    MarkLayout(Rectangle::Of(*this));
}

void Image::SetFilled(float fraction) {
    // Clamped before the comparison, so 1.5 on a full image counts as no change.
    fraction = Clamp01(fraction);
    if (fraction == _filled) return;
    _filled = fraction;
    MarkChanged();
}

void Image::SetDirection(FillFrom from) {
    if (from == _direction) return;
    _direction = from;
    MarkChanged();
}

void Image::SetNativeSize() {
    if (_sprite) Rectangle::Of(*this).SetSize(_sprite->PixelSize);
}

static bool IsStretched(const Sprite& sprite) { return sprite.Border != std::array<float, 4>{}; }

// A sprite with borders asks for no size of its own, as it can stretch to what it is given.
float Image::WantedWidth() const { return _sprite && !IsStretched(*_sprite) ? _sprite->PixelSize.x : 0; }

float Image::WantedHeight() const { return _sprite && !IsStretched(*_sprite) ? _sprite->PixelSize.y : 0; }

// Where a nine-slice sprite is cut along one axis: in units, and in shares of its picture.
struct Stops {
    std::array<float, 4> At, Share;
};

// The outer stops lie one margin beyond the rectangle, since the picture in the sheet includes
// that margin. With from 0, size 100, pixels 40, margin 2 and borders of 10, At is -2, 10, 90, 102
// and Share is 0, 12/44, 32/44, 1.
static Stops StopsOf(float from, float size, float pixels, float margin, float before, float after) {
    // Borders wider than the rectangle shrink together: 10 and 10 in a size of 10 become 5 each,
    // which leaves the middle empty.
    float borders = before + after, squeeze = borders > size && borders > 0 ? size / borders : 1;
    float all = pixels + 2 * margin;
    return {{from - margin, from + before * squeeze, from + size - after * squeeze, from + size + margin},
        {0, (margin + before) / all, (margin + pixels - after) / all, 1}};
}

void Image::Build(std::vector<UiVertex>& into) const {
    Rect place = Place();
    Vector2 end = place.Min + place.Size;
    if (!_sprite) {
        AddQuad(into, place.Min, end, Sheet::White, Sheet::White, GetColor());
    } else if (!IsStretched(*_sprite)) {
        // The margin grows with the picture: 2 of 50 pixels become 4 units on a rectangle 100
        // wide.
        Vector2 pixels = _sprite->PixelSize, margin = place.Size * Vector2(_sprite->Margin / pixels.x, _sprite->Margin / pixels.y);
        AddQuad(into, place.Min - margin, end + margin, _sprite->InSheet.Min, _sprite->InSheet.Min + _sprite->InSheet.Size, GetColor());
    } else {
        auto [left, right, bottom, top] = _sprite->Border;
        const Rect& sheet = _sprite->InSheet;
        Stops x = StopsOf(place.Min.x, place.Size.x, _sprite->PixelSize.x, _sprite->Margin, left, right);
        Stops y = StopsOf(place.Min.y, place.Size.y, _sprite->PixelSize.y, _sprite->Margin, bottom, top);
        auto uv = [&](size_t column, size_t row) { return sheet.Min + sheet.Size * Vector2(x.Share[column], y.Share[row]); };
        for (size_t row = 0; row < 3; ++row) {
            for (size_t column = 0; column < 3; ++column)
                AddQuad(into, {x.At[column], y.At[row]}, {x.At[column + 1], y.At[row + 1]}, uv(column, row), uv(column + 1, row + 1),
                    GetColor());
        }
    }
    CutToFilled(into, Place(), _filled, _direction);
}

void CameraImage::SetImage(std::shared_ptr<RenderImage> image) {
    if (image == _image) return;
    _image = std::move(image);
    MarkChanged();
    MarkTree(GetObject());
}

void CameraImage::Build(std::vector<UiVertex>& into) const {
    Rect place = Place();
    if (_image) AddQuad(into, place.Min, place.Min + place.Size, Vector2(0), Vector2(1), GetColor());
}

// Corners are mitred; at sharp ones the mitre is limited to one width.
void Polyline::Build(std::vector<UiVertex>& into) const {
    if (Points.size() < 2) return;
    auto across = [&](size_t from) { // the normal of the stretch that begins there
        Vector2 along = Normalize(Points[from + 1] - Points[from]);
        return Vector2(-along.y, along.x);
    };
    auto corner = [&](size_t i) {
        if (i == 0) return across(0) * (Width / 2);
        if (i == Points.size() - 1) return across(i - 1) * (Width / 2);
        Vector2 middle = Normalize(across(i - 1) + across(i));
        // The dot product is the cosine of half the turn. With Width 8, a right angle gives 4 /
        // 0.71, about 5.7; from a turn of 120 degrees on, the floor of 0.5 holds the offset at 8.
        return middle * (Width / 2 / std::max(Dot(middle, across(i)), 0.5f));
    };
    for (size_t i = 0; i + 1 < Points.size(); ++i) {
        // Neighbouring stretches get the same offset at the point they share, so their quads meet
        // without a gap.
        Vector2 start = corner(i), end = corner(i + 1);
        auto at = [&](Vector2 position) { return UiVertex{position, GetColor(), {Sheet::White}}; };
        UiVertex a = at(Points[i] - start), b = at(Points[i] + start), c = at(Points[i + 1] + end), d = at(Points[i + 1] - end);
        into.insert(into.end(), {a, b, c, a, c, d});
    }
}

} // namespace Vantor::Platform
