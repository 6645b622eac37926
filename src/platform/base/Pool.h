#pragma once

#include "platform/base/Ref.h"

#include <functional>
#include <vector>

namespace Vantor::Platform {

template <class T> class ObjectPool {
public:
    struct Calls {
        std::function<T*()> Create;
        std::function<void(T&)> Get, Release, Destroy;
    };

    explicit ObjectPool(Calls calls, int reserve = 10, int maxIdle = 10000, bool ignoresDoubleRelease = false);
    T& Get();
    void Release(T& item);
    int Idle() const;
};

template <class T> class Scratch {
public: // a borrowed list, empty at first, given back at the end of its scope
    Scratch();
    ~Scratch();
    std::vector<T>& operator*() const;
    std::vector<T>* operator->() const;
};

} // namespace Vantor::Platform
