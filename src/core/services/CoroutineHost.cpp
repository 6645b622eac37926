#include "core/services/CoroutineHost.h"

#include "core/services/Delay.h"

#include <algorithm>

namespace Vantor {

RoutineHandle CoroutineStorage::Start(Routine routine) {
    std::erase_if(_routines, [](RoutineHandle started) { return !started.IsRunning(); });
    RoutineHandle handle = routine.Handle();
    _routines.push_back(handle); // before the start, because its first step may call StopAll
    _host->StartRoutine(std::move(routine));
    return handle;
}

RoutineHandle CoroutineStorage::DelayedInvoke(const Owner& owner, float seconds, Function<void()> action) {
    return Start(InvokeAfter(owner, seconds, std::move(action)));
}

void CoroutineStorage::Stop(RoutineHandle routine) {
    if (std::erase(_routines, routine)) routine.Stop();
}

void CoroutineStorage::StopAll() {
    for (RoutineHandle routine : std::exchange(_routines, {})) routine.Stop(); // a routine's end may start another
}

} // namespace Vantor
