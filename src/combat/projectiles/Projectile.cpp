/*
 * Prepares a projectile for reuse: scale and trail colors are saved, changed during a flight or a
 * fade, and put back before the next launch.
 */
#include "combat/projectiles/Projectile.h"

namespace Vantor {

void Projectile::ActivateTrail() {
    _trail->Steps.clear();
    _trail->SetEnabled(true);
}

void Projectile::SaveScale() {
    _startScale = GetObject().LocalScale();
    _startTrailScale = _trail->WidthFactor;
    // Makes room now, so that the copy at the end of each flight need not grow it.
    _savedGradient.Keys.reserve(_trail->Colors.Keys.size());
}

void Projectile::ResetScale() {
    GetObject().SetLocalScale(_startScale);
    _trail->WidthFactor = _startTrailScale;
}

Routine Projectile::DestroyRoutine() {
    _shine->SetActive(false);
    _savedGradient = _trail->Colors;
    for (float elapsed = 0; elapsed < _trailDisableTime; elapsed += Clock::Delta()) {
        ShiftGradient(_savedGradient, elapsed / _trailDisableTime, _trail->Colors);
        co_await NextFrame();
    }
    _trail->SetEnabled(false);
    co_await Seconds(DeathTime - _trailDisableTime);
    _shine->SetActive(true);
    // The next launch does not restore the shine or the colors, so both must be back by now.
    _trail->Colors = _savedGradient;
}

void Projectile::ShiftGradient(const Gradient& original, float fraction, Gradient& shifted) {
    shifted = original;
    // Starting from the original keeps the steps from adding up: at fraction 0.25 a key at 0.8
    // moves to 0.6, at 1 to 0.
    for (auto& [time, color] : shifted.Keys) time *= 1 - Clamp01(fraction);
}

} // namespace Vantor
