/*
 * Registers the types of the world code: component and content kinds, services that need no level,
 * and the services of one level. The level's setup decides between the city and the dungeon
 * variant where the two differ. What is registered under an interface is looked up by that
 * interface, so its users need not know which variant runs.
 */
#include "world/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Graphic.h"
#include "world/buildings/AreaChecker.h"
#include "world/buildings/DoorEntranceService.h"
#include "world/culling/UpdatesCullingService.h"
#include "world/day_night/DayAndNightBuildings.h"
#include "world/day_night/DayNightCycleProvider.h"
#include "world/day_night/DayNightItem.h"
#include "world/day_night/FogEnabler.h"
#include "world/districts/CityAssets.h"
#include "world/districts/DistrictConfigs.h"
#include "world/districts/DistrictService.h"
#include "world/levels/CityLoadService.h"
#include "world/levels/DungeonLoadService.h"
#include "world/levels/GameplayFlowSceneSetup.h"
#include "world/props/LootChestView.h"
#include "world/props/Pile.h"
#include "world/rendering/CameraSceneSetup.h"
#include "world/rendering/LightingService.h"
#include "world/rendering/LockRenderingService.h"
#include "world/rendering/MainCameraService.h"
#include "world/rendering/PostProcessEffectService.h"
#include "world/rendering/UnscaledTimeShaderPropertyUpdater.h"
#include "world/rendering/WorldBendController.h"
#include "world/sound/AudioMixerService.h"
#include "world/sound/HapticManager.h"
#include "world/sound/SoundComponents.h"
#include "world/streaming/BezierSplineInitter.h"
#include "world/streaming/LevelNavMeshSurface.h"
#include "world/streaming/LevelStreamingDirector.h"
#include "world/streaming/OtherSceneFakeObject.h"
#include "world/streaming/SceneRootsProvider.h"
#include "world/streaming/WalkPointService.h"
#include "world/streaming/WorldPreprocessConfig.h"
#include "world/utility/RespawnMe.h"
#include "world/utility/SceneComponents.h"
#include "world/utility/SceneObjectById.h"
#include "world/utility/Spawner.h"
#include "world/water/WaterService.h"

namespace Vantor {

// The first template argument is the base class that the types after it are registered under. A
// new component or content type of this part of the program belongs in the list with its base.
void AddWorldKinds() {
    AddKinds<Component, SceneRootsProvider, OtherSceneFakeObject, LevelNavMeshSurface, DistrictView, WallView, WaterService, DayNightCycle,
        DayNightItem, FogEnabler, DayAndNightBuildings, SunLensFlareMarker, LockRenderingService, SoundService, HapticManager,
        UISoundOnClick, ImpactSoundStorer, SceneObjectById, ComponentDisablerById, RespawnMe, MyLittleSpawner, Spawner, LockedZone,
        LookAtPlayerAlways, ObjectActivator>();
    AddKinds<Component, GameplayFlowSceneSetup, WalkPoint>();
    AddKinds<Component, AreaChecker, DoorEntrance, EntranceAreaView, LootChestView, Pile, CameraSceneSetup, WorldBendController>();
    AddKinds<Content, CityAssets, DistrictConfigs, SkyCombination, SoundConfig, UpdatesCullingConfig, WorldPreprocessConfig>();
    Described<LevelStreamingDirector>(); // so that scripts can read its facts
}

// Takes no LevelSetup, so nothing added here may depend on whether the level is a city or a
// dungeon.
void AddWorldAppServices(ServiceMakers& makers) {
    makers.Add<UnscaledTimeShaderPropertyUpdater>();
    makers.Add<PostProcessEffectService>();
}

// The streaming maker below keeps a reference to level, so the setup must stay alive until that
// service has been made.
void AddWorldServices(ServiceMakers& makers, const LevelSetup& level) {
    makers.Add<LevelPreprocessConfig>();
    // Exactly one provider is added, under the shared interface in both cases.
    if (level.IsDungeon)
        makers.Add<IDayNightCycleProvider, DungeonDayNightCycleProvider>();
    else
        makers.Add<IDayNightCycleProvider, CityDayNightCycleProvider>();
    makers.Add<BezierSplineInitter>();
    makers.Add<MainCameraService>();
    makers.Add<LightingService>();
    std::vector<CameraSceneSetup*> setups;
    // The camera setup is an object already in the scene, not a new one. If several are active the
    // first one found is used, and if there is none the service is not added, so code that needs
    // it cannot count on it in such a level.
    Scenes::FindAll(setups, Inactive::Skip);
    if (!setups.empty()) makers.Add<CameraSceneSetup>(*setups.front());
    makers.Add<DoorEntranceService>();
    makers.Add<DistrictService>();
    makers.Add<AudioMixerService>();
    makers.Add<WalkPointService>();
    makers.Add<UpdatesCullingService>();
    // The parts are fetched inside the maker, not while the services are being listed. The load
    // service that matches the level type must be available by the time the maker runs; the other
    // one is not asked for.
    makers.Add<LevelStreamingService>([&level] {
        return Make<LevelStreamingService>(
            level.IsDungeon ? Services::Get<DungeonLoadService>().TakeParts() : Services::Get<CityLoadService>().TakeParts());
    });
    makers.Add<LevelStreamingDirector>();
}

} // namespace Vantor
