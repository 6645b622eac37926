#pragma once

#include "platform/base/Ref.h"
#include "platform/time/Routine.h"

#include <algorithm>
#include <functional>
#include <memory>

namespace Vantor {

using namespace Platform; // for the whole game: no game type may share a name with a platform type

// A flag that several features set at the same time, such as "the player stands still". It is set while at least one Undo from Take is
// alive.
class Holds {
public:
    Holds() = default;

    explicit Holds(Function<void(bool isSet)> changed) { _state->Changed = std::move(changed); } // called with each change of the flag

    Holds(const Holds&) = delete;

    ~Holds() { _state->Changed = {}; }

    Undo Take();

    Undo TakeIf(bool isWanted) { return isWanted ? Take() : Undo(); }

    bool Any() const { return _state->Count > 0; }

private:
    struct State {
        int Count = 0;
        Function<void(bool)> Changed;
    };

    std::shared_ptr<State> _state = std::make_shared<State>(); // shared, because an Undo may outlive this object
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
