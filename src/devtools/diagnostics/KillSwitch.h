#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

// A performance probe on the developer menu's first page: strips the running level of all that it draws, or of all logic and physics.
// Neither is undone until the level is loaded again.
class KillSwitch final : public Component {
public:
    // Both handle the object and the active objects below it.
    static void DisableRenderer(Object& target);
    static void DisableScripts(Object& target);

    void OnStarted() override;

    static void Describe(Describer<KillSwitch>&) {}
};

} // namespace Vantor
