/*
 * Registers the camera types and adds the camera services for a level. The types are grouped by
 * the base they are registered under: Component, Content or Effect. The services are the same for
 * each level, apart from the provider of the minimap camera's configuration, which depends on
 * whether the level is a dungeon.
 */
#include "cameras/Kinds.h"

#include "cameras/buildings/BuildingService.h"
#include "cameras/buildings/CameraHiddenObjectUpdater.h"
#include "cameras/buildings/CameraHiddenObjectsService.h"
#include "cameras/rig/BillboardSprite.h"
#include "cameras/rig/CameraConfig.h"
#include "cameras/rig/CameraMover.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "cameras/scripted/CameraPresentationService.h"
#include "cameras/scripted/DirectionAreaService.h"
#include "cameras/scripted/Effect.h"
#include "cameras/weather/CameraFxService.h"
#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddCameraKinds() {
    AddKinds<Component, BillboardSprite, Building, BuildingVisibility, CameraAnchor, CameraHiddenObject, HouseDetail,
        CameraPresentationObject, DirectionArea, FloorTutorial, RoomHiddenObjects>();
    AddKinds<Content, CameraConfig, CameraHiddenObjectUpdaterConfig, CameraShakeConfig>();
    AddKinds<Content, CameraFxConfig>();
    AddKinds<Component, EffectNoInstantiate>();
    // These are registered under Effect, while EffectNoInstantiate above goes under Component.
    AddKinds<Effect, HapticPlusEffect, ShakePlusEffect, SoundPlusEffect, DelayEffect, EffectWithInstantiate>();
}

void AddCameraServices(ServiceMakers& makers, const LevelSetup& level) {
    // Exactly one provider is added, under the interface, so code that asks for the interface need
    // not know which kind of level it runs in.
    if (level.IsDungeon)
        makers.Add<IMinimapCameraConfigProvider, DungeonMinimapCameraConfigProvider>();
    else
        makers.Add<IMinimapCameraConfigProvider, CityMinimapCameraConfigProvider>();
    makers.Add<BuildingService>();
    makers.Add<CameraHiddenObjectsService>();
    makers.Add<DirectionAreaService>();
    makers.Add<CameraFxService>();
    makers.Add<CameraMover>();
    makers.Add<CameraAnchorService>();
    makers.Add<CameraPresentationService>();
}

} // namespace Vantor
