/*
 * Checks that the camera's conversions between world, viewport, pixels and clip space agree with
 * one another. Most tests start from ViewportToWorld, which yields a point whose viewport place is
 * known, and send it back by another route. The fixture tilts and moves the camera, so that a
 * swapped axis or a wrong sign cannot cancel out.
 */
#include "platform/look/Camera.h"

#include "platform/device/Window.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace Vantor::Platform;

namespace {

class CameraTest : public testing::Test {
protected:
    CameraTest() {
        Window::Use(NoWindow(1600, 900));
        _camera.GetObject().SetPose({{12, 7, -3}, FromEuler({35, -50, 0})});
        _camera.FieldOfView = 62;
    }

    Camera& _camera = Object::Create("camera").Add<Camera>();
};

void ExpectNear(Vector3 a, Vector3 b, float most) { EXPECT_LT(Distance(a, b), most) << a.x << " " << a.y << " " << a.z; }

TEST_F(CameraTest, LeadsThereAndBackAtAnyDepthAlsoWhenOff) {
    _camera.SetActive(false);
    // The tolerance grows with the depth, as float errors do: about 0.025 at 250. Places outside 0
    // to 1 are included, since points beyond the edge must convert too.
    for (float depth : {0.4f, 9.0f, 250.0f}) {
        for (Vector2 place : {Vector2(0.5f), Vector2(0.1f, 0.8f), Vector2(-0.3f, 1.4f)}) {
            Vector3 point = _camera.ViewportToWorld({place.x, place.y, depth});
            ExpectNear(_camera.WorldToViewport(point), {place.x, place.y, depth}, 1e-4f * depth + 1e-4f);
        }
    }
    // Fixes the directions of the viewport: y grows upwards and x to the right. A round trip alone
    // would also pass with both flipped.
    Vector3 up = _camera.ViewportToWorld({0.5f, 1, 10}), right = _camera.ViewportToWorld({1, 0.5f, 10});
    EXPECT_GT(up.y, _camera.ViewportToWorld({0.5f, 0, 10}).y);
    EXPECT_GT(Dot(right - _camera.GetObject().Position(), _camera.GetObject().Right()), 0);
}

TEST_F(CameraTest, GivesThePlainQuotientBehindItself) {
    Vector3 eye = _camera.GetObject().Position(), ahead = _camera.ViewportToWorld({0.8f, 0.3f, 5});
    // eye * 2 - ahead is the point mirrored through the eye. Side offset and depth both change
    // sign, so their quotient stays 0.8 and 0.3 while the depth becomes -5.
    ExpectNear(_camera.WorldToViewport(eye * 2 - ahead), {0.8f, 0.3f, -5}, 1e-3f); // icons mirror it themselves
    // This point is level with the eye, at a depth of about 0, so the division must be kept from
    // giving infinity.
    Vector3 beside = _camera.WorldToViewport(eye + _camera.GetObject().Right());
    EXPECT_TRUE(std::isfinite(beside.x) && std::abs(beside.x) > 100);
}

TEST_F(CameraTest, CountsThePixelsOfItsTarget) {
    Vector3 point = _camera.ViewportToWorld({0.25f, 0.75f, 20});
    // 0.25 * 1600 = 400 and 0.75 * 900 = 675. The image below has half the size and the same
    // aspect, so the same point lands on half the pixels.
    EXPECT_LT(Distance(_camera.WorldToPixel(point), {400, 675}), 0.01f);
    _camera.SetTarget(std::make_shared<RenderImage>(800, 450));
    EXPECT_LT(Distance(_camera.WorldToPixel(point), {200, 337.5f}), 0.01f);
    Ray ray = _camera.PixelToRay({200, 337.5f});
    // The cross product vanishes only if the point lies on the line of the ray.
    EXPECT_LT(Cross(point - ray.From, ray.Direction).Length(), 1e-3f);
    EXPECT_FLOAT_EQ(_camera.Aspect(), 16 / 9.0f);
}

TEST_F(CameraTest, MatricesPlanesAndBoxesAgreeWithTheViewport) {
    Matrix4 toClip = _camera.Projection() * _camera.WorldToCamera();
    EXPECT_NEAR(toClip.Point(_camera.ViewportToWorld({0.3f, 0.6f, _camera.NearPlane})).z, -1, 1e-3f);
    Vector3 far = toClip.Point(_camera.ViewportToWorld({0.3f, 0.6f, _camera.FarPlane}));
    // Clip space runs from -1 to 1: 0.3 * 2 - 1 = -0.4 and 0.6 * 2 - 1 = 0.2, with depth -1 at the
    // near plane and 1 at the far plane.
    ExpectNear(far, {-0.4f, 0.2f, 1}, 1e-3f);
    ExpectNear(_camera.CameraToWorld().Point(_camera.WorldToCamera().Point({3, 4, 5})), {3, 4, 5}, 1e-4f);

    std::array<Plane, 6> planes = _camera.FrustumPlanes();
    int seen = 0;
    for (int i = 0; i < 4000; ++i) { // points and small boxes all around
        // The remainders scatter the points the same way in every run: x from -38 to 62, y from
        // -60 to 28, z from -51 to 45.
        Vector3 point(float(i * 37 % 101) - 38, float(i * 53 % 89) - 60, float(i * 71 % 97) - 51);
        Vector3 place = _camera.WorldToViewport(point);
        bool isSeen = place.z > _camera.NearPlane && place.z < _camera.FarPlane && place.x > 0 && place.x < 1 && place.y > 0 && place.y < 1;
        seen += isSeen;
        EXPECT_EQ(IsOutside(planes, {point, {}}), !isSeen);
        // The box is moved off the point but still reaches it by 0.01, so it counts as seen even
        // if its center is not.
        if (isSeen) EXPECT_FALSE(IsOutside(planes, {point + Vector3(2, 1, -2), {2.01f, 1.01f, 2.01f}}));
    }
    // Guards against a loop that passes only because hardly any point was in view.
    EXPECT_GT(seen, 100);
}

} // namespace
