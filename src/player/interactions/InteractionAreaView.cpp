/*
 * Tints an area's border and glow sprites from two independent flags. Each setter stores its flag
 * and calls ApplyChanges, which first kills the running tweens, so that an older fade can't
 * overwrite the new colours, and then either writes the end state at once or fades to it.
 */
#include "player/interactions/InteractionAreaView.h"

#include "platform/tweens/Tween.h"

namespace Vantor {

static constexpr float Fade = 0.2f; // seconds

void InteractionAreaView::ActivateQuestInteractable(bool active, bool immediately) {
    _isActiveQuestInteractable = active;
    ApplyChanges(immediately);
}

void InteractionAreaView::ActivateEnterInteractable(bool active, bool immediately) {
    _isActiveEnterInteractable = active;
    ApplyChanges(immediately);
}

static Tween TintTo(SpriteRenderer& sprite, Color color) {
    return To<Color>(sprite, [&sprite] { return sprite.Tint; }, [&sprite](Color tint) { sprite.Tint = tint; }, color, Fade);
}

void InteractionAreaView::ApplyChanges(bool immediately) {
    SpriteRenderer &normal = *_normalBorderRenderer, &glow = *_glowBorderRenderer;
    KillTweens(normal);
    KillTweens(glow);
    Color color = GetNormalColor(), glowColor = GetGlowColor();
    if (immediately) {
        KillTweens(*_rootBorderTransform);
        _rootBorderTransform->SetLocalScale(Vector3(1));
        normal.Tint = color;
        glow.Tint = glowColor;
        glow.SetActive(_isActiveEnterInteractable);
        return;
    }
    TintTo(normal, color);
    if (_isActiveEnterInteractable) glow.SetActive(true);
    Tween fade = TintTo(glow, glowColor);
    // The glow stays active until its alpha has faded out; switching it off right away would cut
    // the fade short.
    if (!_isActiveEnterInteractable) fade.OnComplete(*this, [this] { _glowBorderRenderer->SetActive(false); });
    // The exchange returns the previous state, so the bounce plays on the change from outside to
    // inside and not again when, say, the quest flag changes while the player stays inside.
    if (!std::exchange(_hasBounced, _isActiveEnterInteractable) && _isActiveEnterInteractable) Bounce();
}

void InteractionAreaView::Bounce() {
    Object& root = *_rootBorderTransform;
    KillTweens(root);
    ScaleTo(root, 1.1f, 0.1f).With(Ease::Linear);
    ScaleTo(root, 1, 0.2f).With(Ease::OutBack).Delayed(0.1f);
}

} // namespace Vantor
