#pragma once

#include "core/services/Services.h"
#include "platform/scene/Object.h"
#include "platform/time/Routine.h"

#include <functional>

namespace Vantor {

// Runs an action later: after scaled seconds, after frames, or when something holds. What is pending ends with the level.
class Delay final : public Owner, public IService {
public:
    explicit Delay(Component& routineHost) : _routineHost(routineHost) {}

    RoutineHandle AfterFrame(std::function<void()> action) { return AfterFrames(1, std::move(action)); }

    RoutineHandle AfterFrames(int frames, std::function<void()> action); // 0 or less: at once, inside the call
    RoutineHandle AfterTime(float seconds, std::function<void()> action);
    RoutineHandle AfterTime(float seconds, std::function<void()> action, const Component& user); // only while he lives
    RoutineHandle WaitUntil(std::function<bool()> condition, std::function<void()> action);

    void StopCoroutine(RoutineHandle delay) { delay.Stop(); }

private:
    Ref<Component> _routineHost;
};

} // namespace Vantor
