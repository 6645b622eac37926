/*
 * Runs a saved countdown by the wall clock and lets a rewarded video shorten it. The time left is
 * computed afresh from the saved start stamp and the build time, so SpeedUpOffer shortens a timer
 * just by moving the stamp into the past, and the countdown picks this up on its next frame.
 * WaitForTimerRoutine shows the countdown, and WaitForCompleteRoutine waits for the tap. The
 * notification ids are kept in the same saved state, so a later TimerBehaviour can still cancel
 * them.
 */
#include "construction/constructs/TimerBehaviour.h"

#include "core/services/CoroutineHost.h"
#include "core/time/SystemClock.h"
#include "online/ads/IRewardedVideoService.h"
#include "online/ads/MarketingAdsConfig.h"
#include "online/ads/RewardedVideo.h"
#include "online/notifications/LocalNotificationsService.h"
#include "platform/content/Content.h"
#include "platform/time/Clock.h"

namespace Vantor {

static constexpr std::chrono::minutes AdTimeReducement{SpeedUpOffer::AdTimeReducementMinutes};

float SpeedUpOffer::MinTimeToSkip() { return Content::Only<MarketingAdsConfig>().MinTimeToSkipWorkbench; }

// With a configured minimum below 10 minutes, 25 minutes left offers a reduction and 10 minutes
// left offers a skip. Exactly 20 minutes still counts as a reduction here.
SpeedUpButtonState SpeedUpOffer::ButtonFor(TimeSpan timeLeft) {
    if (timeLeft.count() < MinTimeToSkip()) return SpeedUpButtonState::NoButton;
    return timeLeft < AdTimeReducement ? SpeedUpButtonState::SkipButton : SpeedUpButtonState::ReduceTimeButton;
}

void SpeedUpOffer::Track(const std::string& uniqueId) {
    static const std::string placement(RewardedVideoPlacements::ConstructSkip);
    // The countdown calls this every frame, so without the flag the tracking that SkipRoutine
    // removes would start again at once.
    if (!_skipped) _tracker.TrackIfNeeded(0, placement, uniqueId);
}

void SpeedUpOffer::Accept(std::string uniqueId, TimerState& state, Function<TimeSpan()> buildTime) {
    Services::Get<CoroutineHost>().StartRoutine(SkipRoutine(std::move(uniqueId), [&state, buildTime = std::move(buildTime)] {
        constexpr TimeSpan rest(1.5);
        TimeSpan left = TimeData::Since(state.StartedTimeStamp, buildTime()).TimeLeft;
        if (left > AdTimeReducement) {
            // An earlier start means less time left: with 30 minutes left, the stamp moves back
            // 1200 s and 10 minutes remain.
            state.StartedTimeStamp -= std::chrono::seconds(AdTimeReducement).count();
        } else if (left > rest) { // a timer that has run out during the video is not restarted
            TimeSpan now = Services::Get<IClock>().UtcNow().time_since_epoch();
            // Solves for the stamp that leaves 1.5 s. Stamps are whole seconds, so rounding down
            // leaves between 0.5 and 1.5 s, and the countdown still ends in the normal way.
            state.StartedTimeStamp = std::chrono::floor<std::chrono::seconds>(now - buildTime() + rest).count();
        }
    }));
}

Routine SpeedUpOffer::SkipRoutine(std::string uniqueId, Function<void()> shorten) {
    // Without a successful video the timer, the flag and the tracking stay as they are.
    if (!co_await WatchRewardedVideo(std::string(RewardedVideoPlacements::ConstructSkip), uniqueId)) co_return;
    _skipped = true;
    RemoveTracking();
    shorten();
}

TimerBehaviour::TimerBehaviour(
    std::string placementId, UIConstructionTimer& timer, IOverheadContainer& overheadContainer, TimerState& state, TimeSpan buildTime)
    : _placementId(std::move(placementId)), _timer(timer), _overheadContainer(overheadContainer), _state(state), _buildTime(buildTime) {
    CancelNotification(); // left from an earlier level load; the owner schedules them again
}

void TimerBehaviour::ScheduleNotification(std::string_view id, const std::string& argument) {
    // Rounded up to a full second, so that the notification is not set for a moment before the
    // timer ends.
    auto fireTime = std::chrono::ceil<std::chrono::seconds>(Clock::DeviceLocal() + GetTimeData().TimeLeft);
    _state.NotificationsId.Add(Services::Get<LocalNotificationsService>().ScheduleNotification(id, fireTime, {&argument, 1}));
}

void TimerBehaviour::CancelNotification() {
    for (int id : _state.NotificationsId) Services::Get<LocalNotificationsService>().CancelNotification(id);
    _state.NotificationsId = nullptr;
}

Routine TimerBehaviour::WaitForTimerRoutine() {
    // Set before the early return, so that a timer that ran out while the game was closed is also
    // marked as started.
    _state.Started = true;
    if (GetTimeData().IsCompleted()) co_return;

    _shouldHaveOverhead = true;
    _timer->SpeedUpClicked.Subscribe(*this, [this] { _speedUp->Accept(_placementId, _state, [time = _buildTime] { return time; }); });
    _timer->SetProgressState(IsHidden());
    _timer->SetSpeedUpTime(SpeedUpOffer::AdTimeReducementMinutes);
    for (TimeData time; !(time = GetTimeData()).IsCompleted(); co_await NextFrame()) {
        if (_buildTime.count() > SpeedUpOffer::MinTimeToSkip()) _speedUp->Track(_placementId);
        _timer->SetWaitingTimer(time);
        _timer->SetSpeedUpButtonState(SpeedUpOffer::ButtonFor(time.TimeLeft), IsHidden());
    }

    // A speed-up moves only the stamp, so a notification scheduled before it is still set for the
    // old end.
    CancelNotification();
    _timer->SpeedUpClicked.Unsubscribe(*this);
    co_await Seconds(0.1f);
    _timer->SetWaitingTimer(GetTimeData());
    co_await Seconds(0.4f);
    _timer->SetCompleteState(IsHidden());
}

Routine TimerBehaviour::WaitForCompleteRoutine() {
    _speedUp->RemoveTracking();
    _timer->CompleteClicked.Subscribe(*this, [this] { _isCompleteClicked = true; });
    _shouldHaveOverhead = true;
    _timer->SetCompleteState(IsHidden());
    _timer->SetWaitingCompleteClick(true, IsHidden());
    for (; !_isCompleteClicked; co_await NextFrame()) // a neighbour's card may open over the button
        if (!IsHidden()) _overheadContainer->DrawAboveOthers();
    // Needed here as well, because WaitForTimerRoutine returns before its own cancel if the timer
    // is already complete.
    CancelNotification();
    _timer->CompleteClicked.Unsubscribe(*this);
    _shouldHaveOverhead = false;
}

} // namespace Vantor
