#pragma once

#include <cstdint>

namespace Vantor::Platform {

class Owner;

// What still lives. Every owner has a slot; its identity is the slot's number and generation, so a reference needs one read to know.
// Only the platform's own parts come here.
class Slots {
public:
    static bool IsAlive(uint64_t identity) { return _slots[static_cast<uint32_t>(identity)].Generation == identity >> 32; }

    static uint64_t Take();
    static void Release(uint64_t identity); // dead from here on; the slot comes back late, with a new generation

    // Pools count on when they hand a thing out and when they take it back: an odd turn is one of rest.
    static uint32_t Turn(uint64_t identity) { return _slots[static_cast<uint32_t>(identity)].Turn; }

    static void NextTurn(uint64_t identity) { ++_slots[static_cast<uint32_t>(identity)].Turn; }

    static bool IsIdle(uint64_t identity) { return Turn(identity) % 2 != 0; }

    // Parts of the platform that keep something for an owner (routines, tweens) mark him, and are called when he ends.
    enum Bond : uint8_t { HasRoutines = 1, HasTweens = 2, HasUndos = 4, HasTasks = 8, HasPlace = 16 };

    static void Mark(uint64_t identity, Bond bond) { _slots[static_cast<uint32_t>(identity)].Bonds |= bond; }

    static bool IsMarked(uint64_t identity, Bond bond) { return _slots[static_cast<uint32_t>(identity)].Bonds & bond; }

    static void SetCutter(Bond bond, void (*cut)(const Owner& owner));

    // The end of an owner, whatever holds him: references read none, then everything that was kept for him is cut. Twice does nothing.
    static void End(const Owner& owner);

    // Memory that somebody may still be standing in: freed by FreeEnded, at the very end of the frame.
    static void FreeLater(void* thing, void (*free)(void* thing));
    static void FreeEnded();

private:
    struct Slot {
        uint32_t Generation, Turn; // while the slot rests: the next one that does
        uint8_t Bonds;
    };

    static constinit inline Slot _nobody{1, 0, 0}; // what an empty reference reads: its own generation is 0
    static constinit inline Slot* _slots = &_nobody;
};

} // namespace Vantor::Platform
