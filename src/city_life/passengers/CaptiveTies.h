#pragma once

#include "platform/animation/Clip.h"
#include "platform/view/ParticleEffect.h"
#include "units/character/CharacterAnimator.h"

#include <vector>

namespace Vantor {

// The ropes and the pose of a captive. The rescue steps tie and untie the character.
class CaptiveTies final : public CharacterPart {
public:
    void SetTied(bool isTied) {
        if (_isTied && !isTied) _cutEffect->Play();
        _isTied = isTied;
        for (const Ref<Object>& rope : _ropes) rope->SetActive(isTied);
        isTied ? Host().Animator().OverrideIdleAnimation(*_pose) : Host().Animator().ClearIdleAnimationOverride();
    }

    bool IsTied() const { return _isTied; }

    static void Describe(Describer<CaptiveTies>& type) {
        type.Fields<&CaptiveTies::_pose, &CaptiveTies::_ropes, &CaptiveTies::_cutEffect>();
    }

private:
    const AnimationClip* _pose = nullptr;
    std::vector<Ref<Object>> _ropes;
    Ref<ParticleEffect> _cutEffect;
    bool _isTied = false;
};

} // namespace Vantor
