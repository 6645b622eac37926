#pragma once

#include "core/Core.h"
#include "platform/ui/Canvas.h"

namespace Vantor {

// The fade and move animations that announcers share.
struct UIAnnouncerUtility {
    static Routine FadeInRoutine(Rectangle& moveRoot, Ref<AlphaGroup> canvasGroup); // springs up to its size
    static Routine FadeOutRoutine(AlphaGroup& canvasGroup);
    static Routine SimpleFadeRoutine(Rectangle& moveRoot, Ref<AlphaGroup> canvasGroup); // in, a second, and out
    static Routine VerticalFadeRoutine(Rectangle& moveRoot, Ref<Object> startAnchor, Ref<Object> finishAnchor, Ref<AlphaGroup> canvasGroup);
    // Not used in this city.
    static Routine ShowMultiKill(
        Rectangle& rectTransform, Vector2 finalPosition, Ref<AlphaGroup> canvasGroup, float time); // ends with its move
};

} // namespace Vantor
