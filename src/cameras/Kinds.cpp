#include "cameras/Kinds.h"

#include "app/flow/GameplayServicesInitter.h"
#include "cameras/buildings/AreaChecker.h"
#include "cameras/rig/CameraConfig.h"
#include "cameras/rig/PlainFollower.h"
#include "cameras/rig/WorldBendController.h"
#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "platform/scene/Scenes.h"

namespace Vantor {

void AddCameraKinds() {
    AddKinds<Component, AreaChecker, CameraSceneSetup, PlainFollower, WorldBendController>();
    AddKinds<Content, CameraConfig>();
}

void AddCameraServices(ServiceMakers& makers, GameplayServicesInitter& level) {
    if (level.IsDungeon())
        makers.Add<IMinimapCameraConfigProvider, DungeonMinimapCameraConfigProvider>(
            [] { return Make<DungeonMinimapCameraConfigProvider>(); });
    else
        makers.Add<IMinimapCameraConfigProvider, CityMinimapCameraConfigProvider>([] { return Make<CityMinimapCameraConfigProvider>(); });
    std::vector<CameraSceneSetup*> setups;
    Scenes::FindAll(setups, Inactive::Skip);
    if (!setups.empty()) makers.Add<CameraSceneSetup>(*setups.front());
}

} // namespace Vantor
