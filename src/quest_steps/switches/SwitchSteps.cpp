/*
 * Turns story settings into calls on city services, passing on the ids and flags from a step's
 * config. Steps with a Delay hand their switch to ActAfter and do not wait for it, so the rest of
 * the step runs on while the delay is still counting. AddSwitchSteps registers these steps
 * together with those of AddUnlockSteps and AddFeatureSteps.
 */
#include "quest_steps/switches/SwitchSteps.h"

#include "city_life/population/TrafficTransportService.h"
#include "construction/constructs/ConstructService.h"
#include "construction/home/HomeService.h"
#include "quest_steps/Kinds.h"
#include "quests/steps/SegmentFactory.h"
#include "quests/steps/StepRoutines.h"
#include "quests/world/QuestNpcService.h"
#include "quests/world/SceneObjectActivateByIdService.h"
#include "story/LastingSteps.h"
#include "story/SwitchConfigs.h"
#include "world/buildings/DoorEntranceService.h"

// Steps that switch objects in the city on and off.
namespace Vantor {

namespace {

struct SetQuestSceneObjectActivity final : RoutineSegment<SetQuestSceneObjectActivityConfig> {
    using RoutineSegment::RoutineSegment;

    Routine Run() override {
        constexpr float lookTime = 0.6f; // s
        // The lambda holds a reference to the config and not the step itself, so the config must
        // stay alive until the delay has run out.
        ActAfter(_config.Delay, [&config = _config] {
            Services::Get<SceneObjectActivateByIdService>().SetObjectsActive(config.ActivateObjectId, config.Active);
        });
        // The look starts without waiting for the delay above. An empty anchor id leaves the
        // camera alone and ends the step at once.
        if (!_config.CameraAnchorId.empty()) co_await RunDetached(LookAtAnchorRoutine(_config.CameraAnchorId, lookTime));
    }
};

// Does nothing itself: once it is finished, the climbing marks show from the next level start on.
struct SetParkourEffectActivity final : RoutineSegment<SetParkourEffectActivityConfig> {
    using RoutineSegment::RoutineSegment;

    Routine Run() override {
        _status = QuestStatus::Standby;
        co_await NextFrame();
    }
};

struct SetOpenedDoorEntrance final : InstantSegment<SetOpenedDoorEntranceConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<DoorEntranceService>().SetOpenedImmediately(_config.Id, _config.IsOpened); }
};

struct SetHomeState final : RoutineSegment<SetHomeStateConfig> {
    using RoutineSegment::RoutineSegment;

    Routine Run() override {
        ActAfter(_config.Delay,
            [&config = _config] { Services::Get<HomeService>().SetHomeBuild(config.HomeId, config.IsBuild, config.IsActiveEnterFx); });
        // Counts from the start of the step, alongside the delay: with a Delay of 0.2 s, 0.5 s of
        // the 0.7 s remain after the change.
        co_await Seconds(HomeChangeTime);
    }
};

struct ActivateHomeFx final : InstantSegment<ActivateHomeFxConfig> {
    using InstantSegment::InstantSegment;

    void Act() override {
        ActAfter(_config.Delay, [&config = _config] {
            auto& homes = Services::Get<HomeService>();
            // Checked when the delay ends and not when the step starts, because the view can come
            // or go in between. Without a view the switch is skipped.
            if (homes.GetHomeView(config.HomeId)) homes.SetActiveHomeFx(config.HomeId, config.IsActive); // its part may not be loaded
        });
    }
};

struct ActivateStaticNpc final : InstantSegment<ActivateStaticNpcConfig> {
    using InstantSegment::InstantSegment;

    void Act() override {
        auto& npcs = Services::Get<QuestNpcService>();
        _config.IsActive ? npcs.EnablePointById(_config.NpcSpawnPointId) : npcs.DisablePointById(_config.NpcSpawnPointId);
        // Independent of IsActive: the flag can only release the workbench's character, and false
        // leaves the lock as it is.
        if (_config.DisableCharacterLock) Services::Get<ConstructService>().SetCharacterLocked(_config.WorkbenchId, false);
    }
};

struct ActivateTrafficSpawnPoint final : InstantSegment<ActivateTrafficSpawnPointConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<TrafficTransportService>().SetActiveTransportPoints(_config.PointIds(), _config.IsActive); }
};

} // namespace

void AddSwitchSteps() {
    AddUnlockSteps();
    AddFeatureSteps();
    AddSegments<ActivateHomeFx, ActivateStaticNpc, ActivateTrafficSpawnPoint, SetHomeState, SetOpenedDoorEntrance, SetParkourEffectActivity,
        SetQuestSceneObjectActivity>();
}

} // namespace Vantor
