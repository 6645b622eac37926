/*
 * Recalculates the clock's scale whenever the mode, a user's freeze factor or the set of pauses
 * changes. Each user has one SlowMotion, which SlowMotionOf finds or adds; it holds the current
 * factor and the tween that eases it.
 */
#include "core/time/GameTimeService.h"

#include "platform/base/Log.h"

#include <algorithm>

namespace Vantor {

namespace {

constexpr float FreezeDuration = 0.3f; // seconds

} // namespace

float GameTimeService::GetTimeScale(TimeScaleMode mode) {
    switch (mode) {
    case TimeScaleMode::Normal: return 1;
    case TimeScaleMode::Slow: return 0.2f;
    case TimeScaleMode::DeathSlow: return 0.33f;
    case TimeScaleMode::Fast: return 3;
    }
    throw OutOfRange("mode");
}

void GameTimeService::SetTimeScaleMode(TimeScaleMode mode) {
    GetTimeScale(mode); // throws for an unknown mode, before anything changes
    _timeScaleMode = mode;
    Clock::SetScale(CalculateTimeScale());
}

// Starts at 1, so the game runs at the mode's speed without users, and a factor above 1 has no
// effect. Users at 0.5 and 0.3 give 0.3, and in Slow mode the clock then runs at 0.2 * 0.3 = 0.06.
// Entries whose user is gone do not count.
float GameTimeService::FreezeTimeScale() const {
    float lowest = 1;
    for (const auto& slowMotion : _slowMotions)
        if (slowMotion->User) lowest = std::min(lowest, slowMotion->TimeScale);
    return lowest;
}

GameTimeService::SlowMotion& GameTimeService::SlowMotionOf(const Owner& user) {
    std::erase_if(_slowMotions, [](const auto& slowMotion) { return !slowMotion->User; });
    for (const auto& slowMotion : _slowMotions)
        if (slowMotion->User.Get() == &user) return *slowMotion;
    // Each entry is an object of its own, so the reference that the easing's lambdas keep stays
    // valid when the vector grows.
    auto& added = _slowMotions.emplace_back(Make<SlowMotion>());
    added->User = user;
    return *added;
}

void GameTimeService::SetTimeFrozenImmediately(const Owner& user, float timeScale) {
    SlowMotion& slowMotion = SlowMotionOf(user);
    // Otherwise a running ease would overwrite the new factor at its next step.
    slowMotion.Easing.Kill();
    SetFreezeTimeScale(slowMotion, timeScale);
}

void GameTimeService::SetFreezeTimeScale(SlowMotion& slowMotion, float timeScale) {
    slowMotion.TimeScale = timeScale;
    Clock::SetScale(CalculateTimeScale());
}

Routine GameTimeService::FreezeTimeScaleChangeRoutine(Ref<const Owner> user, float target, float duration, Ease ease, float delay) {
    SlowMotion& slowMotion = SlowMotionOf(*user);
    slowMotion.Easing.Kill();
    slowMotion.Easing = To<float>(
        slowMotion, [&slowMotion] { return slowMotion.TimeScale; },
        [this, &slowMotion](float timeScale) { SetFreezeTimeScale(slowMotion, timeScale); }, target, duration)
                            .With(ease)
                            .Delayed(delay)
                            .On(TimeKind::Real)
                            .BoundTo(*_coroutineRunner);
    co_await slowMotion.Easing;
}

Routine GameTimeService::FreezeRoutine(const Owner& user, float targetTimeScale) {
    // This is not a coroutine itself: the reference becomes a Ref during the call, and the routine
    // keeps that.
    return FreezeTimeScaleChangeRoutine(user, targetTimeScale, FreezeDuration, Ease::InQuad);
}

Routine GameTimeService::UnfreezeRoutine(const Owner& user) { return FreezeRoutine(user, 1); }

Routine GameTimeService::ImmediateTimedFreezeRoutine(Ref<const Owner> user, float freezeDuration) {
    // Picks the overload for bool, so true means a factor of 0, not 1.
    SetTimeFrozenImmediately(*user, true);
    double end = Clock::RealTime() + freezeDuration;
    while (Clock::RealTime() < end) co_await NextFrame();
    SetTimeFrozenImmediately(*user, false);
}

void GameTimeService::ResetTimeScale() {
    // Replaces the old holds, so windows still open from the last level no longer count. This must
    // come before SetTimeScaleMode, which reads the holds and the slow motions to calculate the
    // scale; with both empty it is 1 * 1 = 1.
    _pauses.emplace([this](bool) { Clock::SetScale(CalculateTimeScale()); });
    _slowMotions.clear();
    SetTimeScaleMode(TimeScaleMode::Normal);
}

} // namespace Vantor
