/*
 * Balances a motorbike and poses its seat and handlebar. Each physics step turns speed and yaw
 * rate into two shares, which place the seat and set a sideways push; a separate torque then
 * rights the bike. Push and torque act on the same body, so changing the strength of one shifts
 * the balance with the other.
 */
#include "vehicles/body/Motorbike.h"

#include "platform/data/Describe.h"

#include <cmath>

namespace Vantor {

Object& MotorbikeRigPoints::GetRigPoint(BodyPart bodyPart) const {
    const RigPoint* found = FindBy(RigPoints, bodyPart, &RigPoint::BodyPart);
    if (!found) throw InvalidOperation("The motorbike has no rig point for this body part");
    return *found->Point;
}

void MotorbikeAnimationsAndStabilize::Describe(Describer<MotorbikeAnimationsAndStabilize>& type) {
    using Self = MotorbikeAnimationsAndStabilize;
    type.Fields<&Self::_rigidbody, &Self::_stability, &Self::_speed, &Self::_bigUpSpeed, &Self::_maxSpeedValue, &Self::_maxAngVelocity,
        &Self::_maxAngle, &Self::_sideForce, &Self::_sitPointSideMaxOffset, &Self::_isDebug, &Self::_debugLeanValue,
        &Self::_debugSpeedValue>();
}

void MotorbikeAnimationsAndStabilize::OnCreated() { _rigPoints = GetObject().Get<MotorbikeRigPoints>(); }

void MotorbikeAnimationsAndStabilize::OnPhysicsStep() {
    float lean = GetAngularVelocityValue(), speedShare = Clamp01(_rigidbody->Velocity().Length() / _maxSpeedValue);
    // Debug values reach only the seat; the forces below keep using the measured ones.
    MoveSitBySpeed(_isDebug ? _debugSpeedValue : speedShare, _isDebug ? _debugLeanValue : lean);
    LeanInTurns(speedShare, lean);
    StandUpMotorbike();
}

float MotorbikeAnimationsAndStabilize::GetAngularVelocityValue() const {
    // Rounds up to hundredths: -0.004 becomes 0, but 0.004 becomes 0.01.
    float yawRate = std::ceil(_rigidbody->Spin().y * 100) / 100;
    return std::clamp(yawRate / _maxAngVelocity, -1.0f, 1.0f);
}

void MotorbikeAnimationsAndStabilize::MoveSitBySpeed(float speedShare, float lean) {
    constexpr float sharePerStep = 0.15f;
    Object &seat = *_rigPoints->SitPoint, &slow = *_rigPoints->SitMinSpeed, &fast = *_rigPoints->SitMaxSpeed;
    Vector3 position = Lerp(slow.Position(), fast.Position(), Clamp01(speedShare)) + slow.Right() * (lean * _sitPointSideMaxOffset);
    Quaternion rotation = Blend(slow.Rotation(), fast.Rotation(), Clamp01(speedShare));
    // Covers 15% of the remaining way per step, so the seat eases in: of 1 m, 0.85 m is left after
    // one step and about 0.72 m after two.
    seat.SetPose({Lerp(seat.Position(), position, sharePerStep), Blend(seat.Rotation(), rotation, sharePerStep)});
}

void MotorbikeAnimationsAndStabilize::LeanInTurns(float speedShare, float lean) {
    Object& body = _rigidbody->GetObject();
    Vector3 force = body.Right() * (_sideForce * speedShare * lean);
    if (Angle(body.Up(), WorldUp) > _maxAngle) {
        // With the spin cleared, StandUpMotorbike, which runs next, picks _bigUpSpeed.
        _rigidbody->SetSpin({});
        force = -force;
    }
    _rigidbody->Push(force, Force::Continuous);
    // Gripping tyres would turn this push into a lean. The springs have no sideways grip, so its torque about the ground is added here.
    if (_rigidbody->IsOnGround()) _rigidbody->PushSpin(Cross(body.Up() * _rigidbody->CenterOfMass().y, force), Force::Continuous);
}

void MotorbikeAnimationsAndStabilize::StandUpMotorbike() {
    Vector3 spin = _rigidbody->Spin();
    float gain = Dot(spin, spin) > 1 ? _speed : _bigUpSpeed;
    // Predicts where the spin carries the up axis. By default it looks 0.3 / 9 s ahead, so 3 rad/s
    // gives 0.1 rad, about 5.7 degrees.
    Vector3 predictedUp = AngleAxis(spin.Length() * ToDegrees * _stability / _speed, spin) * GetObject().Up();
    // The cross product shrinks to zero as the two axes align, so the torque fades out near
    // upright. The gain counts squared: 9 gives 81 and 60 gives 3600.
    _rigidbody->PushSpin(Cross(predictedUp, WorldUp) * (gain * gain), Force::Continuous);
}

void Motorbike::Describe(Describer<Motorbike>& type) {
    type.Base<Car>()
        .Fields<&Motorbike::_rigPoints, &Motorbike::_frontWheel, &Motorbike::_steer, &Motorbike::_isDebug, &Motorbike::_steerValue>();
}

// The front wheel spins, so only its axle tells where it points. It is a left wheel: its axle points to the left.
void Motorbike::OnPhysicsStep() {
    _steer->SetRotation(_isDebug ? FromEuler({0, _steerValue, 0}) : LookRotation(_frontWheel->Right(), Up()) * FromEuler({0, 90, 0}));
}

} // namespace Vantor
