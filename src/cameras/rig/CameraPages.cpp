/*
 * Fills the developer menu with sliders and a toggle for the camera tuning and the culling. Each
 * widget is given a field's present value and writes a new one straight into that field, with no
 * apply step. The objects passed in must therefore live as long as the widgets can call back.
 */
#include "cameras/rig/CameraPages.h"

#include "ui/developer/DebugMenuService.h"

namespace Vantor {

static void AddNumber(UIDebugGroup& group, std::string_view label, float& value, float min, float max) {
    group.AddFloatWidget(label, value, min, max, [&value](float chosen) { value = chosen; });
}

void AddCameraPages(CameraPlayerFollowerConfig& player, CameraCarFollowerConfig& car, CameraCulling& culling) {
    auto& menu = Services::Get<DebugMenuService>();
    UIDebugGroup& followers = menu.GetPageGroup(2).AddHorizontalGroup("", true);

    UIDebugGroup& onFoot = followers.AddVerticalGroup("PLAYER CAMERA");
    AddNumber(onFoot, "DISTANCE", player.ClassicDistance, 3, 30);
    AddNumber(onFoot, "ANGLE", player.ClassicHorizon, 5, 85);
    AddNumber(onFoot, "SLOWNESS", player.ClassicCameraSlowness, 0.1f, 3);
    AddNumber(onFoot, "COMBAT DISTANCE", player.CombatDistance, 3, 30);
    AddNumber(onFoot, "COMBAT ANGLE", player.CombatHorizontalAngle, 5, 85);
    AddNumber(onFoot, "COMBAT TURN SPEED", player.CombatDirectionAngleChangeSpeed, 30, 720);
    // The follower divides by this value, so the range must stay above zero. A larger number lets
    // the shift build up more slowly.
    AddNumber(onFoot, "LOOK AHEAD TIME", player.OrthoChangeSpeed, 0.5f, 10);
    AddNumber(onFoot, "LOOK AHEAD SLOWNESS", player.SlownessOrthoMultiplier, 0.1f, 2);

    UIDebugGroup& driving = followers.AddVerticalGroup("CAR CAMERA");
    AddNumber(driving, "CAR DISTANCE", car.Distance, 3, 30);
    AddNumber(driving, "CAR ANGLE", car.HorizonAngle, 5, 85);
    AddNumber(driving, "SPEEDY DISTANCE", car.SpeedyDistance, 3, 30);
    AddNumber(driving, "SPEEDY ANGLE", car.SpeedyAngle, 5, 85);
    AddNumber(driving, "SHIFT STRAIGHT", car.CarShiftStraight, -3, 3);
    AddNumber(driving, "SHIFT REVERSE", car.CarShiftReverse, -3, 3);
    AddNumber(driving, "ANGLE ACCELERATION", car.AngleAcceleration, 1, 20);

    UIDebugGroup& page = menu.GetPageGroup(3).AddVerticalGroup("CAMERA CULLING");
    page.AddToggleWidget("CUSTOM CULLING MATRIX", culling.IsCustomCullingMatrixDebugEnabled,
        [&culling](bool isOn) { culling.IsCustomCullingMatrixDebugEnabled = isOn; });
    AddNumber(page, "ASPECT EXTRA", culling.MatrixConfig.AspectExtra, -1, 1);
    // Negative extras cull with a narrower frustum than the visible one: -30 on a field of view of
    // 60 leaves 30, and objects near the edge drop out.
    AddNumber(page, "VERTICAL FOV EXTRA", culling.MatrixConfig.VerticalFovExtra, -30, 30);
}

} // namespace Vantor
