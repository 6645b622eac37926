#pragma once

#include "platform/physics/Collider.h"

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>

namespace Vantor::Platform {

struct Rigid;
enum class Interpolation : uint8_t { None, Blend };
enum class Detection : uint8_t { Discrete, Continuous };
enum class Force : uint8_t { Continuous, Impulse }; // N over the next step; or N s at once

enum Lock : uint8_t { PositionX = 1, PositionY = 2, PositionZ = 4, RotationX = 8, RotationY = 16, RotationZ = 32 };

// Makes a body a walking person: upright, without friction or bounce, standing on the footing layers. Its capsule begins one step above the
// ground, so that kerbs and seams never touch it.
struct Feet {
    float Radius = 0.25f, Step = 0.3f; // m
    float Slope = 50; // degrees; it cannot stand on steeper ground
    float Push = 800; // N: the most force that it puts on other bodies
};

// A car's suspension. The points are where the tyres of the standing car touch the ground, in the body's frame.
struct Springs {
    std::array<Vector3, 4> Points;
    float Travel = 0.08f; // m that the springs are compressed at rest
};

struct ContactPoint {
    Vector3 Position, Normal; // the normal leads from the other collider to mine
    Ref<Collider> Mine, Other;
};

// A contact with another object, as reported to a body or static collider. Valid only during the callback.
struct Contact {
    Ref<Object> OtherObject;
    Ref<Body> OtherBody;
    Ref<Collider> OtherCollider; // any one of those that touch
    Vector3 Impulse; // N s of this step, summed over the points
    Vector3 RelativeVelocity; // before the impact
    std::span<const ContactPoint> Points;
    template <class T> T* FindOther() const; // like Hit::Find
};

// Moves a body in addition to its own velocity, and keeps it on walkable ground. NavAgent implements it.
class BodyGuide {
public:
    virtual Vector3 WalkingVelocity() = 0; // for the coming step
    virtual Vector3 GroundAt(Vector3 position) = 0; // after the step: the nearest place where the body may stand

protected:
    ~BodyGuide() = default;
};

// A rigid body that moves its object. The default is 1 kg, dynamic, with gravity.
class Body : public Component {
public:
    Body();
    ~Body() override;

    // The pose after the last physics step. The object's own pose may lag up to one step behind.
    Vector3 Position() const;
    Quaternion Rotation() const;
    void Move(Vector3 by); // during the next step; setting the object's position teleports it instead

    // Only a dynamic body in the physics world can be pushed, and no kinematic one has a velocity or spin of its own.
    Vector3 Velocity() const; // m/s; a new value takes effect in the next step
    void SetVelocity(Vector3 velocity);
    Vector3 Spin() const; // rad/s, about the world's axes
    void SetSpin(Vector3 spin);
    Vector3 VelocityBeforeStep() const; // for contact handlers: the velocity before the impact
    void Push(Vector3 force, Force kind); // at the center of mass
    void PushSpin(Vector3 torque, Force kind);
    void Wake();

    float Mass() const;
    void SetMass(float mass);
    Vector3 CenterOfMass() const; // in its object's frame; by default the middle of the colliders
    void SetCenterOfMass(Vector3 center);
    float Drag() const;
    void SetDrag(float drag);
    float SpinDrag() const;
    void SetSpinDrag(float drag);
    uint8_t Locks() const; // a mask of Lock values
    void SetLocks(uint8_t locks);
    void IgnoreLayers(LayerMask layers); // in addition to the collision table; 0 clears it

    bool IsKinematic() const; // moved only by game code; other bodies still collide with it
    void SetKinematic(bool kinematic);
    bool UsesGravity() const;
    void SetUsesGravity(bool uses);
    bool Collides() const;
    void SetCollides(bool collides);
    Interpolation GetInterpolation() const;
    void SetInterpolation(Interpolation value);
    Detection GetDetection() const;
    void SetDetection(Detection value); // stored only: every body is already kept from passing through walls and ground

    void SetFeet(std::optional<Feet> feet);
    const std::optional<Springs>& GetSprings() const;
    void SetSprings(std::optional<Springs> springs);
    bool IsOnGround() const; // with feet or springs

    Event<const Contact&> ContactBegan, ContactStays, ContactEnded;

    // Internal to the platform:
    void SetGuide(BodyGuide* guide); // null removes the guide

    static void Describe(Describer<Body>& type);
    void OnEnabled() override;
    void OnDisabled() override;
    void OnRegrouped() override;
    void OnPlaced(uint8_t what) override;

private:
    friend class Collider;
    friend struct Rigid;
    void Join(); // enters the physics world, with its colliders
    void Leave();
    bool IsPushable(Vector3 by) const;
    bool IsFree(Vector3 velocity) const;
    template <class T> void Change(T& setting, const T& value); // sets a value that the physics world mirrors

    float _mass = 1, _drag = 0, _spinDrag = 0.05f;
    std::optional<Vector3> _centerOfMass;
    Vector3 _velocity, _spin; // while it is out of the physics world
    uint8_t _locks = 0;
    bool _isKinematic = false, _usesGravity = true, _collides = true;
    Interpolation _interpolation = Interpolation::None;
    Detection _detection = Detection::Discrete;
    LayerMask _ignoredLayers = 0;
    std::optional<Feet> _feet;
    std::optional<Springs> _springs;
    BodyGuide* _guide = nullptr;
    std::unique_ptr<Rigid> _rigid; // while it is in the physics world
};

template <class T> T* Contact::FindOther() const {
    if (OtherCollider) return OtherCollider->Find<T>();
    return OtherObject ? OtherObject->FindUp<T>(Inactive::Include) : nullptr;
}

} // namespace Vantor::Platform
