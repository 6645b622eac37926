#pragma once

#include "platform/data/Type.h"
#include "platform/view/Listed.h"

#include <vector>

namespace Vantor::Platform {

// The tip of a limb, a hand or a foot, that stays on a target. The joint above it leans towards the hint.
struct LimbHold {
    Ref<Object> Tip, Target, Hint;
};

// Keeps hands on what they hold, whatever the clips do with the arms.
class LimbRig : public Listed<LimbRig> {
public:
    float Weight = 0; // 0: the clips alone
    std::vector<LimbHold> Holds;

    static void Describe(Describer<LimbRig>& type);
    void Apply(); // after the poses
};

} // namespace Vantor::Platform
