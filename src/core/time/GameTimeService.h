#pragma once

#include "core/services/Services.h"
#include "platform/scene/Object.h"
#include "platform/time/Routine.h"
#include "platform/time/Tween.h"

#include <vector>

namespace Vantor {

enum class TimeScaleMode { Normal, Slow, DeathSlow, Fast };

// Sets the speed of game time: the mode's factor times the freeze factor, or 0 while a window pauses the game. No other class changes the
// clock's scale.
class GameTimeService final : public Owner, public IService {
public:
    explicit GameTimeService(Component& coroutineRunner) : _coroutineRunner(coroutineRunner) {}

    static float GetTimeScale(TimeScaleMode mode);
    void SetTimeScaleMode(TimeScaleMode mode);

    float CalculateTimeScale() const { return _pausedBy.empty() ? GetTimeScale(_timeScaleMode) * _freezeTimeScale : 0; }

    // The game stands still until every window that has paused it lets it go on. A slow motion runs on in real time meanwhile.
    void SetPausedBy(const Owner& window, bool isPaused);

    // The latest request wins: setting the factor, or easing it, ends an ease that is running or still waits for its delay.
    void SetTimeFrozenImmediately(bool isFrozen) { SetTimeFrozenImmediately(isFrozen ? 0.0f : 1.0f); }

    void SetTimeFrozenImmediately(float timeScale);

    float FreezeTimeScale() const { return _freezeTimeScale; }

    // These run in real time, so they also work while the game is frozen.
    Routine FreezeTimeScaleChangeRoutine(float target, float duration, Ease ease, float delay = 0);
    Routine FreezeRoutine(float targetTimeScale);
    Routine UnfreezeRoutine();
    Routine ImmediateTimedFreezeRoutine(float freezeDuration);

    // Every level starts at normal speed, whatever slow motion or open window the last one left behind.
    void ResetTimeScale();

private:
    void SetFreezeTimeScale(float timeScale);

    Ref<Component> _coroutineRunner;
    Tween _easing;
    TimeScaleMode _timeScaleMode = TimeScaleMode::Normal;
    float _freezeTimeScale = 1; // 0: frozen
    std::vector<const Owner*> _pausedBy;
};

} // namespace Vantor
