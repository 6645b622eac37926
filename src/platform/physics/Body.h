#pragma once

#include "platform/physics/Collider.h"

#include <array>
#include <cstdint>
#include <optional>
#include <span>

namespace Vantor::Platform {

enum class Interpolation : uint8_t { None, Blend };
enum class Detection : uint8_t { Discrete, Continuous };
enum class Force : uint8_t { Continuous, Impulse }; // N over the next step; N s at once

enum Lock : uint8_t { PositionX = 1, PositionY = 2, PositionZ = 4, RotationX = 8, RotationY = 16, RotationZ = 32 };

struct Feet {
    float Radius = 0.25f, Step = 0.3f, Slope = 50, Push = 800;
}; // m, m, degrees, N

struct Springs {
    std::array<Vector3, 4> Points;
    float Travel = 0.08f;
}; // where the tyres of the standing car touch the ground, in the body's frame

struct ContactPoint {
    Vector3 Position, Normal;
    Ref<Collider> Mine, Other;
};

struct Contact { // lives as long as the call that brings it
    Ref<Object> OtherObject;
    Ref<Body> OtherBody;
    Vector3 Impulse, RelativeVelocity;
    std::span<const ContactPoint> Points;
    template <class T> T* FindOther() const; // as Hit::Find
};

class Body : public Component {
public: // a new one: 1 kg, dynamic, gravity on
    Vector3 Position() const;
    Quaternion Rotation() const; // the physics pose
    void Move(Vector3 by); // in the course of the next step
    Vector3 Velocity() const;
    void SetVelocity(Vector3 velocity);
    Vector3 Spin() const;
    void SetSpin(Vector3 spin); // m/s, rad/s, world axes
    Vector3 VelocityBeforeStep() const;
    void Push(Vector3 force, Force kind);
    void PushSpin(Vector3 torque, Force kind);
    void Wake();
    float Mass() const;
    void SetMass(float mass);
    Vector3 CenterOfMass() const;
    void SetCenterOfMass(Vector3 center);
    float Drag() const;
    void SetDrag(float drag);
    float SpinDrag() const;
    void SetSpinDrag(float drag);
    uint8_t Locks() const;
    void SetLocks(uint8_t locks);
    void IgnoreLayers(LayerMask layers); // beyond the table; 0 restores
    bool IsKinematic() const;
    void SetKinematic(bool kinematic);
    bool UsesGravity() const;
    void SetUsesGravity(bool uses);
    bool Collides() const;
    void SetCollides(bool collides);
    Interpolation GetInterpolation() const;
    void SetInterpolation(Interpolation value);
    Detection GetDetection() const;
    void SetDetection(Detection value);
    void SetFeet(std::optional<Feet> feet);
    void SetSprings(std::optional<Springs> springs);
    bool IsOnGround() const; // both belong into the template
    Event<const Contact&> ContactBegan, ContactStays, ContactEnded;
};

} // namespace Vantor::Platform
