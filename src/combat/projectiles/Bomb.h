#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/physics/Physics.h"
#include "platform/view/ParticleEffect.h"

namespace Vantor {

// An explosive that stands in a scene and throws bodies about. It hurts no unit. A scene's event or a clip calls `Explode`.
// Not used in this city.
class Bomb final : public Component {
public:
    void Explode();

    static void Describe(Describer<Bomb>& type) {
        type.Fields<&Bomb::_range, &Bomb::_effectPower, &Bomb::_forceMultiplier, &Bomb::_mask, &Bomb::_needSound>();
        type.Optional<&Bomb::_visual, &Bomb::_boombFx>().Methods<&Bomb::Explode>();
    }

private:
    float _range = 0; // m
    Curve _effectPower; // over the distance as a share of the range
    float _forceMultiplier = 0; // N s
    LayerMask _mask = 0;
    bool _needSound = true;
    Ref<Object> _visual;
    Ref<ParticleEffect> _boombFx;
};

} // namespace Vantor
