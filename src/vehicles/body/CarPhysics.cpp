/*
 * Changes how a car's body behaves and puts it back. Init captures the original mass, centre of
 * mass, material and detection mode, and the restoring calls return to those values. Simplified
 * mode switches off the wheels' physics and uses extra lip colliders instead.
 */
#include "vehicles/body/CarPhysics.h"

#include "platform/physics/Joints.h"
#include "vehicles/drive/Wheel.h"

namespace Vantor {

CarPhysics::CarPhysics(CarBase& carBase, Object& visual, std::span<const Ref<Wheel>> wheels, bool neverSimplify)
    : _carBase(carBase),
      _visual(visual),
      _wheels(wheels),
      _neverSimplify(neverSimplify),
      _rigidbody(*carBase._rigidbody),
      _collider(*carBase._collider) {}

void CarPhysics::Init() {
    _centerOfMassBackup = _rigidbody.CenterOfMass();
    _materialBackup = _collider.GetMaterial();
    _detectionBackup = _rigidbody.GetDetection();
    _massBackup = _rigidbody.Mass();
    // Must follow the backups, since it writes them back to the body: earlier, it would set a mass
    // of 0.
    RestoreDefaultState();
}

void CarPhysics::RestoreDefaultState() {
    RestoreMass();
    SetCenterOfMassShift({});
    RestorePhysicMaterial();
    _rigidbody.SetUsesGravity(true);
    _rigidbody.SetKinematic(false);
    _rigidbody.IgnoreLayers(0);
    SetSimplifiedPhysics(false);
}

void CarPhysics::SetSimplifiedPhysics(bool isSimplified) {
    // _neverSimplify blocks only the way into simplified mode, so restoring still works. The
    // second test keeps the wheels from being switched twice to the same state.
    if ((isSimplified && _neverSimplify) || isSimplified == _simplifiedPhysics) return;
    _simplifiedPhysics = isSimplified;
    for (const Ref<Collider>& lip : _carBase._simplifiedLips) lip->SetActive(isSimplified);
    for (const Ref<Wheel>& wheel : _wheels) isSimplified ? wheel->DisablePhysics(_visual) : wheel->EnablePhysics();
    // Interpolation stays on: frames outnumber physics steps, so traffic would judder without it.
    _rigidbody.SetDetection(isSimplified ? Detection::Discrete : _detectionBackup);
}

void CarPhysics::SetMassScale(float scale) {
    _rigidbody.SetMass(_massBackup * scale);
    SetLipMassScale(scale);
}

void CarPhysics::SetBaseMass(float mass) {
    _rigidbody.SetMass(mass);
    // The lips scale against the captured mass: setting 1500 on a car that began with 1000 gives
    // 1.5, just as SetMassScale(1.5) does.
    SetLipMassScale(mass / _massBackup);
}

void CarPhysics::SetLipMassScale(float scale) {
    for (const Ref<Collider>& lip : _carBase._lipColliders) {
        if (auto* joint = lip->GetObject().Find<LinkJoint>()) joint->ConnectedMassScale = scale;
    }
}

void CarPhysics::StopRigidBody() {
    _rigidbody.SetVelocity({});
    _rigidbody.SetSpin({});
}

} // namespace Vantor
