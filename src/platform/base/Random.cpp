/*
 * Turns a stream of 64-bit numbers into fractions, integers and points, and holds the generator
 * that the game shares. Equal seeds give equal results only if the calls come in the same order,
 * because each one advances the state. NewSeed draws nothing from the game's generator but mixes
 * its seed with a count, so it does not shift the numbers that gameplay gets.
 */
#include "platform/base/Random.h"

#include "platform/base/Reset.h"

#include <algorithm>
#include <numbers>
#include <optional>

namespace Vantor::Platform {

static constexpr int SparedBits = 11; // a double keeps 53 of the 64

uint64_t RandomSource::Next() {
    // SplitMix64: passes the usual tests, and any seed will do.
    uint64_t mixed = _state += 0x9E3779B97F4A7C15;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    return mixed ^ mixed >> 31;
}

double RandomSource::Fraction() { return static_cast<double>(Next() >> SparedBits) * 0x1p-53; }

int RandomSource::Below(int end) { return static_cast<int>(Fraction() * std::max(end, 0)); }

int RandomSource::Range(int begin, int end) {
    // A double holds even the distance between the extreme ints. Only the offset is truncated:
    // from -3 to 0 with a fraction of 0.5, 1.5 becomes 1 and the result is -2.
    double count = std::max(0.0, static_cast<double>(end) - begin);
    return static_cast<int>(begin + static_cast<int64_t>(Fraction() * count));
}

float RandomSource::Between(float from, float to) {
    // The divisor is 2^53 - 1, the largest value that the shift leaves, so the quotient can reach
    // 1.
    double closed = static_cast<double>(Next() >> SparedBits) / 0x1.fffffffffffffp52;
    return static_cast<float>(from + (static_cast<double>(to) - from) * closed);
}

Vector2 RandomSource::InUnitCircle() {
    // Area grows with the square of the radius, so a fraction of 0.25 must give the radius 0.5.
    double angle = Fraction() * 2 * std::numbers::pi, radius = std::sqrt(Fraction());
    return {static_cast<float>(std::cos(angle) * radius), static_cast<float>(std::sin(angle) * radius)};
}

Vector3 RandomSource::InUnitSphere() {
    double angle = Fraction() * 2 * std::numbers::pi, height = Fraction() * 2 - 1, radius = std::cbrt(Fraction());
    double across = std::sqrt(1 - height * height) * radius;
    return {
        static_cast<float>(std::cos(angle) * across), static_cast<float>(height * radius), static_cast<float>(std::sin(angle) * across)};
}

static RandomSource* chosen = nullptr;
static uint32_t givenSeeds = 0;

RandomSource& GameRandom() {
    static std::optional<RandomSource> own;
    if (chosen) return *chosen;
    if (!own) {
        own.emplace(1);
        OnReset([] {
            own.reset();
            SetGameRandom(nullptr);
        });
    }
    return *own;
}

void SetGameRandom(RandomSource* source) {
    chosen = source;
    // Counting starts again, so setting a generator with the same seed repeats the same new seeds.
    givenSeeds = 0;
}

uint32_t NewSeed() { return static_cast<uint32_t>(RandomSource(GameRandom().Seed + ++givenSeeds * 0x9E3779B9).Next()); }

} // namespace Vantor::Platform
