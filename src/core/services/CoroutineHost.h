#pragma once

#include "core/services/ServicesInitter.h"
#include "platform/time/Routine.h"

#include <functional>
#include <vector>

namespace Vantor {

// The component that plain services start their routines on. These routines end with the level.
class CoroutineHost : public SceneServiceOf<CoroutineHost> {
public:
    static void Describe(Describer<CoroutineHost>&) {}
};

// Keeps the routines that one owner has started, so that they can be stopped together. They also stop when the storage is destroyed.
class CoroutineStorage {
public:
    explicit CoroutineStorage(CoroutineHost& host) : _host(host) {}

    CoroutineStorage(CoroutineStorage&&) = default;

    ~CoroutineStorage() { StopAll(); }

    RoutineHandle Start(Routine routine);
    RoutineHandle DelayedInvoke(const Owner& owner, float seconds, Function<void()> action); // scaled time; not used in this city
    void Stop(RoutineHandle routine); // ignores a routine that this storage did not start
    void StopAll();

private:
    Ref<CoroutineHost> _host;
    std::vector<RoutineHandle> _routines;
};

} // namespace Vantor
