#pragma once

#include "platform/base/Event.h"
#include "platform/data/Type.h"
#include "platform/math/Math.h"
#include "platform/scene/Listed.h"

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>

namespace Vantor::Platform {

// A picture that a camera draws and a `CameraImage` or a material shows.
class RenderImage {
public:
    RenderImage(int width, int height);
    ~RenderImage();

    int Width() const { return _width; }

    int Height() const { return _height; }

    struct Surface; // its data on the graphics card, created when it is first drawn
    std::unique_ptr<Surface> Drawn;

private:
    int _width, _height;
};

// Normal . p + Distance = 0
struct Plane {
    Vector3 Normal;
    float Distance = 0;
};

Matrix4 ToCamera(const Pose& eye); // from the world
Matrix4 Perspective(float fieldOfView, float aspect, float nearPlane, float farPlane);
std::array<Plane, 6> PlanesOf(const Matrix4& worldToClip); // left, right, bottom, top, near, far; normals inward
bool IsOutside(std::span<const Plane> planes, const Box& box); // whether it lies entirely behind one plane

// A camera that looks along its object's forward axis. Its conversions also work headless and while it is disabled.
// Viewport points run from 0 to 1 from the lower left, with the distance along the forward axis as z. Pixels are those of its target.
class Camera : public Listed<Camera> {
public:
    float FieldOfView = 60, NearPlane = 0.3f, FarPlane = 300; // vertical, degrees; metres
    std::array<float, 32> CullDistances{}; // one a layer; 0: the far plane
    uint32_t Layers = ~0u;
    int Order = 0;
    Color Background;
    bool BendsWorld = false;

    bool Shows(const Component& thing) const; // tests the component's layer
    float Aspect() const;
    Vector2 PixelSize() const;

    std::shared_ptr<RenderImage> Target() const { return _target; }

    void SetTarget(std::shared_ptr<RenderImage> image) { _target = std::move(image); } // null draws to the screen

    Matrix4 WorldToCamera() const;
    Matrix4 CameraToWorld() const;
    Matrix4 Projection() const;
    Matrix4 CullingMatrix() const;

    void SetCullingMatrix(std::optional<Matrix4> matrix) { _cullingMatrix = matrix; } // from the world to the clip space

    Vector3 WorldToViewport(Vector3 point) const;
    Vector3 ViewportToWorld(Vector3 point) const;
    Vector2 WorldToPixel(Vector3 point) const;
    Vector2 PixelToViewport(Vector2 pixel) const;
    Ray PixelToRay(Vector2 pixel) const;
    std::array<Plane, 6> FrustumPlanes() const;

    static inline Event<Camera&> BeforeDrawing;

    static void Describe(Describer<Camera>& type) {
        type.Fields<&Camera::FieldOfView, &Camera::NearPlane, &Camera::FarPlane, &Camera::CullDistances, &Camera::Layers, &Camera::Order,
            &Camera::Background, &Camera::BendsWorld>();
    }

private:
    Vector2 HalfExtent() const; // of the picture, one metre ahead

    std::shared_ptr<RenderImage> _target;
    std::optional<Matrix4> _cullingMatrix;
};

} // namespace Vantor::Platform
