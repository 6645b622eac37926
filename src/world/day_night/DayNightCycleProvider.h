/*
 * Puts one interface over the city's clock and the constant day of dungeons, so that callers need
 * not know which kind of level is open. The city version forwards its calls to DayNightCycle and
 * repeats the clock's events as its own. The dungeon version ignores commands and raises no
 * events.
 */
#pragma once

#include "world/day_night/DayNightCycle.h"

namespace Vantor {

// Gives other features the time of day. In dungeons it is always day.
class IDayNightCycleProvider : public IService {
public:
    Event<> NightStarted, DayStarted;

    virtual bool IsDaytimeNow() const = 0;
    virtual float GetCurrentTimeOfDay() const = 0; // hours
    virtual void SetTimeOfDay(float hour) = 0;
    virtual void ScheduleTimeOfDay(float hour, float transitionDurationLimit, bool shouldActivateOnCompletion) = 0;
    virtual void ActivateNightObjects() = 0; // switches lamps and the like on, whatever the hour
    virtual void DeactivateNightObjects() = 0;
};

class CityDayNightCycleProvider final : public Owner, public IDayNightCycleProvider, public IAwake {
public:
    void OnAwake() override {
        _dayNightCycle->NightStarted.Subscribe(*this, [this] { NightStarted.Raise(); });
        _dayNightCycle->DayStarted.Subscribe(*this, [this] { DayStarted.Raise(); });
    }

    bool IsDaytimeNow() const override { return _dayNightCycle->IsDaytimeNow(); }

    float GetCurrentTimeOfDay() const override { return _dayNightCycle->CurrentTimeOfDay(); }

    void SetTimeOfDay(float hour) override { _dayNightCycle->SetTimeOfDay(hour); }

    void ScheduleTimeOfDay(float hour, float transitionDurationLimit, bool shouldActivateOnCompletion) override {
        _dayNightCycle->ScheduleTimeOfDay(hour, transitionDurationLimit, shouldActivateOnCompletion);
    }

    // Raises the event on the clock itself, so that the scene's items and this provider's
    // listeners both react. The hour and IsDaytimeNow stay as they are, and the next dawn switches
    // the objects back.
    void ActivateNightObjects() override { _dayNightCycle->NightStarted.Raise(); }

    void DeactivateNightObjects() override { _dayNightCycle->DayStarted.Raise(); }

private:
    Uses<DayNightCycle> _dayNightCycle;
};

class DungeonDayNightCycleProvider final : public Owner, public IDayNightCycleProvider {
public:
    bool IsDaytimeNow() const override { return true; }

    // A fixed value that says nothing about light: the clock would count hour 0 as midnight, while
    // IsDaytimeNow is true here.
    float GetCurrentTimeOfDay() const override { return 0; }

    void SetTimeOfDay(float) override {}

    void ScheduleTimeOfDay(float, float, bool) override {}

    void ActivateNightObjects() override {}

    void DeactivateNightObjects() override {}
};

} // namespace Vantor
