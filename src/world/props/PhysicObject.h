#pragma once

#include "core/Core.h"
#include "platform/physics/Body.h"

#include <vector>

namespace Vantor {

// All bodies below an object, its own one too, as one thing that can be frozen, let go and put back.
class PhysicObject {
public:
    PhysicObject() = default;
    explicit PhysicObject(const Object& object);

    void ActivateRigidBodies(); // they fall and roll
    void Disable(); // they stay where they are, and nothing touches them
    void ResetToSpawnState(); // frozen at the place where they were found
    void EnableColliders(bool areEnabled);

    // Since the last StoreStartState; means over the bodies. Without any there is none.
    void StoreStartState();
    float GetAverageOffset() const; // metres
    float GetAverageAngle() const; // degrees

    float GetAverageVelocity() const; // m/s
    float GetAverageAngleSpeed() const; // rad/s

private:
    struct PhysicPart {
        Ref<Body> Rigidbody;
        std::vector<Ref<Collider>> Colliders;
        Pose Spawn, Start;
    };

    static void Freeze(const PhysicPart& part);
    float Average(float (*of)(const PhysicPart& part)) const;

    std::vector<PhysicPart> _physicParts;
};

} // namespace Vantor
