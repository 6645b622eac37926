#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Where the camera stands, as what it looks at: what follows somebody thinks in these, and two of them can be blended.
struct CameraData {
    Vector3 Center; // looked at
    Vector2 Forward; // on the ground; its length does not matter, and without one the camera looks east
    float Distance = 0; // m from the center
    float HorizontalAngle = 0; // degrees above the center, and so the look down

    Vector3 GetPosition() const;
    Quaternion GetRotation() const;

    Pose GetPose() const { return {GetPosition(), GetRotation()}; }

    static CameraData Lerp(const CameraData& a, const CameraData& b, float value); // turns the shorter way
    static CameraData LerpAndMove(
        const CameraData& a, const CameraData& b, float value, float angleSpeed); // turns by at most so many degrees
};

// A point to turn the camera about: an object as long as it exists, else a place in the world.
struct CameraRotateTarget {
    Ref<const Object> Transform;
    Vector3 WorldPoint;

    Vector3 GetPosition() const { return Transform ? Transform->Position() : WorldPoint; }
};

} // namespace Vantor
