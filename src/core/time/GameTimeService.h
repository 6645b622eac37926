#pragma once

#include "core/services/Services.h"
#include "platform/scene/Object.h"
#include "platform/time/Routine.h"
#include "platform/time/Tween.h"

namespace Vantor {

enum class TimeScaleMode { Normal, Slow, DeathSlow, Fast };

// How fast game time runs: the mode's factor times the freeze factor. Nobody else changes the clock's scale.
class GameTimeService final : public Owner, public IService {
public:
    explicit GameTimeService(Component& coroutineRunner) : _coroutineRunner(coroutineRunner) {}

    static float GetTimeScale(TimeScaleMode mode);
    void SetTimeScaleMode(TimeScaleMode mode);

    float CalculateTimeScale() const { return GetTimeScale(_timeScaleMode) * _freezeTimeScale; }

    // Set directly, the factor also ends an easing that is under way: a window that freezes the world keeps it frozen.
    void SetTimeFrozenImmediately(bool isFrozen) { SetTimeFrozenImmediately(isFrozen ? 0.0f : 1.0f); }

    void SetTimeFrozenImmediately(float timeScale);

    float FreezeTimeScale() const { return _freezeTimeScale; }

    // In real time, so that a frozen world can thaw.
    Routine FreezeTimeScaleChangeRoutine(float target, float duration, Ease ease);
    Routine FreezeRoutine(float targetTimeScale);
    Routine UnfreezeRoutine();
    Routine ImmediateTimedFreezeRoutine(float freezeDuration);

    // Every level starts at normal speed, whatever the last one left behind.
    void ResetTimeScale();

private:
    void SetFreezeTimeScale(float timeScale);

    Ref<Component> _coroutineRunner;
    Tween _easing;
    TimeScaleMode _timeScaleMode = TimeScaleMode::Normal;
    float _freezeTimeScale = 1; // 0: frozen
};

} // namespace Vantor
