/*
 * Fades a marker in or out only when its shown state changes, so repeated calls don't restart a
 * fade.
 */
#include "units/widgets/AreaWithOverhead.h"

#include "core/utility/Fading.h"

namespace Vantor {

void AreaWithOverhead::Appear() {
    if (std::exchange(_isShown, true)) return;
    SetActive(true);
    SetVisibility(GetObject(), 0);
    FadeTo(GetObject(), 1, 1);
}

void AreaWithOverhead::Disappear() {
    if (!std::exchange(_isShown, false)) return;
    FadeAway(*this, 0.5f);
}

} // namespace Vantor
