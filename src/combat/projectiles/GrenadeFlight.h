#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// The arc of one throw. Grenades do not collide: they land where they were aimed.
class GrenadeFlight {
public:
    static constexpr float DefaultGravity = 45; // m/s²

    struct CalculationResult {
        Vector3 PositionAtTime;
        Quaternion RotationAtTime;
        bool IsLanded = false;
    };

    GrenadeFlight(Vector3 initialPosition, Vector3 landingPosition, float rotationSpeed, float timeToLand, float gravity,
        float initialVelocityY, bool bouncy);

    static GrenadeFlight CreateFromTimeToLand(
        Vector3 initialPosition, Vector3 landingPosition, float rotationSpeed, float maxHeight, float timeToLand, bool withBounce);
    // A bouncing grenade comes down a little short and hops the rest of the way.
    static GrenadeFlight CreateFromAngle(
        Vector3 initialPosition, Vector3 landingPosition, float rotationSpeed, float horizontalVelocity, bool withBounce);

    CalculationResult GetPositionAtTime(float time) const;

private:
    Vector3 _initialPosition, _landingPosition;
    float _rotationSpeed, _timeToLand, _gravity, _initialVelocityY;
    bool _isBouncy;
};

} // namespace Vantor
