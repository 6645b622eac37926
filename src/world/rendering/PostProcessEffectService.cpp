/*
 * Reads and writes the bloom of the global environment, which may be absent. The settings methods
 * go through Glow and throw then, while the on/off methods tolerate it.
 */
#include "world/rendering/PostProcessEffectService.h"

namespace Vantor {

static Bloom& Glow() {
    if (!Environment::Glow) throw OutOfRange("This game draws without bloom");
    return *Environment::Glow;
}

BloomSettings PostProcessEffectService::GetBloomSettings() const { return {Glow().Threshold, Glow().Intensity, Glow().Scatter}; }

void PostProcessEffectService::SetBloomSettings(BloomSettings settings) {
    // The whole bloom is assigned anew, so Active is carried over to keep its on/off state.
    Glow() = {Glow().Active, settings.Threshold, settings.Intensity, settings.Scatter};
}

bool PostProcessEffectService::IsEffectEnabled(PostProcessEffectKind) const { return !Environment::Glow || Environment::Glow->Active; }

void PostProcessEffectService::SetEffectActive(PostProcessEffectKind, bool isActive) {
    if (Environment::Glow) Environment::Glow->Active = isActive;
}

} // namespace Vantor
