#pragma once

#include "platform/math/Math.h"

#include <cstdint>

namespace Vantor::Platform {

class RandomSource {
public:
    explicit RandomSource(uint32_t seed);
    virtual ~RandomSource();
    virtual uint64_t Next();
    double Fraction();
    int Below(int end);
    int Range(int begin, int end);
    float Between(float from, float to);
    Vector2 InUnitCircle();
    Vector3 InUnitSphere();
};

RandomSource& GameRandom();
void SetGameRandom(RandomSource* source);
uint32_t NewSeed();

} // namespace Vantor::Platform
