#include "cameras/Kinds.h"

#include "app/flow/GameplayServicesInitter.h"
#include "cameras/buildings/BuildingService.h"
#include "cameras/buildings/DoorEntranceService.h"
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
    AddKinds<Component, AreaChecker, Building, BuildingVisibility, CameraAnchor, CameraHiddenObject, CameraSceneSetup, DirectionArea,
        DoorEntrance, EntranceAreaView, FloorTutorial, RoomHiddenObjects, WorldBendController>();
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
    makers.Add<DoorEntranceService>([] { return Make<DoorEntranceService>(); });
    makers.Add<BuildingService>([] { return Make<BuildingService>(); });
    makers.Add<DirectionAreaService>([] { return Make<DirectionAreaService>(); });
    makers.Add<CameraMover>([] { return Make<CameraMover>(); });
    makers.Add<CameraAnchorService>([] { return Make<CameraAnchorService>(); });
}

} // namespace Vantor
