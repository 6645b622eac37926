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
        if (static_cast<int>(_idle.size()) >= _maxIdle) std::erase_if(_idle, [](const Ref<T>& idle) { return !idle; });
        if (static_cast<int>(_idle.size()) < _maxIdle)
            _idle.push_back(released);
        else if (_calls.Destroy)
            _calls.Destroy(item);
    }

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
    PooledVector<Ref<T>> _idle;
    int _maxIdle;
    bool _ignoresDoubleRelease;
};

// A temporary list from a pool: empty at first, returned at the end of its scope. It stops allocating once it has grown. The first lists
// are made when the program starts.
template <class T> class Scratch {
public:
    Scratch() {
        static_cast<void>(&_stock);
        if (Idle().empty()) Idle().push_back(MakeList());
        _list = std::move(Idle().back());
        Idle().pop_back();
    }

    Scratch(const Scratch&) = delete;
    Scratch& operator=(const Scratch&) = delete;

    ~Scratch() {
        _list->clear();
        Idle().push_back(std::move(_list));
    }

    std::vector<T>& operator*() const { return *_list; }

    std::vector<T>* operator->() const { return _list.get(); }

private:
    using Lists = std::vector<std::unique_ptr<std::vector<T>>>;

    static std::unique_ptr<std::vector<T>> MakeList() {
        auto list = std::make_unique<std::vector<T>>();
        list->reserve(64);
        return list;
    }

    static Lists& Idle() {
        static Lists& lists = [] -> Lists& {
            auto& made = *new Lists; // never freed, so it outlives every user
            made.reserve(8);
            for (int i = 0; i < 3; ++i) made.push_back(MakeList());
            return made;
        }();
        return lists;
    }

    static inline const Lists& _stock = Idle();

    std::unique_ptr<std::vector<T>> _list;
};

} // namespace Vantor::Platform
