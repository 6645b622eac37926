#pragma once

#include "core/Core.h"
#include "platform/look/Camera.h"

#include <array>

namespace Vantor {

// How far a frustum query extends beyond the camera's real view. All may be negative.
struct FrustumOffsets {
    float FarPlane = 0; // metres
    float FieldOfView = 0; // degrees, vertical; the horizontal angle grows with it
    float Aspect = 0;
};

// Tests what lies in a camera's view, optionally with a margin. Not used in this city.
class CameraFrustumQueries {
public:
    explicit CameraFrustumQueries(Camera& camera) : _camera(camera) {}

    std::array<Plane, 6> CalculateFrustumPlanes(const FrustumOffsets& offsets) const; // left, right, bottom, top, near, far

    bool TestPlanesAABB(const Box& box, const FrustumOffsets& offsets) const { return !IsOutside(CalculateFrustumPlanes(offsets), box); }

private:
    Ref<Camera> _camera;
};

} // namespace Vantor
