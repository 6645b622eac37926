#include "world/streaming/CameraFrustumQueries.h"

#include "platform/scene/Object.h"

#include <cmath>

namespace Vantor {

// A side plane of the frustum. `slope` is the view's half-width at a distance of one metre.
static Plane SidePlane(Vector3 camera, Vector3 forward, Vector3 side, float slope) {
    Vector3 normal = Normalize(forward * slope - side);
    return {normal, -Dot(normal, camera)};
}

std::array<Plane, 6> CameraFrustumQueries::CalculateFrustumPlanes(const FrustumOffsets& offsets) const {
    std::array<Plane, 6> planes = _camera->FrustumPlanes();
    const Object& object = _camera->GetObject();
    Vector3 place = object.Position(), forward = object.Forward();
    float half = _camera->FieldOfView / 2 * ToRadians, wider = offsets.FieldOfView / 2 * ToRadians, aspect = _camera->Aspect();
    float height = std::tan(half + wider);
    float width = std::tan(std::atan(std::tan(half) * aspect) + std::atan(std::tan(wider) * aspect));
    planes[0] = SidePlane(place, forward, -object.Right(), width);
    planes[1] = SidePlane(place, forward, object.Right(), width);
    planes[2] = SidePlane(place, forward, -object.Up(), height);
    planes[3] = SidePlane(place, forward, object.Up(), height);
    planes[5].Distance += offsets.FarPlane;
    // The aspect offset is measured at the far plane. The side planes move apart without turning.
    Vector3 apart = object.Right() * ((_camera->FarPlane + offsets.FarPlane) * height * offsets.Aspect);
    planes[0].Distance += Dot(planes[0].Normal, apart);
    planes[1].Distance -= Dot(planes[1].Normal, apart);
    return planes;
}

} // namespace Vantor
