#include "platform/base/Log.h"
#include "platform/time/Scheduler.h"

#include <cstddef>
#include <malloc.h>
#include <span>
#include <typeinfo>
#include <utility>

namespace Vantor::Platform {

// The list of all armed Undos, in order of creation; it is always short. An Undo's holder is found by its address.
static Undo* youngest = nullptr;

Undo::Undo(Function<void()> action) : _action(std::move(action)), _older(youngest) {
    if (youngest) youngest->_younger = this;
    youngest = this;
}

Undo::Undo(Undo&& other) noexcept { TakeOver(other); }

Undo& Undo::operator=(Undo&& other) noexcept {
    if (this == &other) return *this;
    Now();
    TakeOver(other);
    return *this;
}

Undo::~Undo() {
    if (scheduler.IsFreeingLevel())
        Leave();
    else
        Now();
}

void Undo::TakeOver(Undo& other) {
    if (!other._action) return;
    _action = std::exchange(other._action, {});
    _older = std::exchange(other._older, nullptr);
    _younger = std::exchange(other._younger, nullptr);
    if (_older) _older->_younger = this;
    (_younger ? _younger->_older : youngest) = this;
}

Function<void()> Undo::Leave() {
    if (!_action) return {};
    if (_older) _older->_younger = _younger;
    (_younger ? _younger->_older : youngest) = _older;
    _older = _younger = nullptr;
    return std::exchange(_action, {});
}

void Undo::Now() {
    if (auto action = Leave()) Guarded("Undo", action);
}

// The memory of an owner's members. Empty once its destructor runs, because its Undo members have acted by then.
static std::span<const std::byte> MemoryOf(const Owner* owner) {
    if (!owner || typeid(*owner) == typeid(Owner)) return {};
    const void* begin = dynamic_cast<const void*>(owner); // an owner that ends before its destructor was allocated by new
    return {static_cast<const std::byte*>(begin), malloc_usable_size(const_cast<void*>(begin))};
}

static std::span<const std::byte> MemoryOf(const RoutineState& state) {
    if (!state.Coroutine) return {};
    const void* begin = state.Coroutine.address();
    return {static_cast<const std::byte*>(begin), malloc_usable_size(const_cast<void*>(begin))};
}

static bool Holds(std::span<const std::byte> memory, const Undo& undo) {
    auto* place = reinterpret_cast<const std::byte*>(&undo);
    return place >= memory.data() && place < memory.data() + memory.size();
}

// Runs the Undos that the stopped routines and the ended owner hold, the newest first.
void Scheduler::ActUndos(const RoutineState* stopped, const Owner* ended) {
    if (!youngest) return;
    auto members = MemoryOf(ended);
    auto isMeant = [&](const Undo& undo) {
        if (Holds(members, undo)) return true;
        for (const RoutineState* state = stopped; state; state = state->NextStopped) {
            if (Holds(MemoryOf(*state), undo)) return true;
        }
        return false;
    };
    for (Undo* undo = youngest; undo;) {
        if (!isMeant(*undo)) {
            undo = undo->_older;
            continue;
        }
        auto action = undo->Leave();
        if (!_isUnloading) Guarded("Undo", action);
        undo = youngest; // the action may have changed the list
    }
}

} // namespace Vantor::Platform
