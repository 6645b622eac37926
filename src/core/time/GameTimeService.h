#pragma once

#include "core/Core.h"
#include "core/services/Services.h"
#include "platform/scene/Object.h"
#include "platform/time/Routine.h"
#include "platform/tweens/Tween.h"

#include <optional>
#include <vector>

namespace Vantor {

enum class TimeScaleMode { Normal, Slow, DeathSlow, Fast };

// Sets the speed of game time: the mode's factor times the freeze factor, or 0 while a window pauses the game. No other class changes the
// clock's scale. Each user has a freeze factor of its own, and the lowest one counts.
class GameTimeService final : public Owner, public IService {
public:
    explicit GameTimeService(Component& coroutineRunner) : _coroutineRunner(coroutineRunner) { ResetTimeScale(); }

    static float GetTimeScale(TimeScaleMode mode);
    void SetTimeScaleMode(TimeScaleMode mode);

    float CalculateTimeScale() const { return _pauses->Any() ? 0 : GetTimeScale(_timeScaleMode) * FreezeTimeScale(); }

    // The game stands still until every window that has paused it lets it go on. A slow motion runs on in real time meanwhile.
    Undo Pause() { return _pauses->Take(); }

    // A user's latest request wins: setting the factor, or easing it, ends its ease that is running or still waits for its delay.
    void SetTimeFrozenImmediately(const Owner& user, bool isFrozen) { SetTimeFrozenImmediately(user, isFrozen ? 0.0f : 1.0f); }

    void SetTimeFrozenImmediately(const Owner& user, float timeScale);

    float FreezeTimeScale() const;

    // These run in real time, so they also work while the game is frozen.
    Routine FreezeTimeScaleChangeRoutine(Ref<const Owner> user, float target, float duration, Ease ease, float delay = 0);
    Routine FreezeRoutine(const Owner& user, float targetTimeScale);
    Routine UnfreezeRoutine(const Owner& user);
    Routine ImmediateTimedFreezeRoutine(Ref<const Owner> user, float freezeDuration); // not used in this city

    // Every level starts at normal speed, whatever slow motion or open window the last one left behind.
    void ResetTimeScale();

private:
    struct SlowMotion final : Owner {
        Ref<const Owner> User;
        float TimeScale = 1; // 0: frozen
        Tween Easing{};
    };

    SlowMotion& SlowMotionOf(const Owner& user);
    void SetFreezeTimeScale(SlowMotion& slowMotion, float timeScale);

    Ref<Component> _coroutineRunner;
    TimeScaleMode _timeScaleMode = TimeScaleMode::Normal;
    std::vector<Own<SlowMotion>> _slowMotions;
    std::optional<Holds> _pauses; // of this level
};

} // namespace Vantor
