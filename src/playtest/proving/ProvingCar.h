#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/physics/Body.h"

#include <vector>

namespace Vantor {

// A test car that loops through its points without avoiding anything. Its tyres grip while they touch the ground.
class ProvingCar final : public Component {
public:
    float SteepestTilt = 0; // degrees
    int Rounds = 0;

    void OnStarted() override;
    void OnPhysicsStep() override;
    static void Describe(Describer<ProvingCar>& type);

private:
    std::vector<Vector3> _points;
    float _speed = 9; // m/s
    size_t _next = 0;
};

} // namespace Vantor
