#pragma once

#include "core/Core.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"

#include <vector>

namespace Vantor {

// One guidance target on the minimap, one unit wide. MinimapPointsSystem places and scales it.
class MinimapPointView final : public Component {
public:
    void Init();
    void SetShown(bool isShown);
    void SetColor(Color color);
    void SetEffectPlaying(bool isPlaying);
    void FadeIn(float duration); // real seconds
    void FadeOut(float duration);

    static void Describe(Describer<MinimapPointView>& type) {
        type.Fields<&MinimapPointView::_primaryRenderer, &MinimapPointView::_secondaryRenderers,
            &MinimapPointView::_colorAffectedRenderers>();
        type.Optional<&MinimapPointView::_effect>();
    }

private:
    Ref<SpriteRenderer> _primaryRenderer;
    std::vector<Ref<SpriteRenderer>> _secondaryRenderers, _colorAffectedRenderers;
    Ref<ParticleEffect> _effect; // plays while the layer is focused
    bool _shouldPlayEffect = false;
};

} // namespace Vantor
