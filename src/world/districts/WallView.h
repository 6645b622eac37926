#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

// A wall on the border of a district, there until the district opens.
class WallView final : public Component {
public:
    void Init(bool isActive) { SetActive(isActive); }

    void Deactivate() { SetActive(false); }

    static void Describe(Describer<WallView>&) {}
};

} // namespace Vantor
