#pragma once

#include "platform/base/Ref.h"
#include "platform/time/Routine.h"

#include <algorithm>
#include <functional>
#include <memory>

namespace Vantor {

using namespace Platform; // once, for the whole game: no type of ours bears the name of a platform type

// "The player stands still": several may ask for it at once, and it holds until the last has given it back.
class Holds {
public:
    Undo Take();

    bool Any() const { return *_count > 0; }

private:
    std::shared_ptr<int> _count = std::make_shared<int>(0); // shared: what was taken may outlive this
};

// Calls with a progress that ends in 1, once a frame from the next one on.
Routine EachFrame(float seconds, std::function<void(float progress)> call);
RoutineOf<bool> UntilWithin(float seconds, std::function<bool()> condition); // false: time ran out

template <class List, class V, class M = std::identity>
auto* FindBy(List& list, const V& value, M member = {}) { // the first match, or none
    auto found = std::ranges::find(list, value, member);
    return found == std::ranges::end(list) ? nullptr : &*found;
}

template <class List, class V, class M = std::identity> bool Contains(const List& list, const V& value, M member = {}) {
    return FindBy(list, value, member);
}

} // namespace Vantor
