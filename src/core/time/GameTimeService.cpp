#include "core/time/GameTimeService.h"

#include "platform/base/Log.h"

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

void GameTimeService::SetPausedBy(const Owner& window, bool isPaused) {
    std::erase(_pausedBy, &window);
    if (isPaused) _pausedBy.push_back(&window);
    Clock::SetScale(CalculateTimeScale());
}

void GameTimeService::SetTimeFrozenImmediately(float timeScale) {
    _easing.Kill();
    SetFreezeTimeScale(timeScale);
}

void GameTimeService::SetFreezeTimeScale(float timeScale) {
    _freezeTimeScale = timeScale;
    Clock::SetScale(CalculateTimeScale());
}

Routine GameTimeService::FreezeTimeScaleChangeRoutine(float target, float duration, Ease ease, float delay) {
    _easing.Kill();
    _easing = To<float>(
        *this, [this] { return _freezeTimeScale; }, [this](float timeScale) { SetFreezeTimeScale(timeScale); }, target, duration)
                  .With(ease)
                  .Delayed(delay)
                  .On(TimeKind::Real)
                  .BoundTo(*_coroutineRunner);
    co_await _easing;
}

Routine GameTimeService::FreezeRoutine(float targetTimeScale) {
    return FreezeTimeScaleChangeRoutine(targetTimeScale, FreezeDuration, Ease::InQuad);
}

Routine GameTimeService::UnfreezeRoutine() { return FreezeRoutine(1); }

Routine GameTimeService::ImmediateTimedFreezeRoutine(float freezeDuration) {
    SetTimeFrozenImmediately(true);
    double end = Clock::RealTime() + freezeDuration;
    while (Clock::RealTime() < end) co_await NextFrame();
    SetTimeFrozenImmediately(false);
}

void GameTimeService::ResetTimeScale() {
    _pausedBy.clear();
    SetTimeFrozenImmediately(false);
    SetTimeScaleMode(TimeScaleMode::Normal);
}

} // namespace Vantor
