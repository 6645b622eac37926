/*
 * Turns hits and heals into changes of health and into the contexts that describe them to
 * listeners. Once health reaches 0, further hits and heals leave it alone until Revive.
 */
#include "units/model/Unit.h"

#include "platform/base/Random.h"

#include <algorithm>

namespace Vantor {

HealthChangedContext::HealthChangedContext(const DamageContext& hit, float newHealthPercentage)
    : Source(hit.Source),
      Receiver(hit.Receiver),
      Delta(-hit.Damage),
      Type(hit.Type),
      Impulse(hit.Impulse),
      NewHealthPercentage(newHealthPercentage) {}

HealthChangedContext::HealthChangedContext(const HealContext& heal, float newHealthPercentage)
    : Source(heal.Source), Receiver(heal.Receiver), Delta(heal.Value), NewHealthPercentage(newHealthPercentage) {}

DeathContext::DeathContext(const DamageContext& hit) : Source(hit.Source) {
    // An impulse of length 10 normally gains 3 to 9 upward. In 3.5% of deaths it shrinks to 3.5
    // and gains only 2.
    constexpr float WeakFallChance = 0.035f;
    Vector3 up = WorldUp * hit.Impulse.Length();
    if (GameRandom().Fraction() < WeakFallChance)
        Impulse = hit.Impulse * 0.35f + up * 0.2f;
    else
        Impulse = hit.Impulse + up * GameRandom().Between(0.3f, 0.9f);
}

void Health::ReceiveHit(float damage) {
    if (Dead) return;
    Current -= damage - damage * _damageReducement;
    if (Current > 0) return;
    Current = 0;
    Dead = true;
}

void Health::ReceiveHeal(float heal) {
    // The inner max keeps the range valid after Max was lowered: with Max 80 and Current 100, a
    // heal adds 0.
    if (!Dead) Current += std::clamp(heal, 0.f, std::max(0.f, Max - Current));
}

void Health::Revive() {
    Dead = false;
    Current = Max;
}

void Health::SetDamageReducement(float part) { _damageReducement = std::min(part, 1.f); }

} // namespace Vantor
