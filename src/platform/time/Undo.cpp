#include "platform/base/Log.h"
#include "platform/time/FrameMemory.h"
#include "platform/time/Scheduler.h"

#include <utility>

namespace Vantor::Platform {

// All that wait to act, in the order of their making: there are never many. Who holds one is told by its address.
static Undo* youngest = nullptr;

Undo::Undo(std::function<void()> action) : _action(std::move(action)), _older(youngest) {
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

Undo::~Undo() { Now(); }

void Undo::TakeOver(Undo& other) {
    if (!other._action) return;
    _action = std::exchange(other._action, {});
    _older = std::exchange(other._older, nullptr);
    _younger = std::exchange(other._younger, nullptr);
    if (_older) _older->_younger = this;
    (_younger ? _younger->_older : youngest) = this;
}

std::function<void()> Undo::Leave() {
    if (!_action) return {};
    if (_older) _older->_younger = _younger;
    (_younger ? _younger->_older : youngest) = _older;
    _older = _younger = nullptr;
    return std::exchange(_action, {});
}

void Undo::Now() {
    if (auto action = Leave()) Guarded("Undo", action);
}

void Scheduler::ActUndos(RoutineState* stopped) {
    auto isHeld = [&](const Undo& undo) {
        for (RoutineState* state = stopped; state; state = state->NextStopped) {
            if (!state->Coroutine) continue;
            auto* begin = static_cast<const std::byte*>(state->Coroutine.address());
            auto* place = reinterpret_cast<const std::byte*>(&undo);
            if (place >= begin && place < begin + FrameMemory::SizeOf(begin)) return true;
        }
        return false;
    };
    for (Undo* undo = youngest; undo;) {
        if (!isHeld(*undo)) {
            undo = undo->_older;
            continue;
        }
        auto action = undo->Leave();
        if (!_isUnloading) Guarded("Undo", action);
        undo = youngest; // what it did may have changed the list
    }
}

} // namespace Vantor::Platform
