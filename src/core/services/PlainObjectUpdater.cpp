/*
 * Passes the frame's three hooks on to plain listeners, in the order in which they were added.
 * Each list has a flag of its own: a listener may change another list during a pass, but a change
 * to the list being called throws.
 */
#include "core/services/PlainObjectUpdater.h"

#include "core/utility/CollectionExtensions.h"
#include "platform/base/Log.h"
#include "platform/time/Clock.h"

#include <algorithm>

namespace Vantor {

template <class T> void PlainObjectUpdater::Listeners<T>::Add(T* listener) {
    // The vector could move its storage here while Call is still iterating over it.
    if (_isCalling) throw InvalidOperation("A listener was added during its own pass");
    _entries.push_back(listener);
}

template <class T> void PlainObjectUpdater::Listeners<T>::Remove(T* listener) {
    if (_isCalling) throw InvalidOperation("A listener was removed during its own pass");
    RemoveFirst(_entries, listener);
}

template <class T> template <class F> void PlainObjectUpdater::Listeners<T>::Call(F call) {
    // The destructor lowers the flag even if a listener throws. Otherwise every later Add or
    // Remove on this list would throw too.
    struct Calling {
        bool& Flag;

        explicit Calling(bool& flag) : Flag(flag) { Flag = true; }

        ~Calling() { Flag = false; }
    } calling(_isCalling);

    for (T* listener : _entries) {
        if (listener) call(*listener);
    }
}

void PlainObjectUpdater::OnFixedUpdate() {
    _fixedUpdateListeners.Call([](IFixedUpdateListener& listener) { listener.FixedUpdate(Clock::FixedStep()); });
}

void PlainObjectUpdater::OnUpdate() {
    _updateListeners.Call([](IUpdateListener& listener) { listener.Update(Clock::Delta()); });
}

void PlainObjectUpdater::OnLateUpdate() {
    _lateUpdateListeners.Call([](ILateUpdateListener& listener) { listener.LateUpdate(Clock::Delta()); });
}

} // namespace Vantor
