/*
 * Fades an object by tweening a property override on its renderers. The tween's name lets a later
 * fade find and stop an earlier one.
 */
#include "core/utility/Fading.h"

#include "platform/view/Renderers.h"

namespace Vantor {

static constexpr std::string_view Fade = "fade";

static PropertyId AppearId() {
    static const PropertyId id = PropertyOf("_Appear");
    return id;
}

float Visibility(const Object& top) {
    const auto* first = top.FindDown<Renderer>(Inactive::Include);
    // The first renderer speaks for all; without one, or without an override, the object counts as
    // fully visible.
    return first && first->Overrides().Has(AppearId()) ? first->Overrides().Float(AppearId()) : 1;
}

void SetVisibility(const Object& top, float part) {
    std::vector<Renderer*> renderers;
    top.FindAllDown(renderers, Inactive::Include);
    for (Renderer* renderer : renderers) renderer->Overrides().Set(AppearId(), part);
}

Tween FadeTo(Object& top, float part, float seconds) {
    // Otherwise both tweens would write the same property.
    StopFading(top);
    return To<float>(top, [&top] { return Visibility(top); }, [&top](float now) { SetVisibility(top, now); }, part, seconds).Named(Fade);
}

void FadeAway(Component& shown, float seconds) {
    FadeTo(shown.GetObject(), 0, seconds).OnComplete(shown, [&shown] { shown.SetActive(false); });
}

void StopFading(const Object& top) { KillTweens(top, Fade); }

} // namespace Vantor
