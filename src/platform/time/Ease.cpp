/*
 * Turns the elapsed fraction of a change into the fraction of the way covered. Only the In curves
 * are written out: Eased finds the form from the ease's place in the enum, turns the In curve
 * around for Out, and joins two half-size curves for InOut. Back and elastic eases leave the range
 * from 0 to 1 on their way.
 */
#include "platform/time/Ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Vantor::Platform {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

float Bounce(float fraction) { // four hops, each longer and higher than the one before
    // Steepness is 2.75 squared, so neighbouring parabolas meet at 0: at x = Hop the first gives 1
    // - 1 and the second 1 - (0.25 + 0.75).
    constexpr float Steepness = 7.5625f, Hop = 1 / 2.75f;
    float x = 1 - fraction;
    if (x < Hop) return 1 - Steepness * x * x;
    if (x < 2 * Hop) return 1 - (Steepness * (x - 1.5f * Hop) * (x - 1.5f * Hop) + 0.75f);
    if (x < 2.5f * Hop) return 1 - (Steepness * (x - 2.25f * Hop) * (x - 2.25f * Hop) + 0.9375f);
    return 1 - (Steepness * (x - 2.625f * Hop) * (x - 2.625f * Hop) + 0.984375f);
}

float Elastic(float x, float amplitude, float period) {
    amplitude = std::max(amplitude, 1.0f);
    if (period <= 0) period = 0.3f;
    // The shift makes the sine 1 / amplitude at x = 1, so the curve ends at exactly 1. An
    // amplitude below 1 would have no arcsine here.
    float shift = period / (2 * Pi) * std::asin(1 / amplitude);
    return amplitude * std::exp2(10 * (x - 1)) * std::sin((x - 1 + shift) * 2 * Pi / period);
}

// The In form of each ease. Out mirrors it, and InOut joins both.
float In(Ease kind, float x, float strength, float period) {
    switch (kind) {
    case Ease::InSine: return 1 - std::cos(x * Pi / 2);
    case Ease::InQuad: return x * x;
    case Ease::InCubic: return x * x * x;
    case Ease::InQuart: return x * x * x * x;
    case Ease::InQuint: return x * x * x * x * x;
    case Ease::InExpo: return std::exp2(10 * (x - 1));
    case Ease::InCirc: return 1 - std::sqrt(std::max(1 - x * x, 0.0f));
    case Ease::InBack: {
        float overshoot = strength == 0 ? 1.70158f : strength;
        return x * x * ((overshoot + 1) * x - overshoot);
    }
    case Ease::InElastic: return Elastic(x, strength, period);
    case Ease::InBounce: return Bounce(x);
    default: return x;
    }
}

} // namespace

float Eased(Ease ease, float fraction, float strength, float period) {
    // The ends are exact even where a curve misses them: InExpo would give about 0.001 at 0.
    if (fraction <= 0) return 0;
    if (fraction >= 1) return 1;
    if (ease == Ease::Linear) return fraction;

    constexpr int Forms = 3; // In, Out and InOut are consecutive in the enum
    // For OutQuad, 5 in the enum, the place is 4: 4 % 3 = 1 means Out, and 5 - 1 = 4 is InQuad.
    int place = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
    auto in = static_cast<Ease>(static_cast<int>(ease) - place % Forms);
    switch (place % Forms) {
    case 0: return In(in, fraction, strength, period);
    case 1: return 1 - In(in, 1 - fraction, strength, period);
    default: break;
    }
    if (in == Ease::InBack) strength = (strength == 0 ? 1.70158f : strength) * 1.525f; // each half covers only half the distance
    // The period doubles because each half plays its curve in half the duration.
    period = period > 0 ? period * 2 : 0.45f;
    // InOutQuad at 0.75 takes the second half: 1 - 0.5 * 0.5 / 2 = 0.875.
    return fraction < 0.5f ? In(in, fraction * 2, strength, period) / 2 : 1 - In(in, 2 - fraction * 2, strength, period) / 2;
}

} // namespace Vantor::Platform
