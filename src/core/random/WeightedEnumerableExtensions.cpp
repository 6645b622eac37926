/*
 * Picks a random index from a list of weights. PickByWeight draws within the sum of the weights,
 * while PickByChance draws within a given maximum and so can pick nothing.
 */
#include "core/random/WeightedEnumerableExtensions.h"

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"

namespace Vantor {

static float SumOf(std::span<const float> weights) {
    float sum = 0;
    for (float weight : weights) sum += weight;
    return sum;
}

size_t PickByWeight(std::span<const float> weights) {
    if (weights.empty()) throw OutOfRange("A weighted pick from an empty list");
    float left = GameRandom().Between(0, SumOf(weights));
    for (size_t i = 0; i < weights.size(); ++i) {
        // With weights 1 and 3, a draw of 2.5 passes the first entry, leaves 1.5 and picks index
        // 1.
        if (left < weights[i]) return i;
        left -= weights[i];
    }
    return 0; // the draw was the sum itself, or all weights are 0
}

std::optional<size_t> PickByChance(std::span<const float> weights, float maxWeightValue) {
    float sum = SumOf(weights);
    if (maxWeightValue < sum || sum < 0) throw InvalidData(Format("Max possible value: {0} Entered Sum value:{1}", maxWeightValue, sum));

    // With weights 20 and 30 out of 100, a threshold of 40 picks index 1, and 70 picks nothing.
    float threshold = GameRandom().Between(0, 1) * maxWeightValue;
    float running = 0;
    for (size_t i = 0; i < weights.size(); ++i) {
        running += weights[i];
        if (running >= threshold) return i;
    }
    return {};
}

} // namespace Vantor
