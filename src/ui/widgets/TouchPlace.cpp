/*
 * Finds out what a finger could touch by asking what lies on top at a widget's middle. The filter
 * for controls builds on the query for one widget, which in turn builds on the hit test.
 */
#include "ui/widgets/TouchPlace.h"

#include "core/Core.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Pointer.h"

namespace Vantor {

bool IsOnTop(const Object& widget, Vector2 place) {
    std::vector<Object*> hits;
    HitsAt(place, hits);
    // The topmost hit may be a child, such as the caption of a button, so the climb through its
    // parents decides whether it belongs to the widget. With no hit the answer is false.
    const Object* top = hits.empty() ? nullptr : hits.front();
    while (top && top != &widget) top = top->Parent();
    return top;
}

std::optional<Vector2> FindTouchPlace(const Object& widget) {
    const Canvas* canvas = Canvas::Of(widget);
    if (!canvas || !widget.IsActiveInTree()) return std::nullopt;
    auto corners = widget.Get<Rectangle>().WorldCorners();
    Vector2 middle = canvas->WorldToPixel((corners[0] + corners[2]) / 2);
    return IsOnTop(widget, middle) ? std::optional(middle) : std::nullopt;
}

std::vector<Control*> FindTouchable(const std::function<bool(const Control&)>& isWanted) {
    std::vector<Control*> controls;
    for (const Canvas* canvas : Canvas::Active()) canvas->GetObject().FindAllDown(controls, Inactive::Skip);
    std::erase_if(controls, [&](const Control* control) {
        if (!control->TakesTouches() || (isWanted && !isWanted(*control))) return true;
        return !FindTouchPlace(control->GetObject()); // asked last, because it costs most
    });
    return controls;
}

} // namespace Vantor
