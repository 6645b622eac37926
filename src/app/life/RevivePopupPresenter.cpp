/*
 * Shows the popup, runs an offer of ten seconds, and hides the popup again before it returns the
 * answer. The answer is true once WatchRewardedVideo has succeeded, and false when the countdown
 * reaches zero or the close button is clicked. The button handlers only set flags, which the loop
 * reads between frames.
 */
#include "app/life/RevivePopupPresenter.h"

#include "online/ads/RewardedVideo.h"
#include "online/analytics/AnalyticsService.h"
#include "platform/time/Clock.h"

namespace Vantor {

static constexpr float TimeToChoose = 10; // seconds of real time

RoutineOf<bool> RevivePopupPresenter::RunRoutine(bool isKilledByBandit) {
    if (!isKilledByBandit) co_return false;
    _popup->SetTimerState(TimeToChoose, 1);
    co_await _popup->SetVisibleRoutine(true);
    bool isAccepted = co_await OfferRoutine();
    co_await _popup->SetVisibleRoutine(false);
    co_return isAccepted;
}

// The countdown pauses during a video, and resumes if the video fails.
RoutineOf<bool> RevivePopupPresenter::OfferRoutine() {
    const std::string placement(RewardedVideoPlacements::PlayerRevive);
    Services::Get<AnalyticsService>().SendRewardedAdInteraction(placement, placement);

    struct Choice : Owner {
        bool IsReviveWanted = false, IsClosed = false;
    };

    auto choice = Make<Choice>();
    _popup->ReviveButtonClick.Subscribe(*choice, [](Choice& choice) { choice.IsReviveWanted = true; });
    _popup->CloseButtonClick.Subscribe(*choice, [](Choice& choice) { choice.IsClosed = true; });
    for (float left = TimeToChoose; left > 0 && !choice->IsClosed; _popup->SetTimerState(left, left / TimeToChoose)) {
        // The flag is cleared as it is read, so after a failed video it takes a new click to start
        // another.
        if (std::exchange(choice->IsReviveWanted, false)) {
            if (co_await WatchRewardedVideo(placement, "revive")) co_return true;
        }
        co_await NextFrame();
        left = std::max(0.0f, left - Clock::RealDelta());
    }
    co_return false;
}

} // namespace Vantor
