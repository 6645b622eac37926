#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Marks the backpack that a quest puts on the player's back, so that a later step can find it.
class BackpackObject final : public Component {
public:
    static void Describe(Describer<BackpackObject>&) {}
};

} // namespace Vantor
