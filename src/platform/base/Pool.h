/*
 * Reuses objects by keeping weak references to the released ones in a stack. Get takes the last
 * one that still exists or creates a new one, and Release puts it back. Releasing an object and
 * taking it again each move it on to its next turn, so a Lease from an earlier use reads as null.
 */
#pragma once

#include "platform/base/Function.h"
#include "platform/base/Log.h"
#include "platform/base/Ref.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// A pool that hands out the object released last. The pool does not own its objects; their scene usually does.
template <class T> class ObjectPool {
public:
    struct Calls {
        Function<T*()> Create;
        Function<void(T&)> Get, Release, Destroy; // optional callbacks
    };

    explicit ObjectPool(Calls calls, int reserve = 10, int maxIdle = 10000, bool ignoresDoubleRelease = false)
        : _calls(std::move(calls)), _maxIdle(maxIdle), _ignoresDoubleRelease(ignoresDoubleRelease) {
        _idle.reserve(reserve);
    }

    T& Get() {
        T* item = TakeIdle();
        // Create must be set and must not return null, because the result is used unchecked.
        if (!item) item = _calls.Create();
        if (_calls.Get) _calls.Get(*item);
        return *item;
    }

    void Release(T& item) {
        Ref<T> released(item);
        if (!released) return; // already destroyed
        if (Slots::IsIdle(released.Identity())) {
            if (_ignoresDoubleRelease) return;
            throw InvalidOperation("Released to its pool twice");
        }
        Slots::NextTurn(released.Identity());
        if (_calls.Release) _calls.Release(item);
        // Destroyed objects count towards the limit until they are removed here: with a limit of
        // 10 and 10 entries, 2 of them gone, 8 stay and the item fits.
        if (static_cast<int>(_idle.size()) >= _maxIdle) std::erase_if(_idle, [](const Ref<T>& idle) { return !idle; });
        if (static_cast<int>(_idle.size()) < _maxIdle)
            _idle.push_back(released);
        else if (_calls.Destroy)
            _calls.Destroy(item);
    }

    // Leaves out destroyed objects that are still in the list.
    int Idle() const { return static_cast<int>(std::ranges::count_if(_idle, &Ref<T>::operator bool)); }

private:
    T* TakeIdle() {
        while (!_idle.empty()) {
            Ref<T> last = _idle.back();
            _idle.pop_back();
            if (!last) continue; // destroyed with its scene
            Slots::NextTurn(last.Identity());
            return last.Get();
        }
        return nullptr;
    }

    Calls _calls;
    std::vector<Ref<T>> _idle;
    int _maxIdle;
    bool _ignoresDoubleRelease;
};

} // namespace Vantor::Platform
