#pragma once

#include "core/Core.h"
#include "platform/ui/Canvas.h"

namespace Vantor {

// How big announcements come and go.
struct UIAnnouncerUtility {
    static Routine FadeInRoutine(Rectangle& moveRoot, Ref<AlphaGroup> canvasGroup); // springs up to its size
    static Routine FadeOutRoutine(AlphaGroup& canvasGroup);
};

} // namespace Vantor
