#pragma once

#include "platform/data/Type.h"
#include "platform/scene/Listed.h"

#include <vector>

namespace Vantor::Platform {

// Pins the tip of a limb, a hand or a foot, to a target. The joint above it bends towards the hint.
struct LimbHold {
    Ref<Object> Tip, Target, Hint;
};

// Keeps hands on what they hold, whatever the clips do with the arms.
class LimbRig : public Listed<LimbRig> {
public:
    float Weight = 0; // 0: only the clips move the limbs
    std::vector<LimbHold> Holds;

    static void Describe(Describer<LimbRig>& type);
    void Apply(); // runs after the clips have posed the bones
};

} // namespace Vantor::Platform
