#include "cameras/buildings/CameraHiddenObject.h"

#include "core/utility/Fading.h"

namespace Vantor {

void SetSeen(Object& thing, Seen how) {
    constexpr float glass = 0.1f, seconds = 0.15f;
    FadeTo(thing, how == Seen::Fully ? 1 : how == Seen::AsGlass ? glass : 0, seconds);
    std::vector<HouseDetail*> details;
    thing.FindAllDown(details, Inactive::Include);
    for (HouseDetail* detail : details) {
        StopFading(detail->GetObject());
        if (how == Seen::AsGlass) FadeTo(detail->GetObject(), 0, seconds); // begins after the house's own fade, and so overrules it
    }
}

void RoomHiddenObjects::SetHidden(bool isHidden) {
    SetSeen(*_transparentRenderers, isHidden ? Seen::AsGlass : Seen::Fully);
    SetSeen(*_hiddenRenderers, isHidden ? Seen::Not : Seen::Fully);
}

} // namespace Vantor
