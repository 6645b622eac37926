#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Turns its object to face a target every frame. Not used in this city.
class LookAtTarget final : public Component {
public:
    void OnFrame() override {
        if (_target) GetObject().LookAt(_target->Position());
    }

    static void Describe(Describer<LookAtTarget>& type) { type.Optional<&LookAtTarget::_target>(); }

private:
    Ref<Object> _target;
};

} // namespace Vantor
