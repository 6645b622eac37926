#include "platform/base/Ref.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstdlib>
#include <new>
#include <string>
#include <vector>

namespace Vantor::Platform {

namespace {

constexpr uint32_t MostResting = 4096; // beyond this many free slots, the oldest one is reused

struct Ended {
    void* Thing;
    void (*Free)(void*);
};

uint32_t usedSlots = 1, madeSlots = 1; // slot 0 stands for empty references
uint32_t restingSlots = 0, firstResting = 0, lastResting = 0;

struct Cutters {
    void (*WhenGone)(const Owner&);
    void (*WhenOff)(const Owner&);
};

constinit std::array<Cutters, 3> cutters{}; // by the bit of their bond

// Never freed, because owners may be created before this file's statics and destroyed after them.
std::vector<Ended>& Waiting() {
    static auto& things = *new std::vector<Ended>;
    return things;
}

} // namespace

uint64_t Slots::Take() {
    ++_spawns;
    uint32_t number;
    if (restingSlots > MostResting) {
        number = firstResting;
        firstResting = _slots[number].Turn;
        --restingSlots;
        _slots[number].Turn = 0;
    } else {
        number = usedSlots++;
        if (number >= madeSlots) {
            // Enough for a whole city: moving that many costs a frame. Unused memory costs nothing, because its pages come on first use.
            uint32_t made = std::max(number * 2, uint32_t{1} << 20);
            auto* more = static_cast<Slot*>(std::calloc(made, sizeof(Slot)));
            if (!more) throw std::bad_alloc();
            std::copy_n(_slots, number, more);
            if (madeSlots > 1) std::free(_slots);
            _slots = more;
            madeSlots = made;
        }
        _slots[number].Generation = 1;
    }
    _slots[number].Bonds = HasUndos; // any owner may have an Undo as a member
    return uint64_t{_slots[number].Generation} << 32 | number;
}

void Slots::Release(uint64_t identity) {
    auto number = static_cast<uint32_t>(identity);
    Slot& slot = _slots[number];
    ++slot.Generation;
    slot.Bonds = 0;
    if (slot.Generation == 0) return; // its generations are used up, so it is never reused
    (restingSlots++ ? _slots[lastResting].Turn : firstResting) = number;
    lastResting = number;
}

void Slots::SetCutters(Bond bond, void (*whenGone)(const Owner&), void (*whenOff)(const Owner&)) {
    cutters[std::countr_zero(static_cast<unsigned>(bond))] = {whenGone, whenOff};
}

void Slots::SwitchOff(const Owner& owner) {
    for (size_t i = 0; i < cutters.size(); ++i) {
        if (cutters[i].WhenOff && IsMarked(owner.Identity(), static_cast<Bond>(1 << i))) cutters[i].WhenOff(owner);
    }
}

void Slots::End(const Owner& owner) {
    if (owner.IsGone()) return;
    uint8_t bonds = _slots[static_cast<uint32_t>(owner.Identity())].Bonds;
    Release(owner.Identity());
    for (size_t i = 0; i < cutters.size(); ++i) {
        if (bonds >> i & 1 && cutters[i].WhenGone) cutters[i].WhenGone(owner);
    }
}

void Slots::FreeLater(void* thing, void (*free)(void*)) { Waiting().push_back({thing, free}); }

void Slots::FreeEnded() {
    // Destructors may queue more memory, which this loop frees too.
    for (size_t i = 0; i < Waiting().size(); ++i) {
        Ended next = Waiting()[i];
        next.Free(next.Thing);
    }
    Waiting().clear();
}

Owner::Owner() : _identity(Slots::Take()) {}

Owner::~Owner() { Slots::End(*this); }

void EndLater::EndOwner(Owner* owner) {
    if (!owner) return;
    Slots::End(*owner);
    Slots::FreeLater(owner, [](void* thing) { delete static_cast<Owner*>(thing); });
}

void ThrowGone(const char* type) { throw InvalidOperation(TypeNameIn(type) + ": the thing is gone, or was never there"); }

} // namespace Vantor::Platform
