/*
 * Keeps one growing count of hours and derives from it the time of day, the day and night events
 * and the lighting. Either RunRoutine or TransitionRoutine advances it through StepTo, and _step
 * holds the active one so that a new call can stop it. StepTo raises the events first and shows
 * the new look afterwards.
 */
#include "world/day_night/DayNightCycle.h"

#include "core/utility/DeveloperSwitch.h"
#include "platform/time/Clock.h"
#include "platform/view/Environment.h"
#include "world/day_night/DayAndNightBuildings.h"
#include "world/day_night/DayNightItem.h"
#include "world/rendering/LightingService.h"

#include <cmath>

namespace Vantor {

static constexpr int FramesOfStep = 3;

// Rounding down keeps negative input in range: -15 becomes -15 + 24 = 9. The difference of two
// hours therefore becomes the way forward from one to the other.
static double HourOf(double hours) { return hours - std::floor(hours / 24) * 24; }

float DayNightCycle::CurrentTimeOfDay() const { return static_cast<float>(HourOf(_hours)); }

void DayNightCycle::OnAwake() {
    _hours = _hourDayStart;
    _isDaytimeNow = _hourDayItemsActivated <= _hourDayStart && _hourDayStart < _hourNightItemsActivated;
    _skyboxBefore = Environment::Sky;
    Environment::Sky = _skybox = _skyboxBefore ? _skyboxBefore->Copy() : std::make_shared<Material>();
    ShowLook();
    _step = StartRoutine(RunRoutine());
}

void DayNightCycle::OnUpdate() {
    if (DeveloperSwitch::KeyWentDown(Key::V)) _stopped = !_stopped;
}

// In the next level it is always day if it has no clock.
void DayNightCycle::Destroy() {
    _daySky->Look.WriteSky(*_skybox);
    Environment::FogColor = _daySky->Look.FogColor;
    Environment::Sky = _skyboxBefore;
}

void DayNightCycle::AddScene(Scene scene) {
    for (DayNightItem* item : scene.Components<DayNightItem>(Inactive::Include)) item->Init(*this);
    for (DayAndNightBuildings* lamps : scene.Components<DayAndNightBuildings>(Inactive::Include)) lamps->Init(*this);
}

// The clock

Routine DayNightCycle::RunRoutine() {
    for (double last = Clock::Time();;) {
        co_await Frames(FramesOfStep);
        double now = Clock::Time();
        StepTo(_hours + (now - last) / _cycleTime * 24);
        last = now;
    }
}

void DayNightCycle::SetTimeOfDay(float hour) {
    _step.Stop();
    // Time only moves forward: from 22 to 7 adds 9 hours, which also passes the dawn at 6 and
    // raises DayStarted.
    StepTo(_hours + HourOf(hour - _hours));
}

// If the transition will end at night, NightStarted is raised at once.
void DayNightCycle::ScheduleTimeOfDay(float hour, float transitionDurationLimit, bool shouldActivateOnCompletion) {
    _step.Stop();
    bool isBeforeNight = CurrentTimeOfDay() < _hourNightItemsActivated && _hourNightItemsActivated < hour;
    double toPass = HourOf(hour - _hours);
    // At the default 1200 seconds a day, 6 hours would take 300 seconds; a smaller limit shortens
    // that.
    float duration = std::min(_cycleTime * static_cast<float>(toPass) / 24, transitionDurationLimit);
    _step = StartRoutine(TransitionRoutine(_hours + toPass, duration, shouldActivateOnCompletion));
    if (!isBeforeNight) return;
    _isDaytimeNow = false;
    NightStarted.Raise();
}

Routine DayNightCycle::TransitionRoutine(double hours, float duration, bool runsOn) {
    double from = _hours, begin = Clock::Time();
    while (_hours < hours) {
        co_await Frames(FramesOfStep);
        double progress = duration > 0 ? std::min((Clock::Time() - begin) / duration, 1.0) : 1;
        // The last step uses the exact target, because the loop ends only when _hours reaches it
        // and rounding could leave it just short.
        StepTo(progress < 1 ? from + (hours - from) * progress : hours);
    }
    if (runsOn) co_await RunRoutine();
}

// Raises the event of each dawn or nightfall that the step passes, in the right order, also across midnight.
void DayNightCycle::StepTo(double hours) {
    // RunRoutine keeps updating its last time while stopped, so that time is dropped. A transition
    // measures from its beginning instead and jumps ahead when the clock is released.
    if (_stopped) return;
    double before = std::exchange(_hours, hours);
    // Finds the first such hour strictly after the old time: for 6, a clock at 5 gives 6, but one
    // at 6 gives 30, so a dawn already reached is not raised again.
    auto next = [&](float hour) { return hour + (std::floor((before - hour) / 24) + 1) * 24; };
    double day = next(_hourDayItemsActivated), night = next(_hourNightItemsActivated);
    auto begin = [&](bool isDay) {
        if ((isDay ? day : night) > hours) return;
        _isDaytimeNow = isDay;
        (isDay ? DayStarted : NightStarted).Raise();
    };
    // The earlier change goes first, so _isDaytimeNow ends with the later one. A step from 15 to
    // 31 raises night at 20, then day at 30.
    begin(day < night);
    begin(day >= night);
    ShowLook();
}

// Lighting

void DayNightCycle::ShowLook() {
    const SkyCombination* skies[] = {_morningSky, _daySky, _eveningSky, _nightSky};
    float hour = CurrentTimeOfDay();
    // The night sky is the fallback and is taken without asking IsCurrent, whose plain comparison
    // fails for hours that run past midnight.
    int current = 0;
    while (current < 3 && !skies[current]->IsCurrent(hour)) ++current;
    const SkyCombination &sky = *skies[current], &previous = *skies[Mod(current - 1, 4)];
    SkyLook look = SkyLook::Mix(previous.Look, sky.Look, sky.EvaluateLerpT(hour, previous));

    auto& lighting = Services::Get<LightingService>();
    lighting.SetLightColor(look.LightColor);
    lighting.SetLightIntensity(look.LightIntensity);
    lighting.SetLightShadowStrength(look.ShadowStrength);
    lighting.SetLightRotation(FromEuler(look.LightRotation));
    lighting.SetSunLensFlare(look.SunLensFlareIntensity, look.SunLensFlareScale);
    look.WriteSky(*_skybox);
    if (CanFogUpdate) Environment::FogColor = look.FogColor;
    // Reads the fog color back from Environment, so the background matches the fog even while
    // CanFogUpdate is off.
    Services::Get<MainCameraService>().GameplayCamera().SetBackgroundColor(Environment::FogColor);
}

} // namespace Vantor
