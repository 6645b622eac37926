/*
 * Gives numbers to things that end once, links the routines that wait for them and remembers
 * recent errors. A number joins a slot's index with a count of the slot's uses; End raises the
 * count, so old copies of the number no longer match and count as over.
 */
#include "platform/time/Endings.h"

#include "platform/base/Reset.h"
#include "platform/time/Scheduler.h"

#include <array>
#include <utility>
#include <vector>

namespace Vantor::Platform {

namespace {

// Slot 5 first gives 5 + 2^24 = 16777221 and, after that ending, 5 + 2 * 2^24 = 33554437.
constexpr int IndexBits = 24; // a number's low bits are its slot; the rest counts the slot's uses
constexpr uint64_t IndexMask = (1u << IndexBits) - 1;

struct Slot {
    uint64_t Number; // its current number, or its next if it is free
    void* Thing = nullptr;
    RoutineState* Waiting = nullptr;
};

struct Failure {
    uint64_t Number = 0;
    std::exception_ptr Error;
};

// These are never deleted, so they still work while other static objects are destroyed at exit.
std::vector<Slot>& slots = *new std::vector<Slot>{{0}}; // slot 0 is never used
std::vector<uint32_t>& freeSlots = *new std::vector<uint32_t>;
std::array<Failure, 256>& failures = *new std::array<Failure, 256>;
size_t failureCount = 0;

Slot& SlotOf(uint64_t number) { return slots[number & IndexMask]; }

} // namespace

uint64_t Endings::Begin(void* thing) {
    if (freeSlots.empty()) {
        freeSlots.push_back(static_cast<uint32_t>(slots.size()));
        slots.push_back({slots.size() | uint64_t{1} << IndexBits});
    }
    Slot& slot = slots[freeSlots.back()];
    freeSlots.pop_back();
    slot.Thing = thing;
    return slot.Number;
}

bool Endings::IsOver(uint64_t number) { return !number || SlotOf(number).Number != number; }

void* Endings::FindThing(uint64_t number) { return IsOver(number) ? nullptr : SlotOf(number).Thing; }

// The number must not be over, which isn't checked here. The reference holds only until Begin adds
// a slot, as that may move them all.
RoutineState*& Endings::WaitingFor(uint64_t number) { return SlotOf(number).Waiting; }

void Endings::End(uint64_t number, std::exception_ptr error) {
    if (IsOver(number)) return;
    // The error is stored before the waiters wake, so that they find it. The 257th failure
    // overwrites the first.
    if (error) failures[failureCount++ % failures.size()] = {number, std::move(error)};
    // This must come before the number changes, since WakeWaiting ignores a number that is over.
    WakeWaiting(number);

    Slot& slot = SlotOf(number);
    slot.Number += uint64_t{1} << IndexBits;
    slot.Thing = nullptr;
    freeSlots.push_back(static_cast<uint32_t>(number & IndexMask));
}

void Endings::WakeWaiting(uint64_t number) {
    if (IsOver(number)) return;
    RoutineState* waiting = std::exchange(SlotOf(number).Waiting, nullptr);
    while (waiting) {
        // Each routine is unlinked before it wakes, so it is free to join another list.
        RoutineState* next = std::exchange(waiting->NextWaiting, nullptr);
        waiting->PreviousWaiting = nullptr;
        scheduler.Wake(*waiting);
        waiting = next;
    }
}

std::exception_ptr Endings::ErrorOf(uint64_t number) {
    if (!failureCount || !number) return {};
    for (const Failure& failure : failures) {
        if (failure.Number == number) return failure.Error;
    }
    return {};
}

} // namespace Vantor::Platform
