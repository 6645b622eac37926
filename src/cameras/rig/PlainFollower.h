#pragma once

#include "cameras/rig/CameraSceneSetup.h"

namespace Vantor {

// Shows its object from the south and above, as long as there is no CameraMover.
class PlainFollower final : public Component {
public:
    void OnLateFrame() override {
        Quaternion view = FromEuler({38, 0, 0});
        Vector3 chest = GetObject().Position() + WorldUp * 1.5f;
        Services::Get<CameraSceneSetup>().PreviewMainCameraAnchor({chest - view * Vector3(0, 0, 9), view});
    }

    static void Describe(Describer<PlainFollower>&) {}
};

} // namespace Vantor
