#pragma once

#include "construction/constructs/UIConstructionTimer.h"
#include "core/persistence/TimerState.h"
#include "online/ads/OverheadWithNoInternetContainer.h"
#include "online/analytics/RepeatedAdInteractionTracker.h"

namespace Vantor {

// The offer to shorten a saved timer for a video.
class SpeedUpOffer final : public Owner {
public:
    static constexpr int AdTimeReducementMinutes = 20;

    static SpeedUpButtonState ButtonFor(TimeSpan timeLeft);
    static float MinTimeToSkip(); // seconds

    void Track(const std::string& uniqueId); // reports the offer once, unless a video has succeeded

    void RemoveTracking() { _tracker.RemoveTracking(0); }

    // Shows the video, then shortens the timer. `buildTime` is called after the video; `state` must be part of the saved game.
    void Accept(std::string uniqueId, TimerState& state, Function<TimeSpan()> buildTime);

private:
    Routine SkipRoutine(std::string uniqueId, Function<void()> shorten);

    RepeatedAdInteractionTracker<int> _tracker;
    bool _skipped = false;
};

// Runs one saved timer, of a construction or of a bat upgrade: countdown, speed-up, notifications, and the tap that completes it.
class TimerBehaviour final : public Owner {
public:
    TimerBehaviour(
        std::string placementId, UIConstructionTimer& timer, IOverheadContainer& overheadContainer, TimerState& state, TimeSpan buildTime);

    TimeData GetTimeData() const { return TimeData::Since(_state.StartedTimeStamp, _buildTime); }

    bool ShouldHaveOverhead() const { return _shouldHaveOverhead; }

    void ScheduleNotification(std::string_view id, const std::string& argument); // it fires when the timer ends
    void CancelNotification();
    Routine WaitForTimerRoutine();
    Routine WaitForCompleteRoutine();

private:
    bool IsHidden() const { return !_overheadContainer->IsShown(); }

    std::string _placementId;
    Ref<UIConstructionTimer> _timer;
    Ref<IOverheadContainer> _overheadContainer;
    TimerState& _state;
    TimeSpan _buildTime;
    Own<SpeedUpOffer> _speedUp = Make<SpeedUpOffer>();
    bool _shouldHaveOverhead = false, _isCompleteClicked = false;
};

} // namespace Vantor
