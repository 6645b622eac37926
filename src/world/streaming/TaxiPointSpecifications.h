/*
 * Plain positions with Euler angles for a taxi ride: the passenger's point, and the target for car
 * and passenger separately.
 */
#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

struct TaxiPassengerPointSpecification {
    Vector3 Position, RotationEulerAngles;
};

struct TaxiTargetPointSpecification {
    Vector3 TransportTargetPosition, TransportTargetRotationEulerAngles; // where the car is brought
    Vector3 PassengerFinalPosition, PassengerFinalRotationEulerAngles;
};

} // namespace Vantor
