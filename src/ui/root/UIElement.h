#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

// What every screen, window and widget derives from. A view only shows itself and raises events: a presenter, which a service makes in its
// start hook, fetches it with UISystem::Get and drives it.
class UIElement : public Component {
public:
    static void Describe(Describer<UIElement>&) {}
};

} // namespace Vantor
