#pragma once

#include "platform/math/Math.h"

#include <cstdint>

namespace Vantor::Platform {

// A random generator; equal seeds give equal numbers. Tests override Next to script it: each number takes exactly one draw.
class RandomSource {
public:
    const uint32_t Seed;

    explicit RandomSource(uint32_t seed) : Seed(seed), _state(seed) {}

    virtual ~RandomSource() = default;
    virtual uint64_t Next(); // its upper 53 bits count

    double Fraction(); // from 0 to just below 1
    int Below(int end); // from 0 to just below the end
    int Range(int begin, int end); // from begin to just below the end
    float Between(float from, float to); // both ends included
    Vector2 InUnitCircle(); // evenly by area
    Vector3 InUnitSphere(); // evenly by volume

private:
    uint64_t _state;
};

RandomSource& GameRandom(); // the generator that gameplay uses
void SetGameRandom(RandomSource* source); // null restores the default one
uint32_t NewSeed(); // a fresh seed each call; a run with the same game seed gets the same seeds

} // namespace Vantor::Platform
