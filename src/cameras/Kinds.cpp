#include "cameras/Kinds.h"

#include "app/flow/GameplayServicesInitter.h"
#include "cameras/buildings/BuildingService.h"
#include "cameras/buildings/CameraHiddenObjectUpdater.h"
#include "cameras/buildings/CameraHiddenObjectsService.h"
#include "cameras/buildings/DoorEntranceService.h"
#include "cameras/rig/BillboardSprite.h"
#include "cameras/rig/CameraConfig.h"
#include "cameras/rig/CameraMover.h"
#include "cameras/rig/WorldBendController.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "cameras/scripted/CameraPresentationService.h"
#include "cameras/scripted/DirectionAreaService.h"
#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "platform/scene/Scenes.h"

namespace Vantor {

void AddCameraKinds() {
    AddKinds<Component, AreaChecker, BillboardSprite, Building, BuildingVisibility, CameraAnchor, CameraHiddenObject, HouseDetail,
        CameraPresentationObject, CameraSceneSetup, DirectionArea, DoorEntrance, EntranceAreaView, FloorTutorial, RoomHiddenObjects,
        WorldBendController>();
    AddKinds<Content, CameraConfig, CameraHiddenObjectUpdaterConfig, CameraShakeConfig>();
    AddPresentationCommandKinds();
}

void AddCameraServices(ServiceMakers& makers, GameplayServicesInitter& level) {
    if (level.IsDungeon())
        makers.Add<IMinimapCameraConfigProvider, DungeonMinimapCameraConfigProvider>();
    else
        makers.Add<IMinimapCameraConfigProvider, CityMinimapCameraConfigProvider>();
    std::vector<CameraSceneSetup*> setups;
    Scenes::FindAll(setups, Inactive::Skip);
    if (!setups.empty()) makers.Add<CameraSceneSetup>(*setups.front());
    makers.Add<DoorEntranceService>();
    makers.Add<BuildingService>();
    makers.Add<CameraHiddenObjectsService>();
    makers.Add<DirectionAreaService>();
    makers.Add<CameraMover>();
    makers.Add<CameraAnchorService>();
    makers.Add<CameraPresentationService>();
}

} // namespace Vantor
