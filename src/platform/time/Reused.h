#pragma once

#include <deque>
#include <vector>

namespace Vantor::Platform {

// A free list of objects that are reused instead of freed.
template <class T> class Reused {
public:
    // Starts with enough objects for a busy street, so that it rarely grows during play.
    Reused() : _all(1024) {
        _idle.reserve(_all.size());
        for (auto item = _all.rbegin(); item != _all.rend(); ++item) _idle.push_back(&*item);
    }

    T& Take() {
        if (_idle.empty()) return _all.emplace_back();
        T& taken = *_idle.back();
        _idle.pop_back();
        return taken;
    }

    void GiveBack(T& item) {
        item = T();
        _idle.push_back(&item);
    }

    template <class F> void ForEach(F call) {
        for (T& item : _all) call(item);
    }

private:
    std::deque<T> _all;
    std::vector<T*> _idle;
};

} // namespace Vantor::Platform
