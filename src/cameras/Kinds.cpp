#include "cameras/Kinds.h"

#include "cameras/buildings/AreaChecker.h"
#include "cameras/rig/CameraSceneSetup.h"
#include "cameras/rig/WorldBendController.h"
#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "platform/scene/Scenes.h"

namespace Vantor {

void AddCameraKinds() { AddKinds<Component, AreaChecker, CameraSceneSetup, WorldBendController>(); }

void AddCameraServices(ServiceMakers& makers, GameplayServicesInitter&) {
    std::vector<CameraSceneSetup*> setups;
    Scenes::FindAll(setups, Inactive::Skip);
    if (!setups.empty()) makers.Add<CameraSceneSetup>(*setups.front());
}

} // namespace Vantor
