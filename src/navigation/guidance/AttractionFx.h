#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/view/ParticleEffect.h"

namespace Vantor {

// Draws the eye to a place: a burst when it is created, a loop until Hide, and a last burst, after which it destroys itself.
class AttractionFx final : public Component {
public:
    void Hide();
    void OnCreated() override;

    static void Describe(Describer<AttractionFx>& type) {
        using Fx = AttractionFx;
        type.Fields<&Fx::_inFx, &Fx::_loopFx, &Fx::_outFx, &Fx::_inDuration, &Fx::_outDuration>();
    }

private:
    Routine ShowRoutine();
    void PlayOnly(const Ref<ParticleEffect>& played);

    Ref<ParticleEffect> _inFx, _loopFx, _outFx;
    float _inDuration = 0, _outDuration = 0; // seconds
};

} // namespace Vantor
