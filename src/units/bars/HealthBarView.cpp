/*
 * Two strips show the health: `_health` jumps to the new value, and `_damage` follows after a
 * pause. Auto-hide, forced hiding and death are separate flags, which RefreshHidden combines into
 * one visible state. It runs at Init, at each health change and in every frame of the bar.
 */
#include "units/bars/HealthBarView.h"

#include "core/utility/Fading.h"
#include "platform/base/Text.h"
#include "platform/time/Clock.h"

#include <cmath>

namespace Vantor {

void HealthBarView::OnPrepared() { _initialScale = GetObject().LocalScale(); }

void HealthBarView::Init(float healthPercentage, bool withAutoHide, std::optional<int> level) {
    // An auto-hiding bar starts hidden, unless Show finds the health below the threshold.
    _withAutoHide = _isAutoHidden = withAutoHide;
    if (_level) _level->SetActive(level.has_value());
    if (_levelText && level) _levelText->Text = ToText(*level);
    Show(healthPercentage);
    _damage->Filled = _health->Filled;
    RefreshHidden();
}

void HealthBarView::UpdateHealth(const HealthChangedContext& change) {
    _sinceChange = 0;
    _isAutoHidden = false;
    Show(change.NewHealthPercentage);
    RefreshHidden();
    if (change.Delta > 0) {
        _damage->Filled = _health->Filled;
        if (_healFx) _healFx->Play();
    } else {
        // A further hit restarts the wait, so quick hits add up to one visible gap.
        _damageWaits = _damageDelay;
    }
    if (std::abs(change.Delta) > _minAmountToBounce) Bounce();
}

void HealthBarView::Show(float healthPercentage) {
    _health->Filled = Clamp01(healthPercentage);
    if (healthPercentage < _autoHideHealthThreshold) _isAutoHidden = false;
}

void HealthBarView::OnFrame() {
    _sinceChange += Clock::Delta();
    if (_withAutoHide && _health->Filled >= _autoHideHealthThreshold && _sinceChange > _autoHideTime) _isAutoHidden = true;
    MoveDamage(Clock::Delta());
    RefreshHidden();
}

// Closes 5% of the gap per frame plus a steady part, without which the strip would come ever
// closer but not arrive. With health 0.5, damage 1 and 0.02 s: 1 - 0.025 - 0.001 = 0.974. The
// maximum stops it at the health value.
void HealthBarView::MoveDamage(float seconds) {
    constexpr float PartOfGap = 0.05f, Speed = 0.05f; // per frame; per second
    _damageWaits -= seconds;
    if (_damageWaits > 0) return;
    float gap = _health->Filled - _damage->Filled;
    _damage->Filled = std::max(_health->Filled, _damage->Filled + gap * PartOfGap - seconds * Speed);
}

void HealthBarView::RefreshHidden() {
    constexpr float Fade = 0.3f; // s
    bool hidesAtOnce = _isHiddenForced || _isOwnerDead, isHidden = hidesAtOnce || _isAutoHidden;
    // Acts on a change alone, so that a running fade is not restarted in the next frame.
    if (isHidden == _isHidden) return;
    _isHidden = isHidden;
    StopFading(GetObject());
    if (isHidden && !hidesAtOnce) {
        FadeAway(*this, Fade);
    } else {
        SetVisibility(GetObject(), isHidden ? 0 : 1);
        SetActive(!isHidden);
    }
}

void HealthBarView::Bounce() {
    constexpr std::string_view name = "bounce";
    // Quick hits let a running bounce finish instead of restarting it.
    if (IsTweening(GetObject(), name)) return;
    GetObject().SetLocalScale(_initialScale * _bounceScale);
    ScaleTo(GetObject(), _initialScale, _bounceTime).With(Ease::OutQuad).Named(name);
}

} // namespace Vantor
