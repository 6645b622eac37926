#pragma once

#include "hud/buttons/NotifyingHudButton.h"

namespace Vantor {

// Opens the talent screen. Its badge shows while the next talent is affordable.
class UITalentButton final : public NotifyingHudButton {
public:
    static void Describe(Describer<UITalentButton>& type) { type.Base<NotifyingHudButton>(); }
};

} // namespace Vantor
