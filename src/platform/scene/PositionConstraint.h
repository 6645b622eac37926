#pragma once

#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor::Platform {

// Keeps its object at an offset from another one, in world axes. The object stays put when this or the source is removed.
class PositionConstraint : public Component {
public:
    Ref<Object> Source;
    Vector3 Offset;

    void OnLateFrame() override;

    static void Describe(Describer<PositionConstraint>& type) {
        type.Optional<&PositionConstraint::Source>().Fields<&PositionConstraint::Offset>();
    }
};

} // namespace Vantor::Platform
