#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

struct RecoilData;

constexpr float BigEnoughToGroundDistance = 5; // m; how far down the ground is looked for

bool HasObstacleOrCar(Vector3 from, Vector3 to); // the last tenth of the way is the target's own

// The ground below, as far as it is found; else the point itself, 0.1 m higher.
Vector3 ProjectToGround(Vector3 positionInAir);
Vector3 ProjectToGround(Vector3 positionInAir, bool& hitted);

bool IsAtWater(Vector3 position); // with nothing between it and the water below

// Turns the direction away from where the target lies. The speed stays as it is.
void GoAround(Vector3 targetPosition, Vector3 myPosition, Vector3 myForward, Vector2& direction, float& speed);

// Degrees, to one side or the other. It grows from the first shot of a volley on.
float GetRecoil(const RecoilData& recoilData);
Vector3 GetRecoiledDirection(Vector3 initialDirection, const RecoilData& recoilData);

} // namespace Vantor
