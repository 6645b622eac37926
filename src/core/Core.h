#pragma once

#include "platform/base/Ref.h"
#include "platform/time/Routine.h"

#include <algorithm>
#include <functional>
#include <memory>

namespace Vantor {

using namespace Platform; // for the whole game: no game type may share a name with a platform type

// A shared flag, such as "the player stands still". It is set while at least one Undo from Take is alive.
class Holds {
public:
    Undo Take();

    bool Any() const { return *_count > 0; }

private:
    std::shared_ptr<int> _count = std::make_shared<int>(0); // shared, because an Undo may outlive this object
};

// Calls back once a frame, from the next frame on, with a progress that ends at exactly 1.
Routine EachFrame(float seconds, Function<void(float progress)> call);
RoutineOf<bool> UntilWithin(float seconds, Function<bool()> condition); // returns false on timeout

template <class List, class V, class M = std::identity>
auto* FindBy(List& list, const V& value, M member = {}) { // the first match, or null
    auto found = std::ranges::find_if(list, [&](const auto& item) { return item == value; }, member);
    return found == std::ranges::end(list) ? nullptr : &*found;
}

template <class List, class V, class M = std::identity> bool Contains(const List& list, const V& value, M member = {}) {
    return FindBy(list, value, member);
}

} // namespace Vantor
