#pragma once

#include "platform/base/Reset.h"
#include "platform/scene/Object.h"

#include <span>
#include <vector>

namespace Vantor::Platform {

// Keeps a list of the enabled components of one class, in the order of enabling, so that per-frame work need not search the scenes.
template <class T, class Base = Component> class Listed : public Base {
public:
    static std::span<T* const> Active() { return _active; }

    void OnEnabled() override { _active.push_back(static_cast<T*>(this)); }

    void OnDisabled() override { std::erase(_active, static_cast<T*>(this)); }

private:
    static inline Renewed<std::vector<T*>> _active;
};

} // namespace Vantor::Platform
