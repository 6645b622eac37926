#pragma once

#include "cameras/rig/CameraConfig.h"
#include "cameras/rig/CameraCulling.h"

namespace Vantor {

// Adds the camera's two pages to the developer menu. They write into these objects for the rest of the level.
void AddCameraPages(CameraPlayerFollowerConfig& player, CameraCarFollowerConfig& car, CameraCulling& culling);

} // namespace Vantor
