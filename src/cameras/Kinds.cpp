#include "cameras/Kinds.h"

#include "app/flow/GameplayServicesInitter.h"
#include "cameras/buildings/BuildingService.h"
#include "cameras/buildings/DoorEntranceService.h"
#include "cameras/rig/CameraConfig.h"
#include "cameras/rig/CameraMover.h"
#include "cameras/rig/WorldBendController.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "cameras/scripted/CameraFxService.h"
#include "cameras/scripted/CameraPresentationService.h"
#include "cameras/scripted/DirectionAreaService.h"
#include "core/services/ServiceMakers.h"
#include "devtools/scripts/GameFacts.h"
#include "devtools/scripts/ScriptRunner.h"
#include "platform/data/Describe.h"
#include "platform/scene/Scenes.h"
#include "player/hub/PlayerService.h"

namespace Vantor {

// "fly cam_yard": to that anchor; "fly" alone: back to the player.
static Routine Fly(std::string anchorId) {
    auto& anchors = Services::Get<CameraAnchorService>();
    return anchorId.empty() ? anchors.ReturnRoutine() : anchors.LookAtRoutine(anchors.GetAnchorPlacement(anchorId));
}

// "present tour_market" begins it; the script goes on.
static Routine Present(std::string id) {
    auto& presentations = Services::Get<CameraPresentationService>();
    presentations.StartRoutine(presentations.PlayPresentationRoutine(id));
    co_return;
}

void AddCameraKinds() {
    AddKinds<Component, AreaChecker, Building, BuildingVisibility, CameraAnchor, CameraHiddenObject, CameraPresentationObject,
        CameraSceneSetup, DirectionArea, DoorEntrance, EntranceAreaView, FloorTutorial, RoomHiddenObjects, WorldBendController>();
    AddKinds<Content, CameraConfig, CameraFxConfig, CameraShakeConfig>();
    AddPresentationCommandKinds();
    ScriptRunner::AddCommand("fly", Fly);
    ScriptRunner::AddCommand("present", Present);
    GameFacts::Add("player.building", [] {
        const Building* building = Services::Get<PlayerService>().BuildingWithPlayer();
        return building ? building->Id() : std::string("none");
    });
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
    makers.Add<CameraPresentationService>([] { return Make<CameraPresentationService>(); });
}

} // namespace Vantor
