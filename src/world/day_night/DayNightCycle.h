#pragma once

#include "core/services/Hooks.h"
#include "core/services/ServicesInitter.h"
#include "platform/base/Event.h"
#include "world/day_night/SkyCombination.h"
#include "world/streaming/SceneReceivers.h"

#include <memory>

namespace Vantor {

// The city's clock, from 0 to 24 hours. It sets the sun, sky and fog for the time of day. Each level starts at the configured hour.
class DayNightCycle final : public SceneServiceOf<DayNightCycle>, public IAwake, public IUpdate, public IDestroy, public ISceneReceiver {
public:
    Event<> NightStarted, DayStarted;
    bool CanFogUpdate = true; // whether the time of day also sets the fog's color

    bool IsDaytimeNow() const { return _isDaytimeNow; }

    float CurrentTimeOfDay() const;

    void SetTimeOfDay(float hour); // also stops the clock
    // Runs the clock forward, taking at most that many seconds.
    void ScheduleTimeOfDay(float hour, float transitionDurationLimit, bool shouldActivateOnCompletion);

    bool IsMadeInDungeons() const override { return false; }

    void OnAwake() override;
    void OnUpdate() override;
    void Destroy() override;
    void AddScene(Scene scene) override;

    static void Describe(Describer<DayNightCycle>& type) {
        type.Fields<&DayNightCycle::_cycleTime, &DayNightCycle::_hourDayStart, &DayNightCycle::_hourDayItemsActivated,
            &DayNightCycle::_hourNightItemsActivated, &DayNightCycle::_morningSky, &DayNightCycle::_daySky, &DayNightCycle::_eveningSky,
            &DayNightCycle::_nightSky>();
        type.View<&DayNightCycle::CurrentTimeOfDay>().View<&DayNightCycle::IsDaytimeNow>();
    }

private:
    Routine RunRoutine();
    Routine TransitionRoutine(double hours, float duration, bool runsOn);
    void StepTo(double hours);
    void ShowLook();

    float _cycleTime = 1200; // seconds a day
    float _hourDayStart = 9; // the hour at the start of the level
    float _hourDayItemsActivated = 6, _hourNightItemsActivated = 20; // the hours at which day and night begin
    const SkyCombination *_morningSky = nullptr, *_daySky = nullptr, *_eveningSky = nullptr, *_nightSky = nullptr;

    double _hours = 0; // since the midnight before the level began
    bool _isDaytimeNow = false;
    bool _stopped = false; // toggled by a developer key
    RoutineHandle _step;
    std::shared_ptr<Material> _skybox, _skyboxBefore;
};

} // namespace Vantor
