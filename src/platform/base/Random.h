#pragma once

#include "platform/math/Math.h"

#include <cstdint>

namespace Vantor::Platform {

// Repeats for equal seeds. Tests derive from it to script the draws: everything comes from Next, one draw a number.
class RandomSource {
public:
    const uint32_t Seed;

    explicit RandomSource(uint32_t seed) : Seed(seed), _state(seed) {}

    virtual ~RandomSource() = default;
    virtual uint64_t Next(); // its upper 53 bits count

    double Fraction(); // from 0 to just below 1
    int Below(int end); // from 0 to just below the end
    int Range(int begin, int end); // the same from another begin
    float Between(float from, float to); // both ends can come
    Vector2 InUnitCircle(); // evenly by area
    Vector3 InUnitSphere(); // evenly by volume

private:
    uint64_t _state;
};

RandomSource& GameRandom(); // the one that play draws from
void SetGameRandom(RandomSource* source); // none: back to the own one
uint32_t NewSeed(); // another one each time; the same ones again in a run whose game random has the same seed

} // namespace Vantor::Platform
