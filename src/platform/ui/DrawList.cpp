/*
 * Keeps a list of world-space vertices and draw steps for each canvas and updates it with little
 * work. UpdateDrawLists first empties the changed ranges, then rewrites the queued graphics inside
 * their own ranges, and last assembles anew the canvases whose tree changed. A graphic remembers
 * its canvas, range and assembly number from AddGraphic, and Refresh relies on them. The static
 * buffers and the queue are shared, so all this belongs on one thread.
 */
#include "platform/ui/DrawList.h"

#include "platform/base/Reset.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Cut.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Surroundings.h"

#include <algorithm>
#include <limits>

namespace Vantor::Platform {

namespace {

Renewed<std::vector<Ref<Graphic>>> waiting; // the graphics that changed since the last update

// The plane of a graphic in the world.
struct FlatFrame {
    explicit FlatFrame(const Matrix4& matrix)
        : X(matrix.Columns[0], matrix.Columns[1], matrix.Columns[2]),
          Y(matrix.Columns[4], matrix.Columns[5], matrix.Columns[6]),
          Origin(matrix.Columns[12], matrix.Columns[13], matrix.Columns[14]) {}

    Vector3 At(Vector2 point) const { return Origin + X * point.x + Y * point.y; }

    // Puts At() into the side's equation, so that cutting can be done in the graphic's own two
    // coordinates. With X = (2, 0, 0), Origin = (10, 0, 0), a normal of (1, 0, 0) and a distance
    // of -14, the result is 2x - 4 >= 0; its border x = 2 is 14 in the world.
    HalfPlane Inside(const Surroundings::Side& side) const {
        return {{Dot(side.Normal, X), Dot(side.Normal, Y)}, Dot(side.Normal, Origin) + side.Distance};
    }

    Vector3 X, Y, Origin;
};

} // namespace

// Assembles the triangles of a canvas's graphics into one list. Each graphic has a range with room to grow, and is rewritten in place. The
// whole list is rebuilt only when a graphic is added, removed or outgrows its range.
class Painter {
public:
    static void RefreshWaiting() {
        // Goes by index and reads the size anew each time, because building a graphic may queue
        // more of them and move the list.
        for (size_t i = 0; i < waiting.size(); ++i) {
            Graphic* graphic = waiting[i].Get();
            if (!graphic) continue;
            graphic->_isWaiting = false;
            Canvas* canvas = graphic->_canvas.Get();
            // Turn numbers are shared by all canvases, so an equal one proves that the range
            // belongs to the present list. A graphic left out of the last assembly still holds its
            // old range, where other vertices may now stand.
            bool isDrawn = canvas && canvas->_drawing && canvas->_drawing->Turn == graphic->_turn;
            if (isDrawn && !canvas->_treeChanged) Refresh(*graphic, *canvas);
        }
        waiting.clear();
    }

    static const CanvasDrawing& Draw(Canvas& canvas) {
        if (!canvas._drawing) canvas._drawing = std::make_unique<CanvasDrawing>();
        if (canvas._treeChanged) Assemble(canvas);
        canvas._drawing->ToScreen = canvas.ToScreen();
        for (DrawStep& step : canvas._drawing->Steps) {
            if (step.Thing) step.Clip = ClipOf(step.Thing->GetObject(), canvas);
        }
        return *canvas._drawing;
    }

    static void ForgetChanges(Canvas& canvas) {
        // An empty range that the min and max in Refresh can widen without a special case.
        if (canvas._drawing) canvas._drawing->Changed = {UINT32_MAX, 0};
    }

private:
    static void Assemble(Canvas& canvas) {
        static uint32_t turn = 0;
        CanvasDrawing& drawing = *canvas._drawing;
        // Cleared before the walk, so that a mark set during it lasts until the next update.
        canvas._treeChanged = false;
        drawing.Turn = ++turn;
        drawing.Vertices.clear();
        drawing.Steps.clear();
        if (canvas.GetObject().IsActiveInTree()) Add(canvas.GetObject(), canvas);
        drawing.Changed = {0, uint32_t(drawing.Vertices.size())};
    }

    static void Add(Object& object, Canvas& canvas) {
        // An object's graphic comes first, then its Visible parts, then its children, so later
        // steps draw over earlier ones.
        if (auto* graphic = object.Find<Graphic>(); graphic && graphic->IsEnabled()) AddGraphic(*graphic, canvas);
        for (Component* part : object.Components()) {
            if (auto* thing = Casts<Visible>::To(part); thing && thing->IsEnabled()) canvas._drawing->Steps.push_back({.Thing = *thing});
        }
        for (Object* child : object.Children()) {
            if (child->IsActiveSelf() && !child->Find<Canvas>()) Add(*child, canvas); // a nested canvas is drawn separately
        }
    }

    static void AddGraphic(Graphic& graphic, Canvas& canvas) {
        CanvasDrawing& drawing = *canvas._drawing;
        const std::vector<DrawVertex>& vertices = Vertices(graphic);
        graphic._canvas = canvas;
        graphic._turn = drawing.Turn;
        graphic._first = uint32_t(drawing.Vertices.size());
        bool isText = graphic.IsText();
        // Counts the uncut triangles too: a graphic that is now hidden or masked away gets room
        // for its return. Cutting can also add triangles, hence the larger of both.
        graphic._capacity = RoomFor(std::max(vertices.size(), graphic._triangles.size()), isText);
        if (graphic._capacity == 0) return;
        drawing.Vertices.insert(drawing.Vertices.end(), vertices.begin(), vertices.end());
        // The spare vertices all have the same default position, so their triangles have no area.
        drawing.Vertices.resize(graphic._first + graphic._capacity);

        const Material* look = isText ? nullptr : graphic._material.get();
        RenderImage* image = graphic.ShownImage();
        DrawStep* last = drawing.Steps.empty() ? nullptr : &drawing.Steps.back();
        // Steps can merge because ranges follow each other without gaps. A Visible step has a
        // Count of 0 and so separates the images before and after it.
        if (last && last->Count > 0 && last->Look == look && last->Image == image)
            last->Count += graphic._capacity;
        else
            drawing.Steps.push_back({.First = graphic._first, .Count = graphic._capacity, .Look = look, .Image = image});
    }

