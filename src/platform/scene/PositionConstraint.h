#pragma once

#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor::Platform {

// Keeps its object beside another one, at an offset in world axes. When it is removed or its source goes, the object stays where it is.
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
