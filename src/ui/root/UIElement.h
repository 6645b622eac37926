#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

// The base of every screen, window and widget. A view only displays and raises events. A presenter, which a service creates in its start
// hook, fetches the view with UISystem::Get and drives it.
class UIElement : public Component {
public:
    static void Describe(Describer<UIElement>&) {}
};

} // namespace Vantor
