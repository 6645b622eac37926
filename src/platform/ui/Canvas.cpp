/*
 * Fits the tree of UI canvases to a camera or the window and converts between pixels and world
 * points. Enabled canvases register in one list, which FitAll refits and Active sorts for drawing.
 * A nested canvas leaves placement, pixel size and conversions to the outermost one and has its
 * own size and, if set, order. Changes to the hierarchy or to an alpha group mark what has to be
 * drawn anew.
 */
#include "platform/ui/Canvas.h"

#include "platform/base/Reset.h"
#include "platform/device/Window.h"
#include "platform/ui/DrawList.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Layout.h"

#include <algorithm>
#include <vector>

namespace Vantor::Platform {

static Renewed<std::vector<Canvas*>> active;

Canvas::Canvas() = default;

Canvas::~Canvas() = default;

// Inactive canvases count too, so an object belongs to the same canvas while that is switched off.
Canvas* Canvas::Of(const Object& object) { return object.FindUp<Canvas>(Inactive::Include); }

static Canvas* Above(const Canvas& canvas) {
    // Starts at the parent, because a search from the canvas's own object would find the canvas
    // itself.
    const Object* parent = canvas.GetObject().Parent();
    return parent ? Canvas::Of(*parent) : nullptr;
}

const Canvas& Canvas::Top() const {
    const Canvas* above = Above(*this);
    return above ? above->Top() : *this;
}

int Canvas::Order() const {
    if (_order) return *_order;
    const Canvas* above = Above(*this);
    return above ? above->Order() : 0;
}

void Canvas::SetCamera(Ref<Camera> camera) {
    _camera = camera;
    if (!GetObject().IsOutside()) Fit();
}

static Vector2 PixelsOf(const Camera* camera) { return camera ? camera->PixelSize() : Window::Current().PixelSize(); }

Vector2 Canvas::PixelSize() const { return PixelsOf(Top()._camera.Get()); }

Vector2 Canvas::Size() const {
    // A nested canvas is as large as its rectangle. The outermost has a fixed height and takes its
    // width from the screen: 1600 x 900 pixels give 1920 x 1080 units.
    if (Above(*this)) return GetObject().Get<Rectangle>().Size();
    Vector2 pixels = PixelSize();
    return {Height * pixels.x / pixels.y, Height};
}

float Canvas::PixelsPerUnit() const { return PixelSize().y / Height; }

// Whether a comes before b in hierarchy order.
static bool ComesBefore(const Object& a, const Object& b) {
    auto depth = [](const Object* object) {
        int steps = 0;
        while ((object = object->Parent())) ++steps;
        return steps;
    };
    // Lifts the deeper object to the depth of the other, then climbs with both until they are
    // siblings, whose indices decide. An ancestor comes before its descendants.
    const Object *left = &a, *right = &b;
    int leftDepth = depth(left), rightDepth = depth(right);
    for (int i = leftDepth; i > rightDepth; --i) left = left->Parent();
    for (int i = rightDepth; i > leftDepth; --i) right = right->Parent();
    if (left == right) return leftDepth < rightDepth; // one is an ancestor of the other
    while (left->Parent() != right->Parent()) {
        left = left->Parent();
        right = right->Parent();
    }
    int first = left->SiblingIndex(), second = right->SiblingIndex();
    return first != second ? first < second : left->Identity() < right->Identity(); // roots of two scenes
}

std::span<Canvas* const> Canvas::Active() {
    // Sorts the shared list in place at each call, as orders and hierarchy may have changed. The
    // span points into that list, so enabling or disabling a canvas can invalidate it.
    std::ranges::sort(active, [](const Canvas* a, const Canvas* b) {
        int first = a->Order(), second = b->Order();
        return first != second ? first < second : a != b && ComesBefore(a->GetObject(), b->GetObject());
    });
    return active;
}

void Canvas::FitAll() {
    for (Canvas* canvas : active) canvas->Fit();
}

// Writes only after a change, because moving a canvas moves everything on it.
void Canvas::Fit() {
    Camera* camera = _camera.Get();
    Vector2 pixels = PixelsOf(camera);
    Pose eye = camera ? camera->GetObject().GetPose() : Pose();
    if (pixels == _fittedPixels && eye.Position == _fittedEye.Position && eye.Rotation == _fittedEye.Rotation) return;
    // Stands before the values are stored, so a nested canvas records nothing and lets the
    // outermost decide whether a fit is due.
    if (Canvas* above = Above(*this)) return above->Fit();
    _fittedPixels = pixels;
    _fittedEye = eye;

    if (camera) {
        camera->FieldOfView = Lens;
        // Puts the plane straight ahead of the camera and parallel to its view, at the distance
        // for which Lens is made. Without a camera the canvas keeps its pose.
        GetObject().SetPose({eye.Position + eye.Rotation * Vector3(0, 0, PlaneDistance), eye.Rotation});
    }
    Object* parent = GetObject().Parent();
    // One unit becomes 10 / 1080, about 0.00926 world units. Dividing by the parent's scale
    // cancels it: under a parent of scale 2 the local scale is about 0.00463. Only x is read, so
    // the parent is taken to be evenly scaled.
    GetObject().SetLocalScale(Vector3(WorldHeight / Height / (parent ? parent->LossyScale().x : 1)));
    Rectangle::Of(*this).Settle();
}

Vector3 Canvas::Eye() const {
    const Object& top = Top().GetObject();
    // Goes back from the plane by the distance used in Fit, which gives a viewpoint even without a
    // camera.
    return top.Position() - top.Forward() * PlaneDistance;
}

Vector3 Canvas::PixelToWorld(Vector2 pixels) const {
    // The canvas's origin is its centre, hence the shift by half the screen. At 1600 x 900, pixel
    // (1200, 450) is 400 pixels right of it, which is 480 units.
    Vector2 place = (pixels - PixelSize() * 0.5f) / PixelsPerUnit();
    return Top().GetObject().PointToWorld({place.x, place.y, 0});
}

Vector2 Canvas::WorldToPixel(Vector3 point) const {
    // The inverse of PixelToWorld for points on the plane; depth before or behind it is dropped.
    Vector3 place = Top().GetObject().PointToLocal(point);
    return Vector2(place.x, place.y) * PixelsPerUnit() + PixelSize() * 0.5f;
}

Matrix4 Canvas::ToScreen() const {
    constexpr float Near = PlaneDistance / 2, Far = PlaneDistance * 2; // leaves room for meshes before and behind the images
    const Object& top = Top().GetObject();
    Vector2 pixels = PixelSize();
    return Perspective(Lens, pixels.x / pixels.y, Near, Far) * ToCamera({Eye(), top.Rotation()});
}

void Canvas::MarkTree() { _treeChanged = true; }

void Canvas::OnPrepared() {
    // The rectangles must exist before the pivot is set and before Fit settles them. A nested
    // canvas keeps its own pivot.
    Rectangle::AddToAll(GetObject());
    if (!Above(*this)) Rectangle::Of(*this).SetPivot(Vector2(0.5f));
    Fit();
}

void Canvas::OnEnabled() {
    active.push_back(this);
    // FitAll passes over disabled canvases, so the screen or camera may have changed in the
    // meantime.
    Fit();
    MarkTree();
    if (Canvas* above = Above(*this)) above->MarkTree(); // the outer canvas has drawn these graphics so far
}

void Canvas::OnDisabled() {
    // The list holds plain pointers, so a canvas must leave it before it is destroyed.
    std::erase(active, this);
    if (Canvas* above = Above(*this)) above->MarkTree();
}

// Keeps the answer, so that IsOnCanvas needs no search up the hierarchy.
void Visible::OnRegrouped() { _isOnCanvas = Canvas::Of(GetObject()); }

void AlphaGroup::SetAlpha(float alpha) {
    // Setting the same alpha again, as a resting animation may do, marks nothing.
    if (alpha == _alpha) return;
    _alpha = alpha;
    Graphic::MarkBelow(GetObject());
}

void AlphaGroup::OnEnabled() { Graphic::MarkBelow(GetObject()); }

void AlphaGroup::OnDisabled() { Graphic::MarkBelow(GetObject()); }

} // namespace Vantor::Platform
