#pragma once

#include "core/services/ServicesInitter.h"
#include "platform/time/Routine.h"

#include <functional>
#include <vector>

namespace Vantor {

// Where plain services run their routines: they end with the level.
class CoroutineHost : public SceneServiceOf<CoroutineHost> {
public:
    static void Describe(Describer<CoroutineHost>&) {}
};

// The routines that one owner started, so that he can stop them all at once.
class CoroutineStorage {
public:
    explicit CoroutineStorage(CoroutineHost& host) : _host(host) {}

    RoutineHandle Start(Routine routine);
    RoutineHandle DelayedInvoke(float seconds, std::function<void()> action); // scaled time
    void Stop(RoutineHandle routine); // one that was started elsewhere is left alone
    void StopAll();

private:
    Ref<CoroutineHost> _host;
    std::vector<RoutineHandle> _routines;
};

} // namespace Vantor
