#pragma once

#include "core/services/Services.h"
#include "platform/scene/Object.h"

#include <functional>

namespace Vantor {

// Runs an action later: after scaled seconds, after frames, or when a condition holds. The action is dropped if its owner is destroyed
// or the level ends first.
class Delay final : public Owner, public IService {
public:
    explicit Delay(Component& routineHost) : _routineHost(routineHost) {}

    RoutineHandle AfterFrame(const Owner& owner, Function<void()> action) { return AfterFrames(owner, 1, std::move(action)); }

    RoutineHandle AfterFrames(const Owner& owner, int frames, Function<void()> action); // 0 or less: at once, inside the call
    RoutineHandle AfterTime(const Owner& owner, float seconds, Function<void()> action);
    RoutineHandle WaitUntil(const Owner& owner, Function<bool()> condition, Function<void()> action);

    void StopCoroutine(RoutineHandle delay) { delay.Stop(); } // not used in this city

private:
    Ref<Component> _routineHost;
};

// Waits for scaled seconds, and then runs the action unless its owner is destroyed.
Routine InvokeAfter(Ref<const Owner> owner, float seconds, Function<void()> action);

} // namespace Vantor
