/*
 * Declares the camera component with its projection settings, its conversions between world,
 * viewport and pixels, and the planes used for culling. A camera can share ownership of an image
 * as its target. The settings are plain public fields, so they can be changed without a call.
 */
#pragma once

#include "platform/base/Event.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>

namespace Vantor::Platform {

class RenderImage {
public:
    RenderImage(int width, int height);
    ~RenderImage();
    int Width() const;
    int Height() const;
};

// With the normal (0, 1, 0) and a Distance of -2 the plane lies at y = 2, and points below it are
// behind it.
struct Plane {
    Vector3 Normal;
    float Distance = 0;
}; // Normal . p + Distance = 0

Matrix4 Perspective(float fieldOfView, float aspect, float nearPlane, float farPlane);
// False does not prove that a box is in view: near a corner it can lie outside the volume without
// being entirely behind a single plane.
bool IsOutside(std::span<const Plane> planes, const Box& box); // entirely behind one of them

class Camera : public Component {
public:
    float FieldOfView = 60, NearPlane = 0.3f, FarPlane = 300; // vertical, degrees; metres
    std::array<float, 32> CullDistances{}; // one a layer; 0: the far plane
    uint32_t Layers = ~0u;
    int Order = 0;
    Color Background;
    bool BendsWorld = false;
    float Aspect() const;
    Vector2 PixelSize() const;
    std::shared_ptr<RenderImage> Target() const;
    void SetTarget(std::shared_ptr<RenderImage> image);
    Matrix4 WorldToCamera() const;
    Matrix4 CameraToWorld() const;
    Matrix4 Projection() const;
    void SetCullingMatrix(std::optional<Matrix4> matrix);
    Vector3 WorldToViewport(Vector3 point) const;
    Vector3 ViewportToWorld(Vector3 point) const;
    Vector2 WorldToPixel(Vector3 point) const;
    Vector2 PixelToViewport(Vector2 pixel) const;
    Ray PixelToRay(Vector2 pixel) const;
    std::array<Plane, 6> FrustumPlanes() const;
    // One event shared by all cameras; handlers tell them apart by the argument.
    static inline Event<Camera&> BeforeDrawing;
};

} // namespace Vantor::Platform
