/*
 * Plays effects that wrap or start others: two add a haptic or a camera shake before an optional
 * second effect, one waits, and one clones a particle effect that is destroyed after a set time.
 */
#include "cameras/scripted/Effect.h"

#include "cameras/rig/CameraMover.h"
#include "core/services/Delay.h"
#include "world/sound/HapticManager.h"

namespace Vantor {

void HapticPlusEffect::Play(const EffectPlace& place) const {
    HapticManager::ForceHaptic(Preset);
    if (Effect2) Effect2->Play(place);
}

void ShakePlusEffect::Play(const EffectPlace& place) const {
    Services::Get<CameraMover>().ShakeCamera(Shake);
    if (Effect2) Effect2->Play(place);
}

void DelayEffect::Play(const EffectPlace& place) const {
    auto& delays = Services::Get<Vantor::Delay>(); // an effect is content, which outlives the level
    // The place is copied, as the caller's may be gone by then. Whether there was a target is
    // noted now: later, an empty one could not tell a destroyed target, for which nothing plays,
    // from none at all.
    delays.AfterTime(delays, Delay, [this, place, hadTarget = bool(place.Target)] {
        if (!hadTarget)
            DelayedEffect->Play(place);
        else if (place.Target)
            DelayedEffect->Play(EffectPlace::At(*place.Target));
    });
}

void EffectWithInstantiate::Play(const EffectPlace& place) const {
    if ((PlaceLocally && !place.Target) || (DoesEffectRotates && !place.Direction)) return;
    Quaternion rotation = DoesEffectRotates ? LookRotation(*place.Direction) : Quaternion();
    auto& effect = Clone(*EffectPrefab, Pose{place.Position, rotation}, PlaceLocally ? place.Target.Get() : nullptr);
    effect.Play();
    effect.GetObject().Destroy(DestroyTime);
}

} // namespace Vantor
