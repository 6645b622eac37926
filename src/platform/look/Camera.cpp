/*
 * Converts between the world, a camera's view and its pixels, and finds boxes that lie outside a
 * view. The camera looks along +z, and matrices are stored column by column. WorldToViewport and
 * ViewportToWorld work from the object's pose and HalfExtent, without a matrix, and the
 * conversions from and to pixels build on them with PixelSize.
 */
#include "platform/look/Camera.h"

#include "platform/device/Window.h"

#include <cmath>

namespace Vantor::Platform {

static Matrix4 FromAxes(Vector3 x, Vector3 y, Vector3 z, Vector3 origin) {
    return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, origin.x, origin.y, origin.z, 1}};
}

Matrix4 ToCamera(const Pose& eye) {
    Quaternion back = Inverse(eye.Rotation);
    return FromAxes(back * Vector3(1, 0, 0), back * Vector3(0, 1, 0), back * Vector3(0, 0, 1), back * -eye.Position);
}

Matrix4 Perspective(float fieldOfView, float aspect, float nearPlane, float farPlane) {
    float height = std::tan(fieldOfView * 0.5f * ToRadians), depth = farPlane - nearPlane;
    Matrix4 matrix;
    matrix.Columns[0] = 1 / (height * aspect);
    matrix.Columns[5] = 1 / height;
    // Depth runs from -1 at the near plane to 1 at the far one. With planes at 1 and 3 metres, the
    // two factors are 2 and -3: z = 1 gives (2 - 3) / 1 = -1, and z = 3 gives (6 - 3) / 3 = 1.
    matrix.Columns[10] = (farPlane + nearPlane) / depth;
    matrix.Columns[11] = 1;
    matrix.Columns[14] = -2 * farPlane * nearPlane / depth;
    return matrix;
}

std::array<Plane, 6> PlanesOf(const Matrix4& worldToClip) {
    const auto& m = worldToClip.Columns;
    std::array<Plane, 6> planes;
    for (int i = 0; i < 6; ++i) { // inside: -w < x, x < w, and so on
        int row = i / 2;
        float sign = i % 2 ? -1.0f : 1.0f;
        Vector3 normal(m[3] + sign * m[row], m[7] + sign * m[4 + row], m[11] + sign * m[8 + row]);
        float length = normal.Length();
        // Both parts are divided, so that Distance is in world units and IsOutside can compare it
        // with a box's reach.
        planes[i] = {normal / length, (m[15] + sign * m[12 + row]) / length};
    }
    return planes;
}

bool IsOutside(std::span<const Plane> planes, const Box& box) {
    for (const Plane& plane : planes) {
        Vector3 n = plane.Normal, half = box.HalfSize;
        float reach = std::abs(n.x) * half.x + std::abs(n.y) * half.y + std::abs(n.z) * half.z;
        // With the normal (0.6, 0.8, 0) and a half size of 1 each way, reach is 1.4. A centre 1.5
        // behind the plane is outside, and one 1 behind is not.
        if (Dot(n, box.Center) + plane.Distance < -reach) return true;
    }
    return false;
}

bool Camera::Shows(const Component& thing) const { return 1u << thing.GetObject().Layer() & Layers; }

float Camera::Aspect() const {
    Vector2 size = PixelSize();
    return size.x / size.y;
}

Vector2 Camera::PixelSize() const {
    return _target ? Vector2(float(_target->Width()), float(_target->Height())) : Window::Current().PixelSize();
}

Matrix4 Camera::WorldToCamera() const { return ToCamera(GetObject().GetPose()); }

Matrix4 Camera::CameraToWorld() const {
    Quaternion turn = GetObject().Rotation();
    return FromAxes(turn * Vector3(1, 0, 0), turn * Vector3(0, 1, 0), turn * Vector3(0, 0, 1), GetObject().Position());
}

Matrix4 Camera::Projection() const { return Perspective(FieldOfView, Aspect(), NearPlane, FarPlane); }

Matrix4 Camera::CullingMatrix() const { return _cullingMatrix ? *_cullingMatrix : Projection() * WorldToCamera(); }

Vector2 Camera::HalfExtent() const {
    float height = std::tan(FieldOfView * 0.5f * ToRadians);
    return {height * Aspect(), height};
}

Vector3 Camera::WorldToViewport(Vector3 point) const {
    Vector3 seen = Inverse(GetObject().Rotation()) * (point - GetObject().Position());
    // Avoids a division by zero in the camera's own plane. Behind the camera z is negative and x
    // and y come out mirrored, so callers must look at z.
    Vector2 extent = HalfExtent() * (seen.z == 0 ? 1e-5f : seen.z);
    return {0.5f + 0.5f * seen.x / extent.x, 0.5f + 0.5f * seen.y / extent.y, seen.z};
}

Vector3 Camera::ViewportToWorld(Vector3 point) const {
    Vector2 extent = HalfExtent() * point.z;
    Vector3 seen((2 * point.x - 1) * extent.x, (2 * point.y - 1) * extent.y, point.z);
    return GetObject().Position() + GetObject().Rotation() * seen;
}

Vector2 Camera::WorldToPixel(Vector3 point) const {
    Vector3 place = WorldToViewport(point);
    return Vector2(place.x, place.y) * PixelSize();
}

Vector2 Camera::PixelToViewport(Vector2 pixel) const {
    Vector2 size = PixelSize();
    return {pixel.x / size.x, pixel.y / size.y};
}

Ray Camera::PixelToRay(Vector2 pixel) const {
    Vector2 place = PixelToViewport(pixel);
    Vector3 from = ViewportToWorld({place.x, place.y, NearPlane});
    // Needs a NearPlane above 0, or both points would be the same.
    return {from, Normalize(from - GetObject().Position())};
}

// Leaves out a matrix set by SetCullingMatrix.
std::array<Plane, 6> Camera::FrustumPlanes() const { return PlanesOf(Projection() * WorldToCamera()); }

} // namespace Vantor::Platform
