#include "cameras/Kinds.h"

#include "app/flow/GameplayServicesInitter.h"
#include "cameras/buildings/AreaChecker.h"
#include "cameras/rig/CameraConfig.h"
#include "cameras/rig/CameraMover.h"
#include "cameras/rig/WorldBendController.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "cameras/scripted/CameraFxService.h"
#include "cameras/scripted/DirectionAreaService.h"
#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "platform/scene/Scenes.h"

namespace Vantor {

void AddCameraKinds() {
    AddKinds<Component, AreaChecker, CameraAnchor, CameraSceneSetup, DirectionArea, WorldBendController>();
    AddKinds<Content, CameraConfig, CameraFxConfig, CameraShakeConfig>();
    Described<CameraAnchorService>(); // for scripts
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
    makers.Add<CameraFxService>([] { return Make<CameraFxService>(); });
    makers.Add<DirectionAreaService>([] { return Make<DirectionAreaService>(); });
    makers.Add<CameraMover>([] { return Make<CameraMover>(); });
    makers.Add<CameraAnchorService>([] { return Make<CameraAnchorService>(); });
}

} // namespace Vantor
