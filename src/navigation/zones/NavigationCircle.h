/*
 * Switches a ground circle and its particle glow on and off together, and tints the circle with
 * its configured colour when the component is prepared.
 */
#pragma once

#include "core/Core.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"

namespace Vantor {

// The glowing circle on the ground around a waiting passenger.
class NavigationCircle final : public Component {
public:
    void Appear() {
        // The object is active before the effect plays; Disappear goes the opposite way and stops
        // the effect before deactivating.
        SetActive(true);
        _glowParticleSystem->Play();
    }

    void Disappear() {
        _glowParticleSystem->Stop();
        SetActive(false);
    }

    void OnPrepared() override { _circle->Tint = _startColor; }

    static void Describe(Describer<NavigationCircle>& type) {
        type.Fields<&NavigationCircle::_circle, &NavigationCircle::_startColor, &NavigationCircle::_glowParticleSystem>();
    }

private:
    Ref<SpriteRenderer> _circle;
    Color _startColor{1, 1, 1, 1};
    Ref<ParticleEffect> _glowParticleSystem;
};

} // namespace Vantor
