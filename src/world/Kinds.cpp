#include "world/Kinds.h"

#include "app/flow/GameplayServicesInitter.h"
#include "app/scenes/AppScenes.h"
#include "app/scenes/CityLoadService.h"
#include "app/scenes/DungeonLoadService.h"
#include "core/services/ServiceMakers.h"
#include "core/utility/StringExt.h"
#include "devtools/scripts/GameFacts.h"
#include "devtools/scripts/ScriptRunner.h"
#include "platform/data/Describe.h"
#include "world/culling/UpdatesCullingService.h"
#include "world/day_night/DayAndNightBuildings.h"
#include "world/day_night/DayNightCycleProvider.h"
#include "world/day_night/DayNightItem.h"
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
#include "world/streaming/LevelNavMeshSurface.h"
#include "world/streaming/LevelStreamingDirector.h"
#include "world/streaming/OtherSceneFakeObject.h"
#include "world/streaming/SceneRootsProvider.h"
#include "world/streaming/WorldPreprocessConfig.h"
#include "world/utility/Effect.h"
#include "world/utility/RespawnMe.h"
#include "world/utility/SceneComponents.h"
#include "world/utility/SceneObjectById.h"
#include "world/water/WaterService.h"

namespace Vantor {

static std::string ShownParts() { // "0 1"
    std::vector<int> parts;
    for (const auto& part : Services::Get<LevelPreprocessConfig>().PartBindings) {
        if (Services::Get<LevelStreamingService>().IsLevelPartLoaded(part.PartIndex)) parts.push_back(part.PartIndex);
    }
    return Join(parts, " ");
}

static Routine SetTime(std::string hour) { // "time 21": the clock stands still then, and the lamps have had time to follow
    Services::Get<IDayNightCycleProvider>().SetTimeOfDay(std::stof(hour));
    co_await Seconds(6);
}

void AddWorldKinds() {
    AddKinds<Component, SceneRootsProvider, OtherSceneFakeObject, LevelNavMeshSurface, DistrictView, WallView, WaterService, DayNightCycle,
        DayNightItem, DayAndNightBuildings, SunLensFlareMarker, LockRenderingService, SoundService, HapticManager, UISoundOnClick,
        ImpactSoundStorer, PropSimple, PropBreakable, PlaySoundOnBreak, PlaySoundOnCollision, Bush, PhysicsEventsTransmitter,
        SceneObjectById, ComponentDisablerById, RespawnMe, MyLittleSpawner, LockedZone, LookAtPlayerAlways, ObjectActivator>();
    AddKinds<Content, DistrictConfigs, QualityServiceConfig, SkyCombination, SoundConfig, UpdatesCullingConfig, WorldPreprocessConfig>();
    AddKinds<Effect, HapticPlusEffect, ShakePlusEffect, DelayEffect, EffectWithInstantiate>();
    Described<LevelStreamingDirector>(); // for scripts
    Described<QualityService>();
    GameFacts::Add("parts.shown", [] { return ShownParts(); });
    GameFacts::Add("time.hour", [] { return Services::Get<IDayNightCycleProvider>().GetCurrentTimeOfDay(); });
    ScriptRunner::AddCommand("time", SetTime);
}

void AddWorldAppServices(ServiceMakers& makers) {
    makers.Add<UnscaledTimeShaderPropertyUpdater>([] { return Make<UnscaledTimeShaderPropertyUpdater>(); });
    makers.Add<PostProcessEffectService>([] { return Make<PostProcessEffectService>(); });
}

void AddWorldServices(ServiceMakers& makers, GameplayServicesInitter& level) {
    makers.Add<LevelPreprocessConfig>([] { return Make<LevelPreprocessConfig>(); });
    if (level.IsDungeon())
        makers.Add<IDayNightCycleProvider, DungeonDayNightCycleProvider>([] { return Make<DungeonDayNightCycleProvider>(); });
    else
        makers.Add<IDayNightCycleProvider, CityDayNightCycleProvider>([] { return Make<CityDayNightCycleProvider>(); });
    makers.Add<MainCameraService>([] { return Make<MainCameraService>(); });
    makers.Add<LightingService>([] { return Make<LightingService>(); });
    makers.Add<DistrictService>([] { return Make<DistrictService>(); });
    makers.Add<DistrictUnlockService>([] { return Make<DistrictUnlockService>(); });
    makers.Add<QuestLineDistrictUnlocker>([] { return Make<QuestLineDistrictUnlocker>(); });
    makers.Add<PropsService>([] { return Make<PropsService>(); });
    makers.Add<QualityService>([] { return Make<QualityService>(); });
    makers.Add<AudioMixerService>([] { return Make<AudioMixerService>(); });
    makers.Add<UpdatesCullingService>([] { return Make<UpdatesCullingService>(); });
    makers.Add<LevelStreamingService>([&level] {
        SceneLoadHelper& loader =
            level.IsDungeon() ? Services::Get<DungeonLoadService>().Parts() : Services::Get<CityLoadService>().Parts();
        return Make<LevelStreamingService>(loader, AppScenes::FindLevelIndex(level.GetObject().GetScene().Name()));
    });
    makers.Add<LevelStreamingDirector>([] { return Make<LevelStreamingDirector>(); });
}

} // namespace Vantor
