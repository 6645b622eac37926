#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"

namespace Vantor {

// The border of a place where the player can do something. It glows while the player is inside.
class InteractionAreaView final : public Component {
public:
    void ActivateQuestInteractable(bool active, bool immediately); // a quest leads here
    void ActivateEnterInteractable(bool active, bool immediately); // the player is inside

    Color GetNormalColor() const { return _isActiveQuestInteractable ? _questInteractableColor : _normalInteractableColor; }

    Color GetGlowColor() const { return _isActiveEnterInteractable ? GetNormalColor() : NormalGlowInteractableColor(); }

    Color NormalGlowInteractableColor() const { return GetNormalColor().WithAlpha(0); } // the glow while the player is outside

    static void Describe(Describer<InteractionAreaView>& type) {
        using View = InteractionAreaView;
        type.Fields<&View::_rootBorderTransform, &View::_normalBorderRenderer, &View::_glowBorderRenderer, &View::_normalInteractableColor,
            &View::_questInteractableColor>();
    }

private:
    void ApplyChanges(bool immediately);
    void Bounce();

    Ref<Object> _rootBorderTransform;
    Ref<SpriteRenderer> _normalBorderRenderer, _glowBorderRenderer;
    Color _normalInteractableColor{1, 1, 1, 1}, _questInteractableColor{1, 0.8f, 0.25f, 1};
    bool _isActiveQuestInteractable = false, _isActiveEnterInteractable = false;
    bool _hasBounced = false; // since the player entered
};

} // namespace Vantor
