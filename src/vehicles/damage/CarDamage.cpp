/*
 * Turns the car's contacts into damage to its parts, short hit effects and scraping sparks. A new
 * contact is reduced to one of four sides, and the parts there are damaged through the
 * BreakablePartController. Sparks run on a flag: a lasting contact sets _scratching, and the next
 * OnFixedUpdate switches the effect to match and clears it. Start has to come first, since it
 * makes the sparks.
 */
#include "vehicles/damage/CarDamage.h"

#include "vehicles/damage/BreakablePartController.h"

#include <cmath>

namespace Vantor {

// 0.5 is the sine of 30 degrees, so impulses more than 30 degrees out of the car's plane are left
// out.
static constexpr float MaxVerticalShareOfCrash = 0.5f; // steeper impulses are landings

// Particles fly along their object's up axis.
static Pose EffectPoseAt(const ContactPoint& point) { return {point.Position, FromTo(WorldUp, -point.Normal)}; }

void CarDamage::Start() { _mySparks = Clone(*_config.SparksEffect, &_car.HitRoot()); }

void CarDamage::Stop() { _mySparks->GetObject().Destroy(); }

void CarDamage::OnFixedUpdate() {
    Scope scope("CarDamage.OnFixedUpdate");
    if (_isSparking != _scratching) {
        _mySparks->Stop(false, _scratching); // a new start drops what is left of the last one
        if (_scratching) _mySparks->Play(false);
    }
    // Contacts have to set the flag anew for each step, or the sparks end at the next update.
    _isSparking = std::exchange(_scratching, false);
}

void CarDamage::OnUpdate(float deltaTime) {
    for (const Ref<BreakablePartBase>& part : _car.GetBreakableParts()) part->OnUpdate(deltaTime);
}

void CarDamage::OnCollisionEnter(const Contact& collision) {
    constexpr float hitEffectLifetime = 2;
    Vector3 impulse = collision.Impulse;
    if (collision.Points.empty() || std::abs(Dot(Normalize(impulse), _car.Up())) > MaxVerticalShareOfCrash) return;
    const ContactPoint& contact = collision.Points.front();
    if (impulse.Length() > _config.EffectAppearMagnitude) {
        ParticleEffect& effect = Clone(*_config.HitEffect, EffectPoseAt(contact), &_car.BaseTransform());
        effect.Play();
        effect.GetObject().Destroy(hitEffectLifetime);
    }
    float multiplier = collision.OtherBody && IsRammedBy(*collision.OtherBody) ? _config.MovingOnTheTargetDamageMultiplier : 1;
    ApplyCollisionBreakablePartsDamage(
        CalculateCollisionSide(contact.Position), multiplier * _config.CalculateBasePartDamage(impulse), impulse);
}

bool CarDamage::IsRammedBy(const Body& other) const {
    Vector3 towardsOther = Normalize(Flat(other.Position() - _car.GetPosition()));
    // Compares how fast each closes in on the other. If the other comes at 15 m/s and the car at
    // 10, the car is rammed; at equal speeds it is not.
    return Dot(-towardsOther, other.VelocityBeforeStep()) > Dot(towardsOther, _car.BaseBody().VelocityBeforeStep());
}

BreakablePartSide CarDamage::CalculateCollisionSide(Vector3 contactPoint) const {
    constexpr float sideRatio = 1.2f; // how much further out to the side than to an end a side hit lies
    const CarCollisionShape& shape = _car.CollisionShape();
    Vector3 point = _car.BaseTransform().DirectionToLocal(contactPoint - _car.GetPosition()) + shape.Shift;
    float across = point.x / shape.Size.x, along = point.z / shape.Size.y;
    // On a shape 2 wide and 4 long, a point 0.9 to the right and 1 ahead gives 0.45 across and
    // 0.25 along; 0.45 exceeds 1.2 * 0.25 = 0.3, so it is Right. A point in the very centre falls
    // through to Front.
    if (across != 0 && std::abs(across) >= sideRatio * std::abs(along))
        return across > 0 ? BreakablePartSide::Right : BreakablePartSide::Left;
    return along >= 0 ? BreakablePartSide::Front : BreakablePartSide::Back;
}

void CarDamage::ApplyCollisionBreakablePartsDamage(BreakablePartSide side, float damage, Vector3 impulse) {
    using enum BreakablePartSide;
    for (const Ref<BreakablePartBase>& part : _car.GetBreakableParts()) {
        if (part->ShouldCollideSelf()) continue;
        BreakablePartSide own = part->Side();
        bool isCorner = (side == Front && (own == FrontL || own == FrontR)) || (side == Back && (own == BackL || own == BackR));
        // A front hit of 40 costs a Front part 40 and each front corner 20.
        if (own == side || isCorner) _breakablePartController.ApplyDamage(*part, isCorner ? damage / 2 : damage, impulse);
    }
}

void CarDamage::OnCollisionStay(const Contact& collision) {
    if (collision.Points.empty() || std::abs(Normalize(collision.Impulse).y) > MaxVerticalShareOfCrash) return;
    if (!_isSparking) {
        // Contact with another car sparks however weak it is. The pose is set only before sparks
        // start, so they do not jump between contact points.
        if (collision.Impulse.Length() < _config.SparksAppearMagnitude && !dynamic_cast<Car*>(collision.FindOther<IUnitView>())) return;
        _mySparks->GetObject().SetPose(EffectPoseAt(collision.Points.front()));
    }
    _scratching = true;
}

} // namespace Vantor
