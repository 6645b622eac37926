#include "world/Kinds.h"

#include "app/flow/GameplayServicesInitter.h"
#include "app/scenes/CityLoadService.h"
#include "app/scenes/DungeonLoadService.h"
#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "platform/ui/Graphic.h"
#include "world/culling/UpdatesCullingService.h"
#include "world/day_night/DayAndNightBuildings.h"
#include "world/day_night/DayNightCycleProvider.h"
#include "world/day_night/DayNightItem.h"
#include "world/day_night/FogEnabler.h"
#include "world/districts/CityAssets.h"
#include "world/districts/DistrictConfigs.h"
#include "world/districts/QuestLineDistrictUnlocker.h"
#include "world/props/PhysicsEventsTransmitter.h"
#include "world/props/PropComponents.h"
#include "world/props/PropsService.h"
#include "world/quality/QualityConfig.h"
#include "world/quality/QualityService.h"
#include "world/rendering/LightingService.h"
#include "world/rendering/LockRenderingService.h"
#include "world/rendering/MainCameraService.h"
#include "world/rendering/PostProcessEffectService.h"
#include "world/rendering/UnscaledTimeShaderPropertyUpdater.h"
#include "world/sound/AudioMixerService.h"
#include "world/sound/HapticManager.h"
#include "world/sound/SoundComponents.h"
#include "world/streaming/BezierSplineInitter.h"
#include "world/streaming/LevelNavMeshSurface.h"
#include "world/streaming/LevelStreamingDirector.h"
#include "world/streaming/OtherSceneFakeObject.h"
#include "world/streaming/SceneRootsProvider.h"
#include "world/streaming/WorldPreprocessConfig.h"
#include "world/utility/Effect.h"
#include "world/utility/RespawnMe.h"
#include "world/utility/SceneComponents.h"
#include "world/utility/SceneObjectById.h"
#include "world/utility/Spawner.h"
#include "world/water/WaterService.h"
#include "world/weather/CameraFxService.h"

namespace Vantor {

void AddWorldKinds() {
    AddKinds<Component, SceneRootsProvider, OtherSceneFakeObject, LevelNavMeshSurface, DistrictView, WallView, WaterService, DayNightCycle,
        DayNightItem, FogEnabler, DayAndNightBuildings, SunLensFlareMarker, LockRenderingService, SoundService, HapticManager,
        UISoundOnClick, ImpactSoundStorer, PropSimple, PropBreakable, PlaySoundOnBreak, PlaySoundOnCollision, Bush,
        PhysicsEventsTransmitter, SceneObjectById, ComponentDisablerById, RespawnMe, MyLittleSpawner, Spawner, EffectNoInstantiate,
        LockedZone, LookAtPlayerAlways, ObjectActivator>();
    AddKinds<Content, CameraFxConfig, CityAssets, DistrictConfigs, QualityServiceConfig, SkyCombination, SoundConfig,
        UpdatesCullingConfig, WorldPreprocessConfig>();
    AddKinds<Effect, HapticPlusEffect, ShakePlusEffect, SoundPlusEffect, DelayEffect, EffectWithInstantiate>();
    Described<LevelStreamingDirector>(); // so that scripts can read its facts
    Described<QualityService>();
}

void AddWorldAppServices(ServiceMakers& makers) {
    makers.Add<UnscaledTimeShaderPropertyUpdater>();
    makers.Add<PostProcessEffectService>();
}

void AddWorldServices(ServiceMakers& makers, GameplayServicesInitter& level) {
    makers.Add<LevelPreprocessConfig>();
    if (level.IsDungeon())
        makers.Add<IDayNightCycleProvider, DungeonDayNightCycleProvider>();
    else
        makers.Add<IDayNightCycleProvider, CityDayNightCycleProvider>();
    makers.Add<BezierSplineInitter>();
    makers.Add<CameraFxService>();
    makers.Add<MainCameraService>();
    makers.Add<LightingService>();
    makers.Add<DistrictService>();
    makers.Add<DistrictUnlockService>();
    makers.Add<QuestLineDistrictUnlocker>();
    makers.Add<PropsService>();
    makers.Add<QualityService>();
    makers.Add<AudioMixerService>();
    makers.Add<UpdatesCullingService>();
    makers.Add<LevelStreamingService>([&level] {
        return Make<LevelStreamingService>(
            level.IsDungeon() ? Services::Get<DungeonLoadService>().TakeParts() : Services::Get<CityLoadService>().TakeParts());
    });
    makers.Add<LevelStreamingDirector>();
}

} // namespace Vantor
