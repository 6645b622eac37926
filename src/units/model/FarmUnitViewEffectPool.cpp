/*
 * Keeps one looping set of effect objects matched to a changing list of targets. SetToPlacements
 * takes back effects whose target is gone or no longer listed, then gives one to each new target,
 * and clones only when the pool is empty.
 */
#include "units/model/FarmUnitViewEffectPool.h"

#include "core/pools/PopOrClone.h"

namespace Vantor {

FarmUnitViewEffectPool::FarmUnitViewEffectPool(const ParticleEffect& effectPrefab, int prefireAmount)
    : _effectPrefab(effectPrefab), _parent(Object::Create("FarmUnitViewEffectPool_" + effectPrefab.GetObject().Name())) {
    // Clones made ahead go through the normal return path, so they start out switched off.
    for (int i = 0; i < prefireAmount; ++i) PushEffectToPool(Clone(_effectPrefab, _parent.Get()));
}

ParticleEffect& FarmUnitViewEffectPool::PopEffectFromPool() { return PopOrClone(_unusedEffectsPool, _effectPrefab, *_parent); }

void FarmUnitViewEffectPool::PushEffectToPool(ParticleEffect& effect) {
    effect.SetActive(false);
    _unusedEffectsPool.emplace_back(effect);
}

void FarmUnitViewEffectPool::SetToPlacements(std::span<const Ref<Object>> targets) {
    // Returns come first, so the loop below can reuse these effects.
    for (const auto& [target, effect] : _effectsInUse)
        if (!target || !Contains(targets, target)) PushEffectToPool(*_effectsInUse.Take(Ref(target)));
    for (const Ref<Object>& target : targets) {
        // A target that already has an effect is skipped, so its effect is not moved again and a
        // duplicate entry gets no second one.
        if (!target || _effectsInUse.Contains(target)) continue;
        ParticleEffect& effect = PopEffectFromPool();
        effect.GetObject().SetPose(target->GetPose());
        // The effect is not a child of the target, so it needs the target's scale in the world.
        effect.GetObject().SetLocalScale(target->LossyScale());
        _effectsInUse.Add(target, effect);
    }
}

} // namespace Vantor
