#include "cameras/buildings/CameraHiddenObject.h"

#include "core/utility/Fading.h"
#include "platform/view/Renderers.h"

#include <utility>

namespace Vantor {

static void Override(const Object& thing, PropertyId property, float value) {
    std::vector<Renderer*> renderers;
    thing.FindAllDown(renderers, Inactive::Include);
    for (Renderer* renderer : renderers) renderer->Overrides().Set(property, value);
}

static void SetFoot(const Object& thing, float share) {
    static const PropertyId foot = PropertyOf("_Foot");
    Override(thing, foot, share);
}

// A house keeps its shadow, or the sun would shine into its rooms. That of a tree would lie on the ground without a cause.
// What turns to glass keeps a solid foot, to show what stops a car. What vanishes, such as a tree, stops none.
static void SetShadowAndFoot(const Object& thing, Seen how) {
    static const PropertyId shadow = PropertyOf("_Shadow");
    SetFoot(thing, how == Seen::AsGlass ? 1 : 0);
    if (thing.Layer() != std::to_underlying(Layer::Walls)) Override(thing, shadow, how == Seen::Fully ? 1 : 0);
}

void SetSeen(Object& thing, Seen how, float glass) {
    SetShadowAndFoot(thing, how);
    SetVisibility(thing, how == Seen::Fully ? 1 : how == Seen::AsGlass ? glass : 0);
    std::vector<HouseDetail*> details;
    thing.FindAllDown(details, Inactive::Include);
    for (HouseDetail* detail : details) {
        if (detail->VisibilityOnGlass() == 0) SetFoot(detail->GetObject(), 0); // the foot of a ladder would stand about alone
        if (how == Seen::AsGlass) SetVisibility(detail->GetObject(), detail->VisibilityOnGlass());
    }
}

void CameraHiddenObject::Hide() {
    bool vanishes = GetObject().Layer() == std::to_underlying(Layer::Props) && _glass == ClearGlass;
    SetSeen(GetObject(), vanishes ? Seen::Not : Seen::AsGlass, _glass);
}

void RoomHiddenObjects::SetHidden(bool isHidden) {
    SetSeen(*_transparentRenderers, isHidden ? Seen::AsGlass : Seen::Fully);
    SetSeen(*_hiddenRenderers, isHidden ? Seen::Not : Seen::Fully);
}

} // namespace Vantor
