#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"

namespace Vantor {

// A camera pose, described by the point that it looks at. Followers work with these because they blend well.
struct CameraData {
    Vector3 Center; // the point looked at
    Vector2 Forward; // on the ground plane, of any length; zero looks east
    float Distance = 0; // m from the center
    float HorizontalAngle = 0; // degrees of downward pitch

    Vector3 GetPosition() const;
    Quaternion GetRotation() const;

    Pose GetPose() const { return {GetPosition(), GetRotation()}; }

    static CameraData Lerp(const CameraData& a, const CameraData& b, float value); // turns the shorter way
    // Not used in this city.
    static CameraData LerpAndMove(
        const CameraData& a, const CameraData& b, float value, float angleSpeed); // turns by at most angleSpeed degrees
};

// A point to turn the camera about: an object as long as it exists, else a place in the world. Not used in this city.
struct CameraRotateTarget {
    Ref<const Object> Transform;
    Vector3 WorldPoint;

    Vector3 GetPosition() const { return Transform ? Transform->Position() : WorldPoint; }
};

} // namespace Vantor
