#pragma once

#include "platform/base/Ref.h"
#include "platform/time/Routine.h"

#include <algorithm>
#include <functional>

namespace Vantor {

using namespace Platform; // once, for the whole game: no type of ours bears the name of a platform type

template <class T> class Uses {
public:
    T* operator->() const;
    T& operator*() const;
}; // a service as a member: its slot is read at every use, no line in a hook

class Holds {
public:
    Undo Take();
    bool Any() const;
}; // "the player stands still": several may ask for it at once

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
