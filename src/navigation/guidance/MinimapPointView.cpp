/*
 * Shows, hides and fades the sprites of one minimap point, and runs its optional effect. Whether
 * the effect should play is remembered apart from whether the point is shown, so SetShown can
 * start it again when the point returns.
 */
#include "navigation/guidance/MinimapPointView.h"

#include "core/utility/TintFading.h"

#include <utility>

namespace Vantor {

static constexpr float ShortestPointFade = 0.01f; // s

static Tween FadePointSprite(SpriteRenderer& sprite, float alpha, float duration) {
    return FadeTo(sprite, alpha, duration).On(TimeKind::Real);
}

void MinimapPointView::Init() {
    if (!_effect) return;
    std::vector<ParticleEffect*> effects;
    _effect->GetObject().FindAllDown(effects, Inactive::Include);
    // Otherwise SetActive would start the effects by itself, even when _shouldPlayEffect is false.
    for (ParticleEffect* effect : effects) effect->PlaysWhenSwitchedOn = false;
}

void MinimapPointView::SetShown(bool isShown) {
    SetActive(isShown);
    if (!_effect) return;
    if (!isShown)
        _effect->Stop();
    else if (_shouldPlayEffect && _effect->GetState() != ParticleEffect::State::Playing)
        _effect->Play();
}

void MinimapPointView::SetColor(Color color) {
    // This replaces the alpha too, so set the color before a fade, not during one.
    for (const Ref<SpriteRenderer>& renderer : _colorAffectedRenderers) renderer->Tint = color;
}

void MinimapPointView::SetEffectPlaying(bool isPlaying) {
    if (std::exchange(_shouldPlayEffect, isPlaying) != isPlaying && _effect) isPlaying ? _effect->Play() : _effect->Stop();
}

void MinimapPointView::FadeIn(float duration) {
    auto fadeIn = [duration](SpriteRenderer& sprite) {
        // A fade-out that is still running would pull the alpha back to 0.
        KillTweens(sprite);
        sprite.Tint.a = duration > ShortestPointFade ? 0 : 1;
        if (duration > ShortestPointFade) FadePointSprite(sprite, 1, duration);
    };
    SetShown(true);
    fadeIn(*_primaryRenderer);
    for (const Ref<SpriteRenderer>& renderer : _secondaryRenderers) fadeIn(*renderer);
}

void MinimapPointView::FadeOut(float duration) {
    KillTweens(*_primaryRenderer);
    for (const Ref<SpriteRenderer>& renderer : _secondaryRenderers) KillTweens(*renderer);
    // A duration of up to 0.01 s hides the point at once; a longer one leaves that to the end of
    // the primary sprite's fade.
    if (duration <= ShortestPointFade) return SetShown(false);
    FadePointSprite(*_primaryRenderer, 0, duration).OnComplete(*this, [this] { SetShown(false); });
    for (const Ref<SpriteRenderer>& renderer : _secondaryRenderers) FadePointSprite(*renderer, 0, duration);
}

} // namespace Vantor
