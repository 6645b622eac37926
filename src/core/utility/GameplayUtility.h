#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

struct RecoilData;

constexpr float BigEnoughToGroundDistance = 5; // metres that the search for ground reaches down

bool HasObstacleOrCar(Vector3 from, Vector3 to); // ignores the last tenth of the way, where the target itself is

// The ground below the point. Without ground in reach, the point itself raised by 0.1 m.
Vector3 ProjectToGround(Vector3 positionInAir);
Vector3 ProjectToGround(Vector3 positionInAir, bool& hitted);

bool IsAtWater(Vector3 position); // true if the first thing below is water

// Steers the direction away from the target. The speed is not changed.
void GoAround(Vector3 targetPosition, Vector3 myPosition, Vector3 myForward, Vector2& direction, float& speed); // not used in this city

// A shot's deviation in degrees, to either side. It grows with each shot of a volley.
float GetRecoil(const RecoilData& recoilData);
Vector3 GetRecoiledDirection(Vector3 initialDirection, const RecoilData& recoilData);

} // namespace Vantor
