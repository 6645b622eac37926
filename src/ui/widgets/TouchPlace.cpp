#include "ui/widgets/TouchPlace.h"

#include "core/Core.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Pointer.h"

namespace Vantor {

static bool IsAtOrBelow(const Object* object, const Object& top) {
    while (object && object != &top) object = object->Parent();
    return object;
}

std::optional<Vector2> FindTouchPlace(const Object& widget) {
    static std::vector<Object*> hits;
    const Canvas* canvas = Canvas::Of(widget);
    if (!canvas || !widget.IsActiveInTree()) return std::nullopt;
    auto corners = widget.Get<Rectangle>().WorldCorners();
    Vector2 middle = canvas->WorldToPixel((corners[0] + corners[2]) / 2);
    hits.clear();
    HitsAt(middle, hits);
    return !hits.empty() && IsAtOrBelow(hits.front(), widget) ? std::optional(middle) : std::nullopt;
}

static bool IsNamed(const Object& object, std::string_view path) {
    size_t slash = path.rfind('/');
    if (object.Name() != path.substr(slash + 1)) return false;
    if (slash == path.npos) return true;
    for (const Object* above = object.Parent(); above; above = above->Parent())
        if (IsNamed(*above, path.substr(0, slash))) return true;
    return false;
}

std::optional<Vector2> FindTouchPlace(std::string_view path) {
    std::vector<Control*> controls;
    for (const Canvas* canvas : Canvas::Active()) canvas->GetObject().FindAllDown(controls, Inactive::Skip);
    for (const Control* control : controls) {
        if (!IsNamed(control->GetObject(), path) || !control->TakesTouches()) continue;
        if (std::optional<Vector2> place = FindTouchPlace(control->GetObject())) return place;
    }
    return std::nullopt;
}

} // namespace Vantor