    // The clip rectangle of the masks above a renderer. Masks may move without it, so this runs every frame; there are few such renderers.
    static std::optional<Rect> ClipOf(const Object& thing, const Canvas& canvas) {
        std::optional<Rect> clip;
        for (const Object* object = thing.Parent(); object; object = object->Parent()) {
            const auto* mask = object->Find<Mask>();
            if (!mask || !mask->IsEnabled()) continue;
            // Starts inside out, so the first corner sets both ends. A rotated mask yields the
            // upright rectangle around it.
            Vector2 low(std::numeric_limits<float>::max()), high = -low;
            for (Vector3 corner : Rectangle::Of(*mask).WorldCorners()) {
                Vector2 pixel = canvas.WorldToPixel(corner);
                low = {std::min(low.x, pixel.x), std::min(low.y, pixel.y)};
                high = {std::max(high.x, pixel.x), std::max(high.y, pixel.y)};
            }
            if (clip) {
                Vector2 end = clip->Min + clip->Size;
                low = {std::max(low.x, clip->Min.x), std::max(low.y, clip->Min.y)};
                high = {std::min(high.x, end.x), std::min(high.y, end.y)};
            }
            // Masks that do not overlap give an empty rectangle, not a negative one: 0 to 50 and
            // 80 to 100 give low 80, high 50 and size 0. No value at all means unclipped.
            clip = Rect{low, {std::max(high.x - low.x, 0.0f), std::max(high.y - low.y, 0.0f)}};
        }
        return clip;
    }

    static void Refresh(Graphic& graphic, Canvas& canvas) {
        CanvasDrawing& drawing = *canvas._drawing;
        const std::vector<DrawVertex>& vertices = Vertices(graphic);
        // Writing on would run into the next graphic's range. Draw comes later in the same update
        // and assembles the canvas anew.
        if (vertices.size() > graphic._capacity) return canvas.MarkTree();
        auto place = drawing.Vertices.begin() + graphic._first;
        // Blanks the rest of the range; otherwise the end of a longer former text would stay
        // visible.
        std::fill(std::ranges::copy(vertices, place).out, place + graphic._capacity, DrawVertex());
        drawing.Changed = {
            std::min(drawing.Changed.first, graphic._first), std::max(drawing.Changed.second, graphic._first + graphic._capacity)};
    }

    // Texts change often, so their range grows in steps of eight letters.
    static uint32_t RoomFor(size_t count, bool isText) {
        size_t step = isText ? 48 : 6;
        // Rounds up to a full step: 50 text vertices get (50 + 47) / 48 * 48 = 96, and 0 stays 0.
        return uint32_t((count + step - 1) / step * step);
    }

    // A graphic's vertices in world space, clipped and faded. Valid until the next call.
    static const std::vector<DrawVertex>& Vertices(Graphic& graphic) {
        static std::vector<DrawVertex> placed;
        static std::vector<UiVertex> cut;
        // Comes before the return for invisible graphics, because AddGraphic sizes the range by
        // the built triangles.
        if (graphic._isStale) Build(graphic);
        placed.clear();
        Surroundings around(graphic.GetObject());
        if (around.Alpha <= 0 || graphic.Alpha() <= 0) return placed;

        FlatFrame frame(graphic.GetObject().LocalToWorld());
        const std::vector<UiVertex>* triangles = &graphic._triangles;
        if (!around.Cuts.empty()) {
            // Cuts a copy, so that the built triangles stay whole for the next time the graphic or
            // a mask moves.
            cut = graphic._triangles;
            for (const Surroundings::Side& side : around.Cuts) CutTriangles(cut, frame.Inside(side));
            triangles = &cut;
        }
        placed.resize(triangles->size());
        DrawVertex* next = placed.data();
        auto faded = [&](Color color) { return Packed(color.WithAlpha(color.a * around.Alpha)); };
        Color tint;
        uint32_t packed = faded(tint);
        for (const UiVertex& vertex : *triangles) {
            if (vertex.Tint != tint) packed = faded(tint = vertex.Tint); // most vertices share the previous one's tint
            *next++ = {frame.At(vertex.Position), packed, vertex.Edge, vertex.Softness, vertex.Uv};
        }
        return placed;
    }

    static void Build(Graphic& graphic) {
        graphic._isStale = false;
        graphic._triangles.clear();
        graphic.Build(graphic._triangles);
        if (graphic.OnBuild) graphic.OnBuild(graphic._triangles);
    }
};

void DrawAgain(Graphic& graphic) { waiting.push_back(graphic); }

std::span<const CanvasDrawing* const> UpdateDrawLists() {
    static std::vector<const CanvasDrawing*> drawings;
    drawings.clear();
    std::span<Canvas* const> canvases = Canvas::Active();
    // This order matters: Refresh widens the emptied ranges and may ask for an assembly, which
    // Draw then carries out. The returned span points to a static list and holds until the next
    // call.
    for (Canvas* canvas : canvases) Painter::ForgetChanges(*canvas);
    Painter::RefreshWaiting();
    for (Canvas* canvas : canvases) drawings.push_back(&Painter::Draw(*canvas));
    Font::PaintNext();
    return drawings;
}

} // namespace Vantor::Platform
