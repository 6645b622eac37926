/*
 * Checks the camera's draw distances and the widened culling matrix, calling CameraCulling
 * directly on a bare camera without the game running.
 */
#include "cameras/rig/CameraCulling.h"
#include "core/utility/Layers.h"
#include "platform/scene/Object.h"

#include <gtest/gtest.h>

namespace Vantor {

class CameraCullingTest : public testing::Test {
protected:
    Camera& _camera = Object::Create("camera").Add<Camera>();
    GameplayCameraWrapper _wrapper{_camera};
    CameraCulling _culling;
};

TEST_F(CameraCullingTest, AWideViewStaysWideWhenTheQualityChanges) {
    _culling.SetCameraFarPlaneByLayer(_wrapper, 300, 120);
    EXPECT_EQ(_camera.FarPlane, 300);
    for (size_t layer = 0; layer < 32; ++layer)
        EXPECT_EQ(_camera.CullDistances[layer], layer == static_cast<size_t>(Layer::FarRendered) ? 0 : 120) << layer;
    _culling.IncreaseClipPlane(_wrapper);
    EXPECT_EQ(_camera.FarPlane, 1500);
    // A distance set during the wide view is multiplied by five like the first, 200 to 1000 as 300
    // to 1500, and the plain 200 shows once the view narrows.
    _culling.SetCameraFarPlane(_wrapper, 200);
    EXPECT_EQ(_camera.FarPlane, 1000);
    EXPECT_EQ(_camera.CullDistances[3], 0);
    _culling.DecreaseClipPlane(_wrapper);
    EXPECT_EQ(_camera.FarPlane, 200);
}

TEST_F(CameraCullingTest, MoreIsReadyThanIsShown) {
    // At depth 50 the view's upper edge is 50 times the tangent of half the field of view. The box
    // sits one unit above it, just out of sight.
    float edge = 50 * std::tan(_camera.FieldOfView / 2 * ToRadians);
    Box above{{0, edge + 1, 50}, Vector3(0.1f)};
    auto isReady = [&] { return !IsOutside(PlanesOf(_camera.CullingMatrix()), above); };
    EXPECT_FALSE(isReady());
    _culling.LateUpdate(_wrapper);
    EXPECT_TRUE(isReady());
    EXPECT_TRUE(IsOutside(_camera.FrustumPlanes(), above)) << "the picture is the same";
    _culling.IsCustomCullingMatrixEnabled = false;
    _culling.LateUpdate(_wrapper);
    EXPECT_FALSE(isReady());
}

} // namespace Vantor
