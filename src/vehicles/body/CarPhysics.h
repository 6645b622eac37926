/*
 * Keeps a car's original physics values next to the calls that change them, so that temporary
 * changes can be undone. Init has to run before the other calls, because they work from its
 * backups.
 */
#pragma once

#include "vehicles/body/CarBase.h"

#include <span>

namespace Vantor {

class Wheel;

// Changes a car's mass, material and physics mode, and remembers how to restore them. Owned by Car.
class CarPhysics {
public:
    CarPhysics(CarBase& carBase, Object& visual, std::span<const Ref<Wheel>> wheels, bool neverSimplify);

    void Init();
    void RestoreDefaultState();

    void SetSimplifiedPhysics(bool isSimplified);
    void SetMassScale(float scale);
    void SetBaseMass(float mass);

    void RestoreMass() { SetMassScale(1); }

    // Shifts do not add up: each counts from the captured centre, so a zero shift restores it.
    void SetCenterOfMassShift(Vector3 shift) { _rigidbody.SetCenterOfMass(_centerOfMassBackup + shift); }

    void SetPhysicMaterial(const PhysicsMaterial* material) { _collider.SetMaterial(material); }

    void RestorePhysicMaterial() { SetPhysicMaterial(_materialBackup); }

    void StopRigidBody();

private:
    void SetLipMassScale(float scale);

    CarBase& _carBase;
    Object& _visual;
    // A view, not a copy: the list of wheels must outlive this object and stay in place.
    std::span<const Ref<Wheel>> _wheels;
    bool _neverSimplify;
    Body& _rigidbody;
    Collider& _collider;

    float _massBackup = 0;
    Vector3 _centerOfMassBackup;
    const PhysicsMaterial* _materialBackup = nullptr;
    Detection _detectionBackup = Detection::Discrete;
    bool _simplifiedPhysics = false;
};

} // namespace Vantor
