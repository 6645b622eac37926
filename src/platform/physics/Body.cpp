/*
 * Holds a body's settings and, while the component is on, drives a Bullet rigid body through
 * Rigid. Outside the world, velocity and spin are kept in fields; inside, they are read from and
 * written to Bullet directly. Most settings are stored here and mark the Rigid as stale, and
 * World::Current applies what is pending before a push needs it. Join and Leave create and destroy
 * the Rigid as the component goes on and off.
 */
#include "platform/physics/Body.h"

#include "platform/base/Log.h"
#include "platform/physics/Piece.h"
#include "platform/physics/Rigid.h"
#include "platform/physics/World.h"

namespace Vantor::Platform {

Body::Body() = default;

Body::~Body() { Leave(); }

// Motion

bool Body::IsFree(Vector3 velocity) const {
    // A velocity of zero is not logged, so code may stop any body without asking whether it is
    // kinematic.
    if (_isKinematic && velocity != Vector3()) LogMisuse("A kinematic body got a velocity", GetObject().Name());
    return !_isKinematic;
}

bool Body::IsPushable(Vector3 by) const {
    if (_rigid && !_isKinematic) return true;
    // A push of zero is dropped without a log, as it would change nothing.
    if (by != Vector3()) LogMisuse(_rigid ? "A kinematic body was pushed" : "A body outside the world was pushed", GetObject().Name());
    return false;
}

Vector3 Body::Position() const { return _rigid ? _rigid->Now.Position : GetObject().Position(); }

Quaternion Body::Rotation() const { return _rigid ? _rigid->Now.Rotation : GetObject().Rotation(); }

void Body::Move(Vector3 by) {
    if (!_rigid || by == Vector3()) return;
    // Moves add up until they are applied: 1 and then 2 along x make 3. The body is woken because
    // Bullet doesn't simulate sleeping ones.
    _rigid->PendingMove += by;
    _rigid->Library.activate(true);
}

Vector3 Body::Velocity() const { return _rigid ? From(_rigid->Library.getLinearVelocity()) : _velocity; }

void Body::SetVelocity(Vector3 velocity) {
    // Returning on an equal value lets a resting body sleep, even if it is given a velocity of
    // zero every frame.
    if (!IsFree(velocity) || velocity == Velocity()) return;
    if (!_rigid) {
        _velocity = velocity;
        return;
    }
    _rigid->Library.setLinearVelocity(To(velocity));
    _rigid->Library.activate(true);
}

Vector3 Body::Spin() const { return _rigid ? From(_rigid->Library.getAngularVelocity()) : _spin; }

void Body::SetSpin(Vector3 spin) {
    if (!IsFree(spin) || spin == Spin()) return;
    if (!_rigid) {
        _spin = spin;
        return;
    }
    _rigid->Library.setAngularVelocity(To(spin));
    _rigid->Library.activate(true);
}

Vector3 Body::VelocityBeforeStep() const { return _rigid ? From(_rigid->VelocityBefore) : Vector3(); }

void Body::Push(Vector3 force, Force kind) {
    if (!IsPushable(force)) return;
    World::Get().Current(); // applies a pending change of mass
    // An impulse changes the velocity at once: 10 on a mass of 2 adds 5. That is why a new mass
    // must be applied first. A force is gathered and acts over the next step.
    if (kind == Force::Impulse)
        _rigid->Library.applyCentralImpulse(To(force));
    else
        _rigid->Library.applyCentralForce(To(force));
    _rigid->Library.activate(true);
}

void Body::PushSpin(Vector3 torque, Force kind) {
    if (!IsPushable(torque)) return;
    World::Get().Current(); // applies a pending change of mass
    if (kind == Force::Impulse)
        _rigid->Library.applyTorqueImpulse(To(torque));
    else
        _rigid->Library.applyTorque(To(torque));
    _rigid->Library.activate(true);
}

void Body::Wake() {
    if (_rigid) _rigid->Library.activate(true);
}

// Settings

float Body::Mass() const { return _mass; }

void Body::SetMass(float mass) { Change(_mass, mass); }

Vector3 Body::CenterOfMass() const {
    // A center that was set is returned as it is. Otherwise the Rigid's center is used, or zero
    // outside the world.
    if (_centerOfMass || !_rigid) return _centerOfMass.value_or(Vector3());
    World::Get().Current();
    Vector3 scale = GetObject().LossyScale(), center = From(_rigid->Center);
    // Takes the object's scale out again: 3 along x at a scale of 2 gives 1.5 in the object's own
    // frame.
    return {center.x / scale.x, center.y / scale.y, center.z / scale.z};
}

void Body::SetCenterOfMass(Vector3 center) {
    if (_centerOfMass == center) return;
    _centerOfMass = center;
    if (_rigid) _rigid->MarkStale(true);
}

float Body::Drag() const { return _drag; }

void Body::SetDrag(float drag) { _drag = drag; }

float Body::SpinDrag() const { return _spinDrag; }

void Body::SetSpinDrag(float drag) { _spinDrag = drag; }

uint8_t Body::Locks() const { return _locks; }

void Body::SetLocks(uint8_t locks) { Change(_locks, locks); }

void Body::IgnoreLayers(LayerMask layers) { Change(_ignoredLayers, layers); }

bool Body::IsKinematic() const { return _isKinematic; }

// A change in either direction stops the body.
void Body::SetKinematic(bool kinematic) {
    if (_isKinematic == kinematic) return;
    _isKinematic = kinematic;
    _velocity = _spin = {};
    if (!_rigid) return;
    btRigidBody& body = _rigid->Library;
    // Forces, moves and speeds gathered in the old mode must not act in the new one, so Bullet's
    // state is cleared along with the fields above.
    body.clearForces();
    body.setLinearVelocity({0, 0, 0});
    body.setAngularVelocity({0, 0, 0});
    _rigid->VelocityBefore = {0, 0, 0};
    _rigid->PendingMove = {};
    body.activate(true);
    _rigid->MarkStale();
}

bool Body::UsesGravity() const { return _usesGravity; }

void Body::SetUsesGravity(bool uses) { Change(_usesGravity, uses); }

bool Body::Collides() const { return _collides; }

void Body::SetCollides(bool collides) { Change(_collides, collides); }

Interpolation Body::GetInterpolation() const { return _interpolation; }

void Body::SetInterpolation(Interpolation value) { _interpolation = value; }

Detection Body::GetDetection() const { return _detection; }

void Body::SetDetection(Detection value) { _detection = value; }

void Body::SetFeet(std::optional<Feet> feet) {
    _feet = feet;
    if (_rigid) _rigid->MarkStale(true);
}

const std::optional<Springs>& Body::GetSprings() const { return _springs; }

void Body::SetSprings(std::optional<Springs> springs) {
    _springs = springs;
    // A sleeping body would not react to the new springs.
    Wake();
}

bool Body::IsOnGround() const { return _rigid && _rigid->IsOnGround; }

void Body::SetGuide(BodyGuide* guide) {
    _guide = guide;
    Wake();
}

// Setting an equal value costs nothing and doesn't wake the body. Outside the world the value just
// stays in its field, as there is no Rigid to mark.
template <class T> void Body::Change(T& setting, const T& value) {
    if (setting == value) return;
    setting = value;
    if (!_rigid) return;
    _rigid->MarkStale();
    _rigid->Library.activate(true);
}

// In and out of the physics world

void Body::Join() {
    if (_rigid || !IsOn()) return;
    // Drops what was set while the body was outside the world, before the Rigid is built from it,
    // so such a velocity is not carried in.
    _velocity = _spin = {};
    _rigid = std::make_unique<Rigid>(*this);
    std::vector<Collider*> colliders;
    // Follows the creation of the Rigid, so that it is there when the active colliders on this
    // object and below it join.
    GetObject().FindAllDown(colliders, Inactive::Skip);
    for (Collider* collider : colliders) collider->Join();
}

void Body::Leave() {
    if (!_rigid) return;
    // The pieces must be released while the Rigid still exists. A second Leave does nothing, so
    // the destructor may follow OnDisabled.
    _rigid->ReleasePieces();
    _rigid.reset();
}

void Body::OnEnabled() { Join(); }

void Body::OnDisabled() { Leave(); }

void Body::OnRegrouped() {
    if (_rigid) _rigid->MarkStale();
}

void Body::OnPlaced(uint8_t what) {
    if (_rigid) _rigid->TakePlace(what);
}

} // namespace Vantor::Platform
