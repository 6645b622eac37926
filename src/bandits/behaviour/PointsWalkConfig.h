#pragma once

namespace Vantor {

// How citizens walk and bandits patrol.
struct PointsWalkConfig {
    float Speed = 0; // m/s
    float AnimationReferenceSpeed = 0; // m/s at which the run value is 1
    float CarDetectDistance = 0; // m ahead
    float RotationSpeed = 0; // share of the turn per second
};

} // namespace Vantor
