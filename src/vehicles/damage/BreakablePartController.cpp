/*
 * Turns knocks into damage to a car's breakable parts. Start gives the parts full health;
 * ApplyDamage lowers it and tells the part its remaining share or its death. The second class
 * listens to the parts' own contacts, weighs them by what was hit and feeds them into the same
 * ApplyDamage.
 */
#include "vehicles/damage/BreakablePartController.h"

#include "units/character/Character.h"
#include "vehicles/drive/CarDriver.h"

namespace Vantor {

void BreakablePartController::Start() {
    for (const Ref<BreakablePartBase>& part : _car.GetBreakableParts()) {
        _healthByPart[part] = part->HealthMax();
        part->OnStart(1);
    }
}

void BreakablePartController::Stop() {
    for (const auto& entry : _healthByPart) entry.Key->OnStop();
}

float BreakablePartController::CalculateDamageMultiplier() const { return IsDrivenByPlayer(_car) ? 1.33f : 1; }

void BreakablePartController::ApplyDamage(BreakablePartBase& part, float baseDamageValue, Vector3 impulse) {
    float* health = _healthByPart.Find(part);
    // Parts without an entry are ignored, and dead ones take no more damage, so OnDeath is not
    // repeated.
    if (!health || *health <= 0) return;
    float damage = baseDamageValue * CalculateDamageMultiplier();
    // The threshold is a gate, not a deduction. At a threshold of 10, a base damage of 8 is
    // dropped, but with the player driving it becomes 10.64 and counts in full.
    if (damage <= part.DamageThreshold()) return;
    *health = std::max(*health - damage, 0.0f);
    if (*health > 0)
        part.OnDamage(*health / part.HealthMax(), impulse);
    else
        part.OnDeath(impulse);
}

void BreakablePartSelfCollisionDamage::Start() {
    for (const Ref<BreakablePartBase>& part : _car.GetBreakableParts())
        part->CollisionEnter.Subscribe(*this, &BreakablePartSelfCollisionDamage::OnPartCollision);
}

void BreakablePartSelfCollisionDamage::Stop() {
    for (const Ref<BreakablePartBase>& part : _car.GetBreakableParts()) part->CollisionEnter.Unsubscribe(*this);
}

void BreakablePartSelfCollisionDamage::OnPartCollision(BreakablePartBase& part, const Contact& collision) {
    if (!part.ShouldCollideSelf()) return;
    IUnitView* unit = collision.OtherBody ? collision.FindOther<IUnitView>() : nullptr;
    // A null unit fails both casts and gets 0.5.
    float multiplier = dynamic_cast<Character*>(unit) ? 2.75f : dynamic_cast<Car*>(unit) ? 4.5f : 0.5f;
    _breakablePartController.ApplyDamage(part, _config.CalculateBasePartDamage(collision.Impulse) * multiplier, collision.Impulse);
}

} // namespace Vantor
