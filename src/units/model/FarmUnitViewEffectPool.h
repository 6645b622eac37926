#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/view/ParticleEffect.h"

#include <vector>

namespace Vantor {

// Keeps one pooled effect on each of a changing set of objects.
class FarmUnitViewEffectPool {
public:
    FarmUnitViewEffectPool(const ParticleEffect& effectPrefab, int prefireAmount);

    void SetToPlacements(std::span<const Ref<Object>> targets); // an effect stays on a target that is listed again

private:
    ParticleEffect& PopEffectFromPool();
    void PushEffectToPool(ParticleEffect& effect);

    const ParticleEffect& _effectPrefab;
    Ref<Object> _parent;
    std::vector<Ref<ParticleEffect>> _unusedEffectsPool;
    OrderedMap<Ref<Object>, Ref<ParticleEffect>> _effectsInUse;
};

} // namespace Vantor
