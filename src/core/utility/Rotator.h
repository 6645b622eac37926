#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"
#include "platform/time/Clock.h"

namespace Vantor {

// Spins its object about the vertical axis.
class Rotator final : public Component {
public:
    void OnFrame() override {
        Vector3 angles = ToEuler(GetObject().Rotation());
        GetObject().SetRotation(FromEuler({angles.x, angles.y + _rotationSpeed * Clock::Delta(), angles.z}));
    }

    static void Describe(Describer<Rotator>& type) { type.Fields<&Rotator::_rotationSpeed>(); }

private:
    float _rotationSpeed = 0; // degrees a second
};

} // namespace Vantor
