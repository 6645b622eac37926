#pragma once

#include <cstdint>

namespace Vantor::Platform {

class Owner;

// Tracks which owners are alive. An owner's identity is its slot's number and generation, so a Ref checks it with one read.
// Internal to the platform.
class Slots {
public:
    static bool IsAlive(uint64_t identity) { return _slots[static_cast<uint32_t>(identity)].Generation == identity >> 32; }

    static uint64_t Take();
    static void Release(uint64_t identity); // marks it dead; the slot is reused later with a new generation

    // Pools raise an object's turn when they hand it out and when they take it back. An odd turn means that it is in the pool.
    static uint32_t Turn(uint64_t identity) { return _slots[static_cast<uint32_t>(identity)].Turn; }

    static void NextTurn(uint64_t identity) { _spawns += ++_slots[static_cast<uint32_t>(identity)].Turn % 2 == 0; }

    static uint64_t Spawns() { return _spawns; } // how many owners have been made or taken from a pool so far

    static bool IsIdle(uint64_t identity) { return Turn(identity) % 2 != 0; }

    // Modules that keep something for an owner (routines, tweens) mark the owner, and are called when it is destroyed or switched off.
    enum Bond : uint8_t { HasRoutines = 1, HasTweens = 2, HasUndos = 4 };

    static void Mark(uint64_t identity, Bond bond) { _slots[static_cast<uint32_t>(identity)].Bonds |= bond; }

    static bool IsMarked(uint64_t identity, Bond bond) { return _slots[static_cast<uint32_t>(identity)].Bonds & bond; }

    static void SetCutters(Bond bond, void (*whenGone)(const Owner& owner), void (*whenOff)(const Owner& owner) = nullptr);

    static void SwitchOff(const Owner& owner); // for a component whose object was switched off

    // Ends an owner: its references read as null, then its routines and tweens are stopped. A second call does nothing.
    static void End(const Owner& owner);

    // Queues memory that may still be in use. FreeEnded frees it at the very end of the frame.
    static void FreeLater(void* thing, void (*free)(void* thing));
    static void FreeEnded();

private:
    struct Slot {
        uint32_t Generation, Turn; // a free slot keeps the next free slot's number in Turn
        uint8_t Bonds;
    };

    static constinit inline Slot _nobody{1, 0, 0}; // the slot of empty references, whose generation is 0
    static constinit inline Slot* _slots = &_nobody;
    static constinit inline uint64_t _spawns = 0;
};

} // namespace Vantor::Platform
