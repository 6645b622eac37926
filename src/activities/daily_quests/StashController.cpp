/*
 * Runs the stash through its cycle of filling, claiming and waiting, all of it kept in the saved
 * state. OnStashClick pays the reward and stamps the time, from which GetTimeLeft derives the
 * wait. Update ends the wait, opens the slots again and raises StashResetted. Skipping by video
 * moves the stamp back and leaves the reset itself to Update.
 */
#include "activities/daily_quests/StashController.h"

#include "core/persistence/ResourceService.h"
#include "core/time/SystemClock.h"
#include "online/ads/RewardedVideo.h"
#include "platform/base/Text.h"

namespace Vantor {

TimeSpan StashController::GetTimeLeft() const {
    TimeSpan now = Services::Get<IClock>().UtcNow().time_since_epoch();
    // Example: with a stamp of 1000 and a reset span of 100 seconds, 70 are left at 1030 and -1 at
    // 1101.
    return TimeSpan(double(_state.StashLastResettedTimestamp)) + _config.StashResetTimeSpan() - now;
}

std::string StashController::OfferId() const { return Format("{0}{1}", RewardedVideoPlacements::StashSkip, _state.StashTakenCount); }

void StashController::IncreaseStashProgressIfNeeded() {
    // Quests claimed during the wait or with a full stash don't count, so this method can't raise
    // the progress above the goal.
    if (!_state.StashTaken && !IsStashFull()) ++_state.StashProgress;
}

void StashController::GenerateFreshState() {
    _state.StashTaken = false;
    _state.StashTakenCount = _state.StashProgress = 0;
}

bool StashController::OnStashClick() {
    if (!IsStashFull() || _state.StashTaken) return false;
    _state.StashTaken = true;
    _state.StashLastResettedTimestamp = GetNowTimestamp(Services::Get<IClock>());
    // StashTakenCount rises in Update and not here, so the goal stays the same during the wait and
    // IsStashFull remains true.
    Services::Get<ResourceService>().Add(_config.StashRewardType, _config.GetStashResourceReward(_state.StashTakenCount));
    _interactionTracker.TrackIfNeeded(OfferId(), std::string(RewardedVideoPlacements::StashSkip), OfferId());
    return true;
}

void StashController::Update() {
    if (!_state.StashTaken || GetTimeLeft().count() >= 0) return;
    for (DailyQuestSlotState& slot : _state.Slots) slot.GivenQuestsAmount = 0;
    _state.StashTaken = false;
    ++_state.StashTakenCount;
    _state.StashProgress = 0;
    // Raised last, so that subscribers see the state of the new cycle.
    StashResetted.Raise();
}

void StashController::OnStashSkipClick() { StartRoutine(ShowRewardedAndSkip()); }

Routine StashController::ShowRewardedAndSkip() {
    constexpr TimeSpan Remainder(1.5); // the player sees the timer run out
    if (!Services::Get<IRewardedVideoService>().IsVideoAvailable()) co_return;
    if (!co_await WatchRewardedVideo(RewardedVideoPlacements::StashSkip, OfferId())) co_return;
    // Example: for a span of 100 seconds the stamp goes 98.5 seconds into the past, which leaves
    // about 1.5 in GetTimeLeft. The cast is needed to subtract the span in the clock's own unit.
    auto skipped = std::chrono::duration_cast<UtcTime::duration>(_config.StashResetTimeSpan() - Remainder);
    _state.StashLastResettedTimestamp = DateTimeOffsetToTimestamp(Services::Get<IClock>().UtcNow() - skipped);
}

} // namespace Vantor
